import type { NimMessageRecord } from './nimMessage'

/** The failed messages of one conversation, by the `idClient` of the message before them, or by "first" without such a message. */
export type ResendQueue = Record<string, NimMessageRecord[]>

export function withFailure(queue: ResendQueue, failed: NimMessageRecord, prevIdClient?: string): ResendQueue {
  const filed = { ...failed, prevIdClient }
  return prevIdClient ? { ...queue, [prevIdClient]: [...queue[prevIdClient] ?? [], filed] } : { ...queue, first: [filed] }
}

/** Puts failed messages back into a history, behind the ones that they followed; both lists have the newest first. */
export function recoverErrorMsgToList(history: NimMessageRecord[], queue: ResendQueue): NimMessageRecord[] {
  const wentThrough = ({ idClient }: NimMessageRecord) => history.some(held => held.idClient === idClient && held.idServer)

  function withFollowers(message: NimMessageRecord): NimMessageRecord[] {
    const failed = queue[message.idClient] ?? []
    return [message, ...failed.some(wentThrough) ? [] : failed.flatMap(withFollowers)]
  }

  return history.flatMap(message => withFollowers(message).reverse())
}

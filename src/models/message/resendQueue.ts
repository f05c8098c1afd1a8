import type { NimMessageRecord } from './nimMessage'

/** The failed messages of one conversation, by the `idClient` of the message before them, or by "first" without such a message. */
export type ResendQueue = Record<string, NimMessageRecord[]>

export function withFailure(queue: ResendQueue, failed: NimMessageRecord, prevIdClient?: string): ResendQueue {
  const filed = { ...failed, prevIdClient }
  return prevIdClient ? { ...queue, [prevIdClient]: [...queue[prevIdClient] ?? [], filed] } : { ...queue, first: [filed] }
}

/** A message that was sent after all would come back as failed once the history no longer reaches it. */
export function withoutFailure(queue: ResendQueue, sent: NimMessageRecord): ResendQueue {
  return Object.fromEntries(Object.entries(queue).map(([id, failed]) => [id, failed.filter(({ idClient }) => idClient !== sent.idClient)]))
}

/** Puts failed messages back into a history, behind the ones that they followed; both lists have the newest first. */
export function recoverErrorMsgToList(history: NimMessageRecord[], queue: ResendQueue): NimMessageRecord[] {
  const wentThrough = ({ idClient }: NimMessageRecord) => history.some(held => held.idClient === idClient && held.idServer)

  /** The oldest first. */
  function followers(id: string): NimMessageRecord[] {
    const failed = queue[id] ?? []
    return failed.some(wentThrough) ? [] : failed.flatMap(message => [message, ...followers(message.idClient)])
  }

  return [...history.flatMap(message => [...followers(message.idClient).reverse(), message]), ...followers('first').reverse()]
}

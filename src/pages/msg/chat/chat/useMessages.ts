import type { Peer } from './usePeer'
import type { NimMessageRecord } from '@/models/message/nimMessage'
import type { ResendQueue } from '@/models/message/resendQueue'
import type { Outgoing } from '@/platform/nim/provider'
import { shallowRef } from 'vue'
import { orElse } from '@/config/callError'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { isMine, isTeamSession, SEND_FAILED } from '@/models/message/nimMessage'
import { recoverErrorMsgToList, withFailure, withoutFailure } from '@/models/message/resendQueue'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { checkImStatus, failedNim, onNimEvent, withNim } from '@/utils/nimUtil'

const NOT_SENT = '发送失败，请稍后重试！'

export type Messages = ReturnType<typeof useMessages>

export function useMessages({ sessionId, team, msgExt }: Peer) {
  /** The newest first. */
  const list = shallowRef<NimMessageRecord[]>([])
  const queue = () => store.errWaitReSendMsgs[sessionId] ?? {}
  const resending = useAction()

  const history = useLoad(async () => {
    const before = list.value
    const stored = await withNim(nim => nim.history(sessionId))
    // The answer may lack what was sent or has arrived meanwhile.
    const since = list.value.filter(message => !before.includes(message))
    list.value = recoverErrorMsgToList(stored, queue()).filter(({ idClient }) => idClient)
    since.reverse().forEach(put)
    return true
  })

  function put(message: NimMessageRecord) {
    const isSame = ({ idClient }: NimMessageRecord) => idClient === message.idClient
    list.value = list.value.some(isSame) ? list.value.map(held => isSame(held) ? message : held) : [message, ...list.value]
  }

  /** Tells whether it was sent, and never fails: a text that was not sent stays in the list, of anything else the user is told. */
  async function send(content: Outgoing, seconds?: number): Promise<boolean> {
    try {
      put(await (await checkImStatus()).send(sessionId, content, msgExt(seconds)))
      return true
    }
    catch (error) {
      const { msg } = failedNim(error)
      if (msg?.idClient)
        fileFailure(msg)
      else
        toast(NOT_SENT)
      return false
    }
  }

  const keepQueue = (changed: ResendQueue) => $storeAccess('errWaitReSendMsgs', { ...store.errWaitReSendMsgs, [sessionId]: changed })

  function fileFailure(failed: NimMessageRecord) {
    keepQueue(withFailure(queue(), failed, list.value[0]?.idClient))
    put(failed)
  }

  function resend(failed: NimMessageRecord) {
    return resending.run(() => withNim(nim => nim.resend(failed), NOT_SENT), {
      after(sent) {
        keepQueue(withoutFailure(queue(), sent))
        put(sent)
      },
    })
  }

  function receiptOf(message: NimMessageRecord) {
    const me = store.nimAccountInfo.account
    if (!isMine(message, me) || message.status === SEND_FAILED)
      return false
    const readAt = store.receiptsMsgs[sessionId]
    const inTeam = isTeamSession(sessionId)
    const read = (!!readAt && readAt + 10 >= message.time) || (inTeam && message.status === 'read')
    const texts = inTeam && team.value?.owner !== me ? ['商家已查看', '商家未查看'] : ['已读', '未读']
    return { read, text: texts[read ? 0 : 1] }
  }

  onNimEvent((event) => {
    if (event.event === 'message' && event.message.sessionId === sessionId) {
      put(event.message)
      withNim(nim => nim.markRead(sessionId)).catch(orElse())
    }
    if (event.event === 'teamReceipts') {
      list.value = list.value.map((message) => {
        const receipt = event.receipts.find(({ idClient }) => idClient === message.idClient)
        return receipt ? { ...message, status: receipt.read > 0 ? 'read' : 'sent' } : message
      })
    }
  })

  return { list, history, send, resend, receiptOf }
}

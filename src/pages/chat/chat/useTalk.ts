import type { Adviser } from '@/models/account/adviser'
import type { IncomingPacket, TalkEntry, TalkMessage, TalkRecord } from '@/models/message/adviserTalk'
import { onHide } from '@dcloudio/uni-app'
import { onScopeDispose, ref, shallowRef } from 'vue'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { last } from '@/models/common/lists'
import { mergedTalk, Pid, storedEntry } from '@/models/message/adviserTalk'
import { openAdviserChannel } from '@/platform/adviserChannel'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

const now = () => Math.floor(Date.now() / 1000) * 1000

/** The talk between the chosen shop and its adviser; `onOwn` hears of the user's messages as they come back. */
export function useTalk(adviser: Adviser, onOwn: (message: TalkMessage) => void) {
  const talk = shallowRef<TalkRecord>()
  /** The newest first. */
  const entries = shallowRef<TalkEntry[]>([])
  const lastReadTime = ref(0)
  /** True while the talk is opening, or while a sent message has not come back yet. */
  const waiting = ref(true)
  /** The newest message from before a break, until the history reaches back to it. */
  let gapFrom: number | undefined
  let isSeen = true
  onHide(() => isSeen = false)

  const channel = openAdviserChannel?.(() => store.tokenData?.token ?? '', take)

  /** After a lost connection, the messages missed meanwhile are loaded. */
  function tell(pid: number, data: object) {
    channel?.sendMessage({ pid, data }).catch(error => console.warn('[adviser] 发送失败', error))
  }

  function startSession() {
    const { chooseRole: role, userInfo: user } = store
    tell(Pid.Open, {
      visitorRoleType: role?.code,
      visitorIcon: role?.logo,
      visitorName: `${role?.name ?? ''}(${role?.waiterName ?? ''})`,
      relationCode: role?.id,
      visitorCode: user?.userCode,
      visitorPhone: user?.mobile,
      customerIcon: adviser.bdIcon,
      customerName: adviser.bdName,
      customerCode: adviser.bdUserCode,
      customerPhone: adviser.bdTel,
    })
  }

  const askBefore = (lastSerNO: number | null) => talk.value && tell(Pid.History, { talkId: talk.value.talkId, lastSerNO })
  const setRead = () => talk.value && isSeen && tell(Pid.Read, { talkId: talk.value.talkId, time: now() })

  function take(packet: IncomingPacket) {
    if (packet.pid === Pid.Ready)
      startSession()
    else if (packet.pid === Pid.Open)
      opened(packet.data)
    else if (packet.pid === Pid.Message && packet.data.talkId === talk.value?.talkId)
      arrived({ ...packet.data, serNO: packet.serNO })
    else if (packet.pid === Pid.Read && packet.data.fromUserCode !== talk.value?.visitorCode)
      lastReadTime.value = packet.data.time
    else if (packet.pid === Pid.History)
      caughtUp((packet.data.result ?? []).flatMap(storedEntry))
  }

  function opened(record: TalkRecord) {
    waiting.value = false
    talk.value = record
    lastReadTime.value = (record.customerLastReadTime ?? 0) * 1000
    gapFrom ??= entries.value[0]?.serNO
    askBefore(null)
    setRead()
  }

  function arrived(entry: TalkEntry) {
    waiting.value = false
    entries.value = mergedTalk(entries.value, [entry])
    if (entry.fromUserCode === talk.value?.visitorCode)
      onOwn(entry)
    else
      setRead()
  }

  function caughtUp(batch: TalkEntry[]) {
    entries.value = mergedTalk(entries.value, batch)
    const oldest = last(batch)?.serNO
    if (oldest !== undefined && oldest > (gapFrom ?? Infinity))
      askBefore(oldest)
    else
      gapFrom = undefined
  }

  async function send(type: number, content: string) {
    if (!talk.value)
      return
    waiting.value = true
    await channel?.sendMessage({ pid: Pid.Message, data: { talkId: talk.value.talkId, type, time: now(), content } }).catch(() => {
      waiting.value = false
      toast('发送失败，请稍后重试！')
    })
  }

  // A tab page lives on behind others, where nobody reads it.
  onEachShow(setRead)
  onScopeDispose(() => {
    talk.value = undefined
    channel?.close()
  })

  return { entries, lastReadTime, waiting, send, isOpen: () => Boolean(talk.value), loadOlder: () => askBefore(last(entries.value)?.serNO ?? null) }
}

import { onHide, onShow } from '@dcloudio/uni-app'
import { inject, provide } from 'vue'
import { timUtil } from '@/utils/im/timUtil'
import { useAnswer } from './useAnswer'
import { useConnection } from './useConnection'
import { useConversation } from './useConversation'
import { useDesk } from './useDesk'
import { useDraft } from './useDraft'
import { usePushes } from './usePushes'
import { useReadAloud } from './useReadAloud'
import { useRecords } from './useRecords'
import { useSending } from './useSending'
import { useSessions } from './useSessions'
import { useVoicePlayer } from './useVoicePlayer'

export type Assistant = ReturnType<typeof vchatMixin>

const ASSISTANT_KEY = Symbol('assistant')

/** The conversation engine. The assistant's screen starts it; the screen's parts reach it with `useAssistant`. */
export function vchatMixin() {
  const records = useRecords()
  const draft = useDraft()
  const desk = useDesk()
  const answer = useAnswer(records)
  const conversation = useConversation(records, answer)
  const sessions = useSessions(conversation)
  const sending = useSending({ records, draft, desk, answer, conversation })
  const connection = useConnection(usePushes({ records, desk, answer, conversation, sessions, sending }))
  const readAloud = useReadAloud(records, answer)
  const voicePlayer = useVoicePlayer()

  onShow(() => {
    records.pageVisible.value = true
    if (conversation.resume() === 'otherShop')
      desk.setState('robot')
    connection.revive()
    timUtil.markAllRead()
  })
  onHide(() => records.pageVisible.value = false)

  const assistant = { records, draft, desk, answer, conversation, sessions, sending, connection, readAloud, voicePlayer }
  provide(ASSISTANT_KEY, assistant)
  return assistant
}

export function useAssistant(): Assistant {
  return inject<Assistant>(ASSISTANT_KEY)!
}

import type { DeskState } from '@/models/chat/desk'
import { computed, ref } from 'vue'
import { DESK_STATES, deskSessionText } from '@/models/chat/desk'
import { recordOf, textOf } from '@/models/common/json'
import { toast } from '@/platform/dialogs'
import { endHumanService } from '@/utils/im/deskSignals'
import { useAction } from '../useAction'
import { useTimers } from '../useTimers'
import { storedDeskState } from './userStorage'

export type Desk = ReturnType<typeof useDesk>

const NOTICE_LASTS = 4000

/** Who answers: the bot, nobody yet, or a human agent. */
export function useDesk() {
  const state = ref(DESK_STATES.find(each => each === storedDeskState.read()) ?? 'robot')
  const queuingCount = ref(-1)
  const sessionId = ref('')
  const notice = ref('')
  const text = computed(() => deskSessionText(state.value, queuingCount.value))
  /** Whether people answer: then a sent message waits for no reply. */
  const isWithHumans = computed(() => state.value === 'queuing' || state.value === 'human')
  const timers = useTimers()
  const ending = useAction()

  function setState(next: DeskState) {
    if (next === state.value)
      return
    state.value = next
    queuingCount.value = -1
    storedDeskState.write(next)
  }

  function showNotice(words: string) {
    timers.stopAll()
    notice.value = words
    timers.after(NOTICE_LASTS, () => notice.value = '')
  }

  /** Asks the desk; the state changes when it has answered. */
  function endHumanServiceHandle() {
    return ending.run(endHumanService, { success: '正在结束人工服务' }).catch(error => toast(textOf(recordOf(error).message, '操作失败，请重试')))
  }

  return { state, queuingCount, sessionId, notice, text, isWithHumans, setState, showNotice, endHumanServiceHandle }
}

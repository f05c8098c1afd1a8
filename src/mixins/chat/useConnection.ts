import type { ChatPush, TransportState } from '@/models/chat/wire/contract'
import { computed, onScopeDispose, ref, watch } from 'vue'
import { config } from '@/config'
import { AGENT_ID, TRANSPORT_STATE } from '@/models/chat/wire/contract'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { connect, disconnect, getChatClient, onPushMessage, onStateChange } from '@/utils/chatStream'
import { timUtil, warn } from '@/utils/im/timUtil'

const { CONNECTED, CONNECTING, DISCONNECTED, IDLE, RECONNECTING } = TRANSPORT_STATE
const BUSY_TEXTS: Partial<Record<TransportState, string>> = { [CONNECTING]: '连接中', [RECONNECTING]: '重连中' }

/** The transport's connection for as long as the screen is open. */
export function useConnection(onPush: (push: ChatPush) => void) {
  const state = ref<TransportState>(IDLE)
  const isLost = computed(() => state.value === DISCONNECTED)
  const text = computed(() => isLost.value ? getChatClient().getImErrorInfo?.()?.text || '已断开' : BUSY_TEXTS[state.value] ?? '')

  $storeAccess('aiClientid', config.aiClientid)
  const subscriptions = [onStateChange(now => state.value = now), onPushMessage(onPush)]
  if (store.userInfo?.userCode)
    connect({ appId: AGENT_ID, openId: store.userInfo.userCode }).catch(warn('预连接失败'))
  // Unread messages that show nothing count too: the service repeats a streamed answer as one message, for the history.
  watch(() => state.value === CONNECTED && store.imUnreadCount, unread => unread && timUtil.markAllRead())
  onScopeDispose(() => {
    subscriptions.forEach(unsubscribe => unsubscribe())
    disconnect()
  })

  function revive() {
    if (isLost.value)
      timUtil.manualReconnect().catch(warn('重连失败'))
  }

  function manualReconnectHandle() {
    timUtil.manualReconnect().then(() => toast('正在重连...'), (error: Error) => toast(error.message || '重连失败，请稍后重试'))
  }

  return { state, isLost, text, revive, manualReconnectHandle }
}

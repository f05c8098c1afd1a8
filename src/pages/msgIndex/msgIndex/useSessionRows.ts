import type { LegacySession } from '@/models/message/sessions'
import { computed, ref } from 'vue'
import { config } from '@/config'
import { orElse } from '@/config/callError'
import { usePage } from '@/mixins/usePage'
import { Role } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { isListed, isServiceSession, orderedSessions, rowIdOf, sessionTitle } from '@/models/message/sessions'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { getBdInfo } from '@/utils/account/adviser'
import { trackClick } from '@/utils/tracking/hotTapUtils'
import { chatWith, jumpTo } from '@/utils/util'

const NOTIFICATIONS = 'p2p-1'
/** What tracking calls a conversation. */
const sourceType = 7

export function useSessionRows() {
  const keyword = ref('')
  const { goOn } = usePage()
  const isAdvisers = ({ to }: LegacySession) => sameCode(to, store.BDmainUserInfo?.mainUserId || undefined)

  /** Empty for the headquarters' own account, which sees no conversations. */
  const sessions = computed(() => !store.userInfo || sameCode(store.imUserId, store.userInfo.userId) ? [] : orderedSessions(store))
  const adviserSession = computed(() => sessions.value.find(isAdvisers) ?? {})
  const rows = computed(() => sessions.value
    .filter(session => !isAdvisers(session) && session.sessionId !== config.hiddenSession && isListed(session, store, keyword.value))
    .map(rowOf)
    .filter(({ title }) => title))

  function rowOf(session: LegacySession) {
    const id = rowIdOf(session)
    return {
      id,
      session,
      isService: isServiceSession(id, store),
      title: sessionTitle(session, store, { appName: config.appName, userId: store.userInfo?.userId }),
    }
  }

  function open({ id, session, isService, title }: ReturnType<typeof rowOf>) {
    const click = isService ? 'clickHeadquarters' : 'clickChatMessage'
    trackClick('message', id === NOTIFICATIONS ? 'clickNotification' : click, { sourceType, sourceId: session.id })
    $storeAccess('selectedSession', id)
    jumpTo('/pages/msg/chat/chat', { title, id: session.teamId ? `team-${session.teamId}` : id })
  }

  async function openAdviser() {
    trackClick('message', 'clickConsultant', { sourceType })
    if (store.chooseRole?.code === Role.Government)
      return
    const known = store.BDmainUserInfo
    const adviser = known?.mainUserId && known.nickname ? known : await getBdInfo().catch(orElse())
    goOn(() => adviser?.mainUserId && adviser.nickname
      ? chatWith(adviser.mainUserId, `销售顾问-${adviser.nickname}`)
      : toast('获取顾问信息失败，请稍后重试！'))
  }

  return { keyword, rows, adviserSession, open, openAdviser }
}

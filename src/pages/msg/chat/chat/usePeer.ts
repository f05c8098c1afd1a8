import type { MessageExt, NimMessageRecord } from '@/models/message/nimMessage'
import type { TeamRole } from '@/models/message/sessions'
import { onReady } from '@dcloudio/uni-app'
import { computed, watch } from 'vue'
import { config } from '@/config'
import { usePageParams } from '@/mixins/pageParams'
import { sameCode } from '@/models/common/codes'
import { listOf, recordOf } from '@/models/common/json'
import { enPhone, isMobile } from '@/models/common/texts'
import { extOf, isMine, parseExact, peerOf } from '@/models/message/nimMessage'
import { isServiceSession } from '@/models/message/sessions'
import { store } from '@/store'

export type Peer = ReturnType<typeof usePeer>

/** Whom the page's conversation is with. */
export function usePeer() {
  const { id, shopname, shopid, title = '' } = usePageParams({ id: String, shopname: String, shopid: String, title: String })
  const sessionId = id ?? store.selectedSession
  const account = peerOf(sessionId)
  const shopTitle = shopid && shopname

  const isServer = computed(() => isServiceSession(sessionId, store))
  const team = computed(() => store.userTeamData[sessionId])
  const roles = computed((): TeamRole[] => listOf(parseExact(team.value?.serverExt ?? '')).map(recordOf))
  const avatar = computed(() => isServer.value ? config.logoIcon : store.imUserListData[account]?.avatar)
  const ownAvatar = () => store.userInfo?.avatar ?? store.userInfo?.iconUrl

  const chatTitle = computed(() => {
    if (isServer.value && (shopTitle || title))
      return `${config.appName}在线客服`
    return shopTitle || (isMobile(title) ? enPhone(title)! : title)
  })

  function faceOf(message: NimMessageRecord): { avatar?: string | null, avatarText?: string } {
    if (isMine(message, store.nimAccountInfo.account))
      return { avatar: ownAvatar() }
    const role = roles.value.find(({ mainUserId }) => sameCode(mainUserId, message.from))
    if (isServer.value || sameCode(role?.type, 1))
      return { avatar: config.logoIcon }
    return sameCode(role?.type, 2) ? { avatarText: 'BD' } : { avatar: avatar.value || extOf(message).avatar }
  }

  /** What goes with each message and call. */
  function msgExt(duration = 0): MessageExt {
    const user = store.userInfo
    const userName = user?.userName || user?.nickName || enPhone(user?.phonenumber ?? user?.mobile)
    return { avatar: ownAvatar() ?? '', userName, duration, title: chatTitle.value, targetName: chatTitle.value, targetAvatar: avatar.value ?? '' }
  }

  const showTitle = () => chatTitle.value && uni.setNavigationBarTitle({ title: shopTitle || chatTitle.value })
  onReady(showTitle)
  watch(chatTitle, showTitle)

  return { sessionId, account, isServer, team, faceOf, msgExt }
}

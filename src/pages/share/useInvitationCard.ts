import { config } from '@/config'
import { useShareCard } from '@/mixins/useShareCard'
import { buildRoute } from '@/models/common/route'
import { store } from '@/store'

/** The home page that the card opens keeps `scene` as the one who has invited. */
export function useInvitationCard() {
  return useShareCard(() => ({
    title: `${config.appName}，伴您同行。`,
    imageUrl: config.invitationSharePic,
    path: buildRoute('/pages/index/index', { scene: store.tokenData?.userCode }),
  }))
}

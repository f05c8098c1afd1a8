import { onLoad, onShow } from '@dcloudio/uni-app'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { currentRoute } from '@/utils/navigation'

/** Tab pages stay alive: one that shows again reloads when the kind of buyer has changed, or when the category page was sent something to open. */
export function useRoleChange(refreshPageData: () => void) {
  let localRole: number | undefined

  onLoad(() => {
    localRole = store.chooseRole?.code
  })
  onShow(() => {
    const changed = store.chooseRole?.code !== localRole
    localRole = store.chooseRole?.code
    if (changed || (currentRoute() === 'pages/goods/goods' && ofPhone.goodsPageParams.read()))
      refreshPageData()
  })
}

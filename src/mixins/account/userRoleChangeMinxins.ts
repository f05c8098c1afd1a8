import { onLoad, onShow } from '@dcloudio/uni-app'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { currentRoute } from '@/utils/navigation'

/** Tab pages stay alive: when one shows again, it reloads if the kind of buyer has changed, or if the catalogue was asked to open a category. */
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

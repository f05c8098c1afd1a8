import { onLoad, onShow } from '@dcloudio/uni-app'
import { watch } from 'vue'
import { usePage } from '@/mixins/usePage'
import { ofPhone } from '@/store/stored'
import { buyerKey } from '@/utils/account/roles'
import { currentRoute } from '@/utils/navigation'

/** Tab pages stay alive: one reloads, at the latest when it shows again, if somebody else is buying, or if the catalogue was asked to open a category. */
export function useRoleChange(refreshPageData: () => void) {
  const { isInFront } = usePage()
  let buyer = ''

  onLoad(() => {
    buyer = buyerKey()
  })
  onShow(check)
  watch(buyerKey, () => isInFront() && check())

  function check() {
    const changed = buyerKey() !== buyer
    buyer = buyerKey()
    if (changed || (currentRoute() === 'pages/goods/goods' && ofPhone.goodsPageParams.read()))
      refreshPageData()
  }
}

import type { useCoupons } from './useCoupons'
import type { useGoods } from './useGoods'
import type { useLines } from './useLines'
import type { useOffers } from './useOffers'
import type { useSettlement } from './useSettlement'
import type { useSideLists } from './useSideLists'
import type { useTabs } from './useTabs'
import { onPullDownRefresh, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { api } from '@/config/http.api'
import { isPersonal, isShop, Role } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { isLogin } from '@/utils/account/user'
import { getShopCount } from '@/utils/cart/cart'
import { loadEach } from '@/utils/failure'
import { onOtherBuyer } from './useBuyerValue'

type Parts = ReturnType<typeof useLines> & ReturnType<typeof useGoods> & ReturnType<typeof useOffers> & ReturnType<typeof useCoupons>
  & ReturnType<typeof useSideLists> & ReturnType<typeof useSettlement> & ReturnType<typeof useTabs>

const NO_SHOP = '您还没有店铺，请到我的里面开店！'
const SWITCH_EVERY = 3000

/** What the page loads and when, and the switch between the buyer's own cart and the one of their shop. */
export function useLoading(cart: Parts) {
  const mayShare = ref(false)
  const areaShares = ref(false)
  /** Until the present buyer's lists have been asked for. */
  let isOther = true
  onOtherBuyer(() => isOther = true)
  let lastSwitch = 0

  async function loadSharing() {
    mayShare.value = await api.isSharing()
  }

  async function loadAreaSwitch() {
    const { isEnable } = await api.findInfoToAppByParam({ areaCode: store.chooseRole?.areaCode, buttonCode: 'ONE_KEY_SHARE_CART' })
    areaShares.value = sameCode(isEnable, 2)
  }

  async function loadLines() {
    await cart.loadCart()
    await loadEach([cart.loadFee, cart.loadCoupons])
  }

  /** The lists behind the two tabs are read once for their counts, then whenever they are opened. */
  async function loadGoodsTabs() {
    await cart.loadGoodsTabs()
    await loadEach([cart.often, cart.collected].map(({ reload }) => () => reload({ clear: true })))
  }

  function loadAll() {
    const { chooseRole: role } = store
    const first = isOther
    isOther = false
    return loadEach([
      cart.loadDeliveryTexts,
      loadLines,
      isPersonal(role) ? cart.loadOften : cart.loadWaiting,
      cart.loadInvalid,
      cart.recommended.reload,
      cart.loadTiers,
      getShopCount,
      loadSharing,
      ...first ? [cart.loadOrderWindow] : [],
      ...first && isShop(role) ? [loadGoodsTabs] : [],
    ])
  }

  function show() {
    if (!isLogin())
      return
    if (!isShop(store.chooseRole) || !hasNoShop())
      return loadEach([loadAreaSwitch, loadAll])
    toast(NO_SHOP)
    cart.clear('ready')
  }

  onShow(show)

  onPullDownRefresh(async () => {
    await loadEach([show, cart.loadOrderWindow, ...cart.shownGoods.value ? [cart.shownGoods.value.reload] : []])
    uni.stopPullDownRefresh()
  })

  function switchRole(code: number) {
    if (hasNoShop() && code === Role.Shop)
      return toast(NO_SHOP)
    if (Date.now() - lastSwitch < SWITCH_EVERY)
      return toast('操作过于频繁，请稍后再试~')
    lastSwitch = Date.now()
    exchangeCurrentRole(code)
    loadAll()
  }

  return { canShare: computed(() => mayShare.value && areaShares.value), switchRole }
}

function hasNoShop(): boolean {
  return sameCode(store.userInfo?.roleCode, Role.Personal)
}

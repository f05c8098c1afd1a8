import type { Coupons } from './useCoupons'
import type { Goods } from './useGoods'
import type { Lines } from './useLines'
import type { Offers } from './useOffers'
import type { Settlement } from './useSettlement'
import type { SideLists } from './useSideLists'
import type { Tabs } from './useTabs'
import { computed, ref, watch } from 'vue'
import { api } from '@/config/http.api'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { usePullDown } from '@/mixins/usePullDown'
import { isPersonal, isShop, Role } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { buyerKey, exchangeCurrentRole } from '@/utils/account/roles'
import { isLogin } from '@/utils/account/user'
import { changesFromGoods, getShopCount } from '@/utils/cart/cart'
import { loadEach } from '@/utils/failure'
import { onLateAnswer } from '@/utils/order/sending'

interface Parts {
  lines: Lines
  goods: Goods
  offers: Offers
  coupons: Coupons
  sides: SideLists
  settlement: Settlement
  tabs: Tabs
}

const NO_SHOP = '您还没有店铺，请到我的里面开店！'
const SWITCH_EVERY = 3000

/** What the page loads and when, and the switch between the buyer's own cart and the one of their shop. */
export function useLoading({ lines, goods, offers, coupons, sides, settlement, tabs }: Parts) {
  const mayShare = ref(false)
  const areaShares = ref(false)
  const { isInFront } = usePage()
  let lastSwitch = 0

  async function loadSharing() {
    mayShare.value = await api.isSharing()
  }

  async function loadAreaSwitch() {
    const { isEnable } = await api.findInfoToAppByParam({ areaCode: store.chooseRole?.areaCode, buttonCode: 'ONE_KEY_SHARE_CART' })
    areaShares.value = sameCode(isEnable, 2)
  }

  async function loadLines() {
    await lines.loadCart()
    await loadEach([offers.fee.load, coupons.load])
  }

  function loadAll() {
    const { chooseRole: role } = store
    return loadEach([
      settlement.loadDeliveryTexts,
      loadLines,
      isPersonal(role) ? lines.loadOften : sides.loadWaiting,
      sides.loadInvalid,
      goods.recommended.refresh,
      offers.tiers.load,
      getShopCount,
      loadSharing,
      offers.orderWindow.loadIfMissing,
      ...isShop(role) ? [() => goods.loadTabs(tabs.current.value)] : [],
    ])
  }

  function show() {
    if (!isLogin())
      return
    if (!isShop(store.chooseRole) || !hasNoShop())
      return loadEach([loadAreaSwitch, loadAll])
    toast(NO_SHOP)
    lines.clear('ready')
  }

  onEachShow(show)
  onLateAnswer(show)
  watch(changesFromGoods, () => isInFront() && lines.loadCart())
  // By the switch on the page, or because the home page has found the user's shop late.
  watch(buyerKey, () => isInFront() && isLogin(true) && show())

  usePullDown(show, offers.orderWindow.load)

  function switchRole(code: number) {
    if (hasNoShop() && code === Role.Shop)
      return toast(NO_SHOP)
    if (Date.now() - lastSwitch < SWITCH_EVERY)
      return toast('操作过于频繁，请稍后再试~')
    lastSwitch = Date.now()
    exchangeCurrentRole(code)
  }

  return { canShare: computed(() => mayShare.value && areaShares.value), retry: show, switchRole }
}

function hasNoShop(): boolean {
  return sameCode(store.userInfo?.roleCode, Role.Personal)
}

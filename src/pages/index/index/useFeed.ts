import type { HomeTab, HomeType } from '@/models/goods/homeFeed'
import type { Product } from '@/models/goods/product'
import { computed, ref, shallowRef } from 'vue'
import { noneYet, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { isPersonal, isShop, relation } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { sleep } from '@/models/common/throttle'
import { ALL_TYPES, feedGoods, feedSearch } from '@/models/goods/homeFeed'
import { $storeAccess, store } from '@/store'
import { roleCode } from '@/utils/account/roles'
import { getSaleCity, isLogin } from '@/utils/account/user'
import { trackClick } from '@/utils/tracking/hotTapUtils'
import { earlyGoods } from './earlyGoods'

const MOST_COUPONS = 5
const SIZE = 10
const SWITCHES_WITHIN = 300
const PATIENCE = 15_000

/** The tabs of the present buyer and the goods under the chosen one. */
export function useFeed(resolveBuyer: () => Promise<void> | undefined) {
  /** Personal users see them as menus, with the categories of the chosen one below. */
  const tabs = shallowRef<HomeTab[]>([])
  const types = shallowRef<HomeType[]>([ALL_TYPES])
  const tabId = ref<HomeTab['id']>('')
  const typeId = ref(ALL_TYPES.id)
  const newRequest = requests()
  let pause = 0
  let opened = false
  let startedAt = 0
  const { askEarly, getGoods } = earlyGoods()

  const { records, state, loading, reload, loadMore } = usePagedList<Product>(async (current, size) => {
    if (!opened)
      await open()
    if (!opened || !tabId.value)
      return { records: [] }
    return getGoods({ current, size, search: searchUnder(tabId.value) })
    // The page starts anew by itself for another buyer, whom it may find while it asks.
  }, { size: SIZE, buyer: () => '' })

  const { data: often, load: getOften } = useLoad(async () =>
    isLogin(true) ? api.findFrequentlyPurchaseId({ roleCode: store.chooseRole?.code }).catch(orElse()) : undefined)
  const { data: offers, load: getOffers } = useLoad(async () =>
    isLogin(true) ? api.findTagCouByRestaurantCode({ restaurantCode: store.chooseRole?.id, couponsSource: 1 }).catch(orElse([])) : [])

  /** What the buyer picked last: a tab, or a category of a menu. */
  const selectedId = computed(() => isPersonal(store.chooseRole) ? typeId.value : tabId.value)
  const showsOften = computed(() => sameCode(selectedId.value, often.value?.frequentlyPurchaseId))
  const goods = computed(() => feedGoods(records.value, showsOften.value))
  const coupons = computed(() => {
    const selected = (isPersonal(store.chooseRole) ? types.value : tabs.value).find(({ id }) => id === selectedId.value)
    return sameCode(selected?.isShowCoupons, 1) ? (offers.value ?? []).slice(0, MOST_COUPONS) : []
  })

  function searchUnder(id: HomeTab['id']) {
    return feedSearch(id, typeId.value, getSaleCity(), store.chooseRole)
  }

  /** Finds the tabs. Gives up when it is called again meanwhile. */
  async function open() {
    const isLatest = newRequest()
    if (pause)
      await sleep(pause)
    if (!isLatest())
      return
    const resolving = resolveBuyer()
    if (resolving)
      await resolving
    const asked = getTabs()
    // The tabs seldom change: the goods under the one that will be chosen need not wait for them.
    const expected = tabs.value.length ? tabId.value : store.firstTabs[roleCode()]
    if (expected)
      askEarly({ current: 1, size: SIZE, search: searchUnder(expected) })
    getOften()
    getOffers({ clear: !tabs.value.length })
    const found = await asked
    if (!isLatest())
      return
    tabs.value = found
    if (found[0]?.id !== store.firstTabs[roleCode()])
      $storeAccess('firstTabs', { ...store.firstTabs, [roleCode()]: found[0]?.id })
    if (!found.some(({ id }) => id === tabId.value))
      chooseTab(found[0]?.id ?? '')
    else if (isPersonal(store.chooseRole))
      getTypes()
    opened = true
  }

  function getTabs(): Promise<HomeTab[]> {
    const { roleCode, relationCode } = relation(store.chooseRole)
    return api.findAllBbyRoleCode({ roleCode, relationCode: isShop(store.chooseRole) ? relationCode : '' }).catch(noneYet)
  }

  function chooseTab(id: HomeTab['id']) {
    tabId.value = id
    typeId.value = ALL_TYPES.id
    types.value = [ALL_TYPES]
    if (id && isPersonal(store.chooseRole))
      getTypes()
  }

  async function getTypes() {
    const navigationId = tabId.value
    const found = await api.findThirdTypeListByNavigationId({ navigationId }).catch(orElse([]))
    if (navigationId === tabId.value)
      types.value = [ALL_TYPES, ...found]
  }

  /** Begins with the tabs again. For another buyer nothing stays, and further switches are waited for. */
  function start(anew = false) {
    pause = anew ? SWITCHES_WITHIN : 0
    opened = false
    startedAt = Date.now()
    if (anew)
      tabs.value = []
    return reload({ clear: anew })
  }

  /** Brings the feed up to date when the page shows again, but not for a buyer who has scrolled further down. */
  function refresh() {
    return records.value.length > SIZE ? getOffers() : start()
  }

  /** Whether the first goods are still to come; a slow network doesn't count for ever. */
  function isStarting() {
    return loading.value && !records.value.length && Date.now() < startedAt + PATIENCE
  }

  function selectTab(id: HomeTab['id']) {
    chooseTab(id)
    show(id)
  }

  function selectMenu(id: HomeTab['id']) {
    chooseTab(id)
    reload({ clear: true })
  }

  function selectType(id: HomeType['id']) {
    typeId.value = id
    show(id)
  }

  function show(productId: HomeTab['id']) {
    trackClick('homeNav', 'click', { productId })
    reload({ clear: true })
  }

  return { tabs, types, tabId, typeId, selectedId, showsOften, coupons, goods, state, start, refresh, isStarting, loadMore, selectTab, selectMenu, selectType }
}

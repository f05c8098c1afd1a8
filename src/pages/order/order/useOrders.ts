import type { ListedOrder } from '@/models/order/order'
import type { OrderFilter } from '@/models/order/orderFilter'
import { ref, watch } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useOrderActions } from '@/mixins/order/useOrderActions'
import { usePageParams } from '@/mixins/pageParams'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePagedList } from '@/mixins/usePagedList'
import { isPersonal, isShop, Role } from '@/models/account/role'
import { choiceOf } from '@/models/common/choices'
import { sameCode } from '@/models/common/codes'
import { listedOrder, OrderState } from '@/models/order/order'
import { noFilter, ORDER_TABS } from '@/models/order/orderFilter'
import { cancelQuestion, PLAIN_CANCEL_QUESTION } from '@/models/order/orderTexts'
import { $storeAccess, store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { isLogin } from '@/utils/account/user'

/** The chosen role's orders. The tab page stays alive behind the others, and loads only while it is shown. */
export function useOrders() {
  const state = ref<number | string>('')
  const filter = ref(noFilter())
  const buyer = () => `${store.userInfo?.userCode} ${store.chooseRole?.code} ${store.chooseRole?.id}`
  let listedBuyer = ''

  const list = usePagedList<ListedOrder>(async (current, size) => {
    const relationCode = filter.value.restaurantCode || store.chooseRole?.id
    const search = { ...filter.value, state: state.value, relationCode, roleCode: store.chooseRole?.code }
    const { records } = await api.findWeChartPageList({ current, size, search })
    return { records: records?.map(order => listedOrder(order, Date.now())) }
  }, { key: 'id', query: () => state.value })

  const actions = useOrderActions<ListedOrder>({
    cancelQuestion({ bookCode, state }) {
      const mayTakeOthers = sameCode(state, OrderState.ToShip) && !isPersonal(store.chooseRole)
      return mayTakeOthers ? api.checkCancelBook({ bookCode }).then(cancelQuestion, orElse(PLAIN_CANCEL_QUESTION)) : PLAIN_CANCEL_QUESTION
    },
    onMoved: (order, moved) => moved === OrderState.Cancelled ? startOver() : list.update(order, { state: moved }, { leaves: state.value !== '' }),
  })

  function startOver() {
    toTop()
    return list.reload({ clear: true })
  }

  /** A sub-shop belongs to the buyer that it was chosen for. */
  function reload({ clear = false } = {}) {
    if (listedBuyer === buyer())
      return clear ? startOver() : list.refresh()
    listedBuyer = buyer()
    filter.value = { ...filter.value, restaurantCode: '', restaurantName: undefined }
    return startOver()
  }

  function search(chosen: OrderFilter) {
    filter.value = chosen
    return startOver()
  }

  state.value = choiceOf(ORDER_TABS, usePageParams({ state: String }).state)?.value ?? ''
  if (isShop(store.chooseRole) && sameCode(store.userInfo?.roleCode, Role.Personal))
    exchangeCurrentRole(Role.Personal)

  watch(state, toTop)
  onEachShow(() => {
    if (!isLogin())
      return
    const handed = choiceOf(ORDER_TABS, takeHandedState())
    if (handed) {
      state.value = handed.value
      filter.value = noFilter()
    }
    reload({ clear: !!handed })
  })

  return { state, filter, list, actions, search, reload: () => reload() }
}

function toTop() {
  uni.pageScrollTo({ scrollTop: 0, duration: 0 })
}

/** The state that another screen has opened the tab for, empty for all orders; it counts once. */
function takeHandedState(): unknown {
  const { state } = store.tabbarSwitchParams
  if (state === undefined)
    return undefined
  $storeAccess('tabbarSwitchParams', {})
  return state
}

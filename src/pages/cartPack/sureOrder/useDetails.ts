import { computed, reactive, ref } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { deliverTo } from '@/models/account/address'
import { isPersonal, relation } from '@/models/account/role'
import { DeliveryNote, OrderType } from '@/models/checkout/orderRequest'
import { sameCode } from '@/models/common/codes'
import { last } from '@/models/common/lists'
import { $storeAccess, store } from '@/store'

export type Details = ReturnType<typeof useDetails>

/** What an order carries that costs nothing: stock-out choice, delivery note, order type, remark. */
export function useDetails() {
  const wantsNote = [1, 3].includes(Number(store.chooseRole?.isDeliverySaleNote))
  const deliveryNote = ref<number>(wantsNote ? DeliveryNote.Wanted : DeliveryNote.None)
  const orderType = ref<number>(OrderType.Normal)
  /** Goods for the outlet's shelves, which nobody pays. */
  const isStocking = computed(() => orderType.value === OrderType.Stocking)
  const message = ref('')

  const stockOuts = useLoad(async () => {
    const options = await api.set_stockout().catch(noneYet)
    // A stored choice that is no longer offered makes the buyer choose anew.
    chooseStockOut((store.outStockIndex ?? -1) >= options.length ? undefined : 0)
    return options
  }, { loadOn: 'mount' })
  const stockOutOptions = computed(() => stockOuts.data.value ?? [])
  const stockOut = computed(() => stockOutOptions.value[isPersonal(store.chooseRole) ? 0 : store.outStockIndex ?? -1])

  function chooseStockOut(index?: number) {
    $storeAccess('outStockIndex', index)
  }

  return reactive({ deliveryNote, orderType, isStocking, message, stockOutOptions, stockOut, chooseStockOut, questions: () => [stockOuts] })
}

/** For a buyer who has not chosen an address yet. */
export async function takeLastAddress(onTaken: () => void) {
  const role = store.chooseRole
  if (!role || role.receiveTel)
    return
  const address = last(await api.restaurant_receive(relation(role)))
  const present = store.chooseRole
  if (!address || !present || present.receiveTel || !sameCode(present.code, role.code) || present.id !== role.id)
    return
  $storeAccess('chooseRole', deliverTo(present, address))
  onTaken()
}

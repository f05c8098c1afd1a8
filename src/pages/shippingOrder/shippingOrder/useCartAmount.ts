import type { ConsignableGoods } from '@/models/warehouse/consignment'
import { computed, ref } from 'vue'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useTimers } from '@/mixins/useTimers'
import { Role } from '@/models/account/role'
import { boxLimit, consignedAmount } from '@/models/warehouse/consignment'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { editCarNumApi } from '@/utils/cart/cart'

export type InCart = Pick<ConsignableGoods, 'normShoppingCartCount' | 'shoppingCartId'>

const NEXT_DAY = 2
const REFUSED_SHOWS_FOR = 500

/** How many of the goods are in the personal role's cart. `onConfirmed` gets what the backend has taken. */
export function useCartAmount(goods: () => ConsignableGoods, onConfirmed: (change: InCart) => void) {
  const { busy, run } = useAction()
  const timers = useTimers()
  const unconfirmed = ref<number>()
  const count = computed(() => unconfirmed.value ?? goods().normShoppingCartCount ?? 0)

  async function add() {
    const { productId, productNormId, productName, productUrl } = goods()
    const buyer = { relationCode: store.chooseRole?.id, roleCode: Role.Personal }
    const result = await editCarNumApi({ ...buyer, productId, productNormId, productName, productPic: productUrl, amount: 1, deliveryType: NEXT_DAY })
    if (result.success) {
      toast('添加成功!')
      onConfirmed({ shoppingCartId: result.shoppingCartId, normShoppingCartCount: result.amount ?? 1 })
    }
  }

  async function change(wanted: number) {
    const { amount, isAllStock } = consignedAmount(goods(), wanted)
    if (isAllStock)
      toast('已经是最大库存啦!')
    timers.stopAll()
    // The stepper stays until the user has confirmed the removal.
    unconfirmed.value = amount || undefined
    try {
      onConfirmed(await (amount ? setAmount(amount) : remove()))
      unconfirmed.value = undefined
    }
    finally {
      timers.after(REFUSED_SHOWS_FOR, () => unconfirmed.value = undefined)
    }
  }

  async function setAmount(amount: number): Promise<InCart> {
    await api.addAmount({ id: goods().shoppingCartId, amount })
    toast('操作成功!')
    return { normShoppingCartCount: amount }
  }

  async function remove(): Promise<InCart> {
    await api.delCartByIds([goods().shoppingCartId])
    toast('删除成功')
    return { shoppingCartId: '', normShoppingCartCount: 0 }
  }

  async function step(by: number) {
    if (by < 0 || count.value < boxLimit(goods()))
      await run(() => change(count.value + by))
  }

  async function type(text: string) {
    if (/^\d+$/.test(text))
      await run(() => change(Number(text)))
  }

  return { count, busy, add: () => run(add), step, type }
}

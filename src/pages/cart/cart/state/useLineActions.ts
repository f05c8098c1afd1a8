import type { Lines } from './useLines'
import type { Run } from '@/mixins/useAction'
import type { CartLine } from '@/models/cart/cartLine'
import { api } from '@/config/http.api'
import { relation } from '@/models/account/role'
import { isSelfDefined } from '@/models/cart/cartLine'
import { getProductParams } from '@/models/tracking/trackedProduct'
import { confirm, toast } from '@/platform/dialogs'
import { store } from '@/store'
import { trackClick } from '@/utils/tracking/hotTapUtils'

/** What a buyer does with lines besides ordering them. */
export function useLineActions({ shown, selected, count, swipedLine, cart, change, drop, loadOften }: Lines, refresh: () => void, run: Run) {
  const remove = (line: CartLine, message: string) => run(async () => {
    if (isSelfDefined(line))
      await api.deleteDefinedProduct({ id: line.id })
    else
      await api.delCartByIds([line.id])
    drop([line])
    toast(message)
    refresh()
  })

  function swipedAway(line: CartLine) {
    trackClick('cartList', 'clickDeleteCart', getProductParams(line))
    remove(line, '删除成功')
  }

  async function clearCart() {
    trackClick('cartList', 'clickClearCart', { srcId: count.value })
    const all = !count.value
    if (!await confirm(`确定要${all ? '清空全部商品' : '清空选中商品'}吗?`))
      return
    // Self-defined goods are no lines of the backend's cart: they stay.
    const gone = (all ? shown.value : selected.value).filter(line => !isSelfDefined(line))
    if (gone.length)
      run(() => clearLines(gone, all))
    else
      toast('暂无可清空数据！')
  }

  async function clearLines(gone: CartLine[], all: boolean) {
    // To the backend an empty list means the whole cart.
    await api.oneClickClearing({ ...relation(store.chooseRole), list: all ? [] : gone.map(({ id }) => ({ id })) })
    drop(gone)
    toast('操作成功！')
    refresh()
  }

  const setOften = (line: CartLine, often: boolean) => run(async () => {
    await api.setUse({ setUse: often ? 1 : 0, id: line.id })
    swipedLine.value = undefined
    toast('操作成功')
    await loadOften()
  })

  const confirmPrice = (line: CartLine) => run(async () => {
    await api.enterPrice({ id: line.id })
    toast('确认成功')
    change(line, { isMakeSure: 1 })
    // Lines that are still loading may come without the confirmation.
    if (cart.loading.value)
      cart.load()
  })

  return { remove, swipedAway, clearCart, setOften, confirmPrice }
}

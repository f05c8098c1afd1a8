import type { Run } from '@/mixins/useBusy'
import type { CartLine } from '@/models/cart/cartLine'
import { api } from '@/config/http.api'
import { toast } from '@/platform/dialogs'
import { useBuyerValue } from './useBuyerValue'

/** Lines that can't be ordered: those that wait to be merged into the cart, and those that are no longer valid. */
export function useSideLists(run: Run, merged: () => void) {
  const [waiting, loadWaiting] = useBuyerValue<CartLine[]>([], async (search) => {
    const lines = await api.copyPage({ search })
    return lines.map(line => ({ ...line, select: true }))
  })
  const [invalid, loadInvalid] = useBuyerValue<CartLine[]>([], search => api.invalidPage({ search }))

  function toggleWaiting(line: CartLine) {
    waiting.value = waiting.value.map(each => each === line ? { ...each, select: !each.select } : each)
  }

  async function merge() {
    const chosen = waiting.value.filter(({ select }) => select)
    if (!chosen.length)
      return toast('请先选择需要整合的购物车商品')
    await run(async () => {
      await api.copyCart(chosen.map(({ select, ...line }) => line))
      toast('整合成功')
      merged()
    })
  }

  const removeInvalid = () => run(async () => {
    await api.delCartByIds(invalid.value.map(({ id }) => id))
    await loadInvalid()
    toast('操作成功')
  })

  return { waiting, invalid, loadWaiting, loadInvalid, toggleWaiting, merge, removeInvalid }
}

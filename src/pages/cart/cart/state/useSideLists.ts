import type { Run } from '@/mixins/useAction'
import type { CartLine } from '@/models/cart/cartLine'
import { api } from '@/config/http.api'
import { toast } from '@/platform/dialogs'
import { useBuyerValue } from './useBuyerValue'

/** Lines that can't be ordered: those that wait to be merged into the cart, and those that are no longer valid. */
export function useSideLists(run: Run, merged: () => void) {
  const { data: waiting, load: loadWaiting } = useBuyerValue<CartLine[]>([], async (search): Promise<CartLine[]> => {
    const lines = await api.copyPage({ search })
    return lines.map(line => ({ ...line, select: waiting.value.find(({ id }) => id === line.id)?.select ?? true }))
  })
  const { data: invalid, load: loadInvalid } = useBuyerValue<CartLine[]>([], search => api.invalidPage({ search }))

  function toggleWaiting(line: CartLine) {
    waiting.value = waiting.value.map(each => each === line ? { ...each, select: !each.select } : each)
  }

  async function merge() {
    const chosen = waiting.value.filter(({ select }) => select)
    if (!chosen.length)
      return toast('请先选择需要整合的购物车商品')
    await run(() => api.copyCart(chosen.map(({ select, ...line }) => line)), { success: '整合成功', after: merged })
  }

  const removeInvalid = () => run(() => api.delCartByIds(invalid.value.map(({ id }) => id)), { success: '操作成功', after: loadInvalid })

  return { waiting, invalid, loadWaiting, loadInvalid, toggleWaiting, merge, removeInvalid }
}

export type SideLists = ReturnType<typeof useSideLists>

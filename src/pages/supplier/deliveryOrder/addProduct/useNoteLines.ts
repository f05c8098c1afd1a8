import type { DepositDeliveryLine } from '@/models/supplier/delivery/note'
import type { SupplierProduct } from '@/models/supplier/goods/product'
import { ref, watch } from 'vue'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { sameCode } from '@/models/common/codes'
import { NOT_DONE, withProducts } from '@/models/supplier/delivery/note'

/** The lines of a note as they are edited. Removing saved lines takes effect at once, all else when the note is saved. */
export function useNoteLines(noteId?: string) {
  const { run } = useAction()
  const note = useLoad(() => api.depositTakeoverInfo({ join: noteId }), { loadOn: noteId ? 'mount' : undefined })
  const lines = ref<DepositDeliveryLine[]>([])
  /** The lines as the backend has them. */
  let saved: DepositDeliveryLine[] = []

  watch(note.data, loaded => start(loaded?.detailList ?? []))

  function start(from: DepositDeliveryLine[]) {
    saved = from
    lines.value = [...from]
  }

  const has = (productId: number) => lines.value.some(line => sameCode(line.productId, productId))

  function add(products: SupplierProduct[]) {
    lines.value = withProducts(lines.value, products, saved)
  }

  function takeOut(productId: number) {
    lines.value = lines.value.filter(line => !sameCode(line.productId, productId))
  }

  function remove({ id, takeOverCode, productId, productName }: DepositDeliveryLine) {
    // Without an id the call would clear the whole note.
    return run(() => !id || api.supplierDepositDelete({ id, takeOverCode: takeOverCode ?? note.data.value?.takeOverCode }), {
      ask: { title: '确定要移除商品吗？', content: `商品名称：${productName}` },
      success: '删除成功',
      refused: NOT_DONE,
      after() {
        saved = saved.filter(line => !sameCode(line.productId, productId))
        takeOut(productId)
      },
    })
  }

  function clear() {
    const takeOverCode = note.data.value?.takeOverCode
    return run(() => !takeOverCode || api.supplierDepositDelete({ takeOverCode }), {
      ask: { title: '确定要清空所有商品吗？', content: '此操作不可逆转，请谨慎操作！' },
      success: '清空成功',
      refused: NOT_DONE,
      after: () => start([]),
    })
  }

  return { note, lines, has, add, takeOut, remove, clear }
}

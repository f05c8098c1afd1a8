import type { OutletProduct } from '@/models/checkout/orderRequest'
import { reactive, ref } from 'vue'
import { ifEmpty, noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'

export type CountedProduct = OutletProduct & { edit?: boolean }

/** Before a stocking order the buyer confirms what the outlet holds of its goods, once for each page. */
export function useOutletStock() {
  const products = ref<CountedProduct[]>([])
  const shown = ref(false)
  const { run } = useAction()
  let isConfirm = false
  let answer: ((confirmed: boolean) => void) | undefined

  /** Completes when the buyer has confirmed or given up. */
  async function check(mobile: string, productCodeList: number[]): Promise<boolean> {
    if (!isConfirm) {
      products.value = await api.getThisProducts({ mobile, productCodeList }).catch(noneYet)
      shown.value = products.value.length > 0
      isConfirm = !shown.value || await new Promise<boolean>(resolve => answer = resolve)
      shown.value = false
    }
    return isConfirm
  }

  function report(product: CountedProduct, enterStock: number) {
    const [{ storageCode, storageName }] = products.value
    return run(async () => {
      if (!await api.abnormalEnter({ productId: product.productId, productName: product.productName, enterStock, storageCode, storageName }))
        return false
      Object.assign(product, { stock: enterStock, edit: true })
      return true
    })
  }

  function confirmStore() {
    const unchanged = products.value.filter(({ edit }) => !edit).map(product => ({ ...product, enterStock: product.stock ?? 0 }))
    return run(async () => {
      if (unchanged.length)
        await ifEmpty(api.enterProductStock(unchanged), true)
      answer?.(true)
    })
  }

  return reactive({ products, shown, check, report, confirmStore, giveUp: () => answer?.(false) })
}

import { onShow } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { getOptionsData } from '@/mixins/pageParams'
import { storedSupplier } from '@/utils/supplier/storedSupplier'

/** The supplier for whom a page of the workspace works, known from the page's first moment on. Call it in the page's own setup. */
export function useSupplierPage() {
  const params = getOptionsData()
  const supplier = shallowRef(storedSupplier())
  onShow(() => supplier.value = storedSupplier())

  return {
    /** The page's parameters as texts, `id` and `areaCode` among them. */
    params,
    /** The parameter `id` as a number; an empty text without one, as the backend takes it. */
    supplierId: params.id ? Number(params.id) : '' as const,
    /** The stored record, read again on every show. */
    supplier,
  }
}

import { onShow } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { getOptionsData } from '@/mixins/pageParams'
import { storedSupplier } from '@/utils/supplier/storedSupplier'

/** For whom a page of the workspace works. Call it in the page's own setup; all of it is there at once. */
export function useSupplierPage() {
  const params = getOptionsData()
  const supplier = shallowRef(storedSupplier())
  onShow(() => supplier.value = storedSupplier())

  return {
    /** As texts: `id`, `areaCode` and the page's own. */
    params,
    /** The parameter `id` as a number; an empty text without one, as the backend takes it. */
    supplierId: params.id ? Number(params.id) : '' as const,
    /** The stored record, read again on every show. */
    supplier,
  }
}

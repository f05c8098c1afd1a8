import type { SupplierCategory, SupplierProduct } from '@/models/supplier/goods/product'
import { computed, reactive, ref } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { ListState } from '@/models/supplier/goods/product'

export interface ProductFilter {
  productName: string
  isWarning?: boolean
  categories?: SupplierCategory[]
  examineState?: string
  isFullGift?: number
}

export interface ProductEntry {
  /** A product; on the low-stock tab, one of its norms. */
  key: number
  product: SupplierProduct
}

const STATES = Object.values(ListState)

/** The products of the current tab; each tab keeps its own filter. */
export function useProducts(supplierId: number | '', firstTab: number) {
  const state = ref<number>(STATES[firstTab] ?? ListState.OnSale)
  const filters = reactive<Record<number, ProductFilter>>(Object.fromEntries(STATES.map(each => [each, { productName: '' }])))
  const counts = useLoad(() => ifEmpty(api.findStateCountBySupplierId({ supplierId }), {}))
  /** The filter of the first page, with which the further pages are loaded. */
  let search: object

  const tabs = computed(() => [
    { value: ListState.OnSale, label: '销售中', count: counts.data.value?.statedProductCount },
    { value: ListState.Unlisted, label: '未上架', count: counts.data.value?.noStateProductCount },
    { value: ListState.LowStock, label: '库存不足', count: counts.data.value?.lessCount },
  ])

  const list = usePagedList(async (current, size) => {
    if (current === 1) {
      search = { supplierId, state: state.value, ...searchFields(filters[state.value]) }
      counts.load()
    }
    const keyField = state.value === ListState.LowStock ? 'normId' : 'productId'
    const { records, total } = await api.getSupplierProductPageListV2({ current, size, search })
    return { total, records: records?.map(product => ({ key: product[keyField] ?? product.productId, product })) }
  }, { query: () => state.value, loadOn: 'show', key: 'key' })

  return { state, tabs, filters, list }
}

function searchFields({ isWarning, categories = [], ...fields }: ProductFilter) {
  const [productType1, productType2, productType3] = categories.map(({ id }) => id)
  return { ...fields, isWarning: isWarning ? 1 : undefined, category: categoryText(categories) || undefined, productType1, productType2, productType3 }
}

export function categoryText(categories: SupplierCategory[] = []): string {
  return categories.map(({ typeName }) => typeName).join('-')
}

import type { Norm, Product } from '@/models/goods/product'
import { ref, shallowRef } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { Role } from '@/models/account/role'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

/** The norms of a line: read when it is first unfolded, and at every unfolding while the list is filtered by norm. */
export function useNorms(product: () => Product, skuValues: () => string[] = () => []) {
  const unfolded = ref(false)
  const norms = shallowRef<Norm[]>([])

  async function toggle() {
    if (unfolded.value || (norms.value.length && !skuValues().length)) {
      unfolded.value = !unfolded.value
      return
    }
    const { code, id } = store.chooseRole ?? {}
    const found = await api.findWeChartNormRewrite({
      productId: product().id,
      roleCode: code,
      relationCode: code === Role.Personal ? '' : id,
      ...(skuValues().length && { skuValueList: skuValues().join(',') }),
    }).catch(noneYet)
    if (!found?.length)
      return toast('商品暂无规格!')
    norms.value = found
    unfolded.value = true
  }

  return { unfolded, norms, toggle }
}

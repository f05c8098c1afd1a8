import type { Norm, Product } from '@/models/goods/product'
import { ref, shallowRef, watch } from 'vue'
import { noneYet, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { Role } from '@/models/account/role'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

/** The norms of a line: read when it is first unfolded, and at every unfolding while the list is filtered by norm. */
export function useNorms(product: () => Product, skuValues: () => string[] = () => []) {
  const unfolded = ref(false)
  const norms = shallowRef<Norm[]>([])

  function find() {
    const { code, id } = store.chooseRole ?? {}
    return api.findWeChartNormRewrite({
      productId: product().id,
      roleCode: code,
      relationCode: code === Role.Personal ? '' : id,
      ...(skuValues().length && { skuValueList: skuValues().join(',') }),
    }).catch(noneYet)
  }

  async function toggle() {
    if (unfolded.value || (norms.value.length && !skuValues().length)) {
      unfolded.value = !unfolded.value
      return
    }
    const found = await find()
    if (!found?.length)
      return toast('商品暂无规格!')
    norms.value = found
    unfolded.value = true
  }

  // An ended session may have brought norms without prices.
  watch(() => store.tokenData?.token, async (token) => {
    if (token && norms.value.length)
      norms.value = await find().catch(orElse()) ?? norms.value
  })

  return { unfolded, norms, toggle }
}

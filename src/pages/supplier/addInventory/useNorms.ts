import type { Ref } from 'vue'
import type { BoundUnits, NormDraft } from '@/models/supplier/goods/normDraft'
import type { ProductForm } from '@/models/supplier/goods/productForm'
import { ref } from 'vue'
import { config } from '@/config'
import { noneYet, reportBug } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { requests } from '@/models/common/latest'
import { boundUnits, defaultNorm, normForChannel, withAdmittedUnit } from '@/models/supplier/goods/normDraft'
import { Channel, hasThreeLevels, lookUpRole } from '@/models/supplier/goods/productForm'

/** The norms in the editor, and the units by which their category may be priced. */
export function useNorms(form: Ref<ProductForm>, stored?: NormDraft[]) {
  const pkgData = ref<NormDraft[]>([])
  const bound = ref<BoundUnits>([])
  /** Only shops are offered several norms: the others come back with the shops' channel. */
  let setAside: NormDraft[] = []
  const newRequest = requests()
  const { run } = useAction()

  let lastKey = 0
  const keyed = (norm: NormDraft) => ({ ...norm, key: ++lastKey })

  start(stored)
  if (hasThreeLevels(form.value))
    loadBoundUnits().catch(reportBug)

  function start(norms?: NormDraft[]) {
    pkgData.value = (norms?.length ? norms : [defaultNorm()]).map(keyed)
    setAside = []
    bound.value = []
    newRequest()
  }

  async function loadBoundUnits() {
    const isLatest = newRequest()
    const { typeId } = form.value
    bound.value = []
    if (!typeId)
      return
    const reply = await api.findProductTypePriceUnit({ roleCode: lookUpRole(form.value), typeId }).catch(noneYet)
    if (isLatest()) {
      bound.value = boundUnits(reply)
      pkgData.value = pkgData.value.map(norm => withAdmittedUnit(norm, bound.value))
    }
  }

  function followChannel() {
    const [first, ...others] = pkgData.value
    pkgData.value = [normForChannel(first, form.value.radio === Channel.Shops), ...setAside]
    setAside = others
    return loadBoundUnits()
  }

  function add() {
    pkgData.value.push(keyed(defaultNorm()))
  }

  /** A saved norm is deleted at once, not with the product's save. */
  function remove(index: number) {
    const { normId } = pkgData.value[index]
    return run(() => normId ? api.deleteProductNormById({ id: normId, appId: config.wxAppId }) : undefined, {
      ask: { title: '是否确认删除此规格？', content: '' },
      loading: normId ? '' : undefined,
      after: () => pkgData.value.splice(index, 1),
    })
  }

  return { pkgData, bound, start, loadBoundUnits, followChannel, add, remove }
}

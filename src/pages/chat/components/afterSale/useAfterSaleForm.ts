import type { ClaimChoices, FormLine, ResultItem } from '@/models/chat/cards/afterSale'
import type { OrderRecord } from '@/models/order/order'
import { computed, reactive, ref } from 'vue'
import { failedCall, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { candidatesOf, claimNames, formLine, formRefusal } from '@/models/chat/cards/afterSale'
import { afterSaleRecord, canClaim } from '@/models/order/afterSale'
import { toast } from '@/platform/dialogs'
import { fetchClaimChoices } from '@/utils/order/afterSale'

/** One order's application: all products that the user has filled in go out together. */
export function useAfterSaleForm(order: OrderRecord, onSubmitted: (items: ResultItem[]) => void) {
  const products = useLoad(loadProducts, { loadOn: 'mount' })
  const lines = computed(() => products.data.value ?? [])
  const dictionaries = useLoad(fetchClaimChoices)
  const choices = computed<ClaimChoices>(() => dictionaries.data.value ?? { types: [], wishes: [] })
  const orderExpanded = ref(false)
  /** From the backend's acceptance until the products are there again, with their cases. */
  const submitted = ref(false)
  const { busy, run } = useAction()

  /** Products without a case whose time has not run out. */
  const openLines = computed(() => lines.value.filter(({ line }) => canClaim(line)))
  const canSubmit = computed(() => !busy.value && openLines.value.length > 0)
  const submitText = computed(() => {
    if (busy.value)
      return submitted.value ? '已提交，等待处理' : '提交中...'
    if (!lines.value.length)
      return '加载中...'
    return openLines.value.length ? '提交' : '该订单商品均已发起售后'
  })

  /** What the user has filled in stays. */
  async function loadProducts(): Promise<FormLine[]> {
    const { productList } = await api.findWeChartById({ joint: order.id })
    return reactive((productList ?? []).map(product => formLine(order, product, lines.value.find(({ line }) => line.id === product.id))))
  }

  function toggleOrderExpand() {
    orderExpanded.value = !orderExpanded.value
    if (orderExpanded.value && !dictionaries.data.value)
      dictionaries.load()
  }

  async function submitAfterSale() {
    const candidates = candidatesOf(lines.value)
    const refusal = formRefusal(candidates)
    if (refusal)
      return toast(refusal)
    const items = candidates.map(claim => ({ productName: claim.line.productName, ...claimNames(choices.value, claim) }))
    await run(() => api.clienteleAfterSale(candidates.map(claim => afterSaleRecord(claim.line, claim))), { loading: '提交中', after: () => accepted(items) })
      .catch(tellRefusal)
  }

  async function tellRefusal(error: unknown) {
    const { isLost, desc } = failedCall(error)
    if (!isLost)
      toast(desc || '提交失败，请稍后重试')
    // It may have been accepted, or a colleague has applied before: the products show it.
    products.data.value = await loadProducts().catch(orElse(lines.value))
  }

  async function accepted(items: ResultItem[]) {
    submitted.value = true
    onSubmitted(items)
    await products.load({ clear: true })
    submitted.value = false
  }

  return { products, lines, openLines, choices, orderExpanded, canSubmit, submitText, toggleOrderExpand, submitAfterSale }
}

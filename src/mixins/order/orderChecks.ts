import type { GoOn } from '@/mixins/usePage'
import type { OrderRequest } from '@/models/checkout/orderRequest'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useQuestion, whenCurrent } from '@/mixins/useQuestion'
import { confirm, withLoading } from '@/platform/dialogs'
import { tellExpired } from '@/utils/failure'
import { goBack } from '@/utils/navigation'

type OrderedGoods = Pick<OrderRequest, 'productAddDtoList' | 'userDefinedProducts'>

interface ConfirmPage {
  goOn: GoOn
  leave: (go: () => void) => void
}

/** Asks what an order depends on, and once more if need be; undefined without an answer. */
export async function answerTo<T>(ask: () => Promise<T>): Promise<{ answer: T } | undefined> {
  let reply: { answer: T } | undefined
  const question = useQuestion(() => ask().catch(tellExpired), answer => reply = { answer })
  question.load()
  await whenCurrent([question])
  return reply
}

/** Tells of goods that come later. False when the buyer goes back to change them, or has left meanwhile. */
export async function acceptsPreSale({ productAddDtoList, userDefinedProducts }: OrderedGoods, { goOn, leave }: ConfirmPage): Promise<boolean> {
  const norms = [...productAddDtoList, ...userDefinedProducts].map(({ productNormId }) => productNormId)
  const reply = await withLoading('数据提交中...', () => answerTo(() => ifEmpty(api.checkHasPreSaleProdudct(norms))))
  const notice = reply?.answer?.saleProductDesc
  const accepted = reply && await goOn(() => !notice || confirm(notice, { cancelText: '修改商品', confirmText: '确认下单' }))
  if (accepted === false)
    leave(goBack)
  return !!accepted
}

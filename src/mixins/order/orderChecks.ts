import type { OrderRequest } from '@/models/checkout/orderRequest'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useQuestion, whenCurrent } from '@/mixins/useQuestion'
import { confirm, withLoading } from '@/platform/dialogs'
import { tellExpired } from '@/utils/failure'
import { goBack } from '@/utils/navigation'

type OrderedGoods = Pick<OrderRequest, 'productAddDtoList' | 'userDefinedProducts'>

interface ConfirmPage {
  isOpen: () => boolean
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
export async function acceptsPreSale({ productAddDtoList, userDefinedProducts }: OrderedGoods, { isOpen, leave }: ConfirmPage): Promise<boolean> {
  const norms = [...productAddDtoList, ...userDefinedProducts].map(({ productNormId }) => productNormId)
  const reply = await withLoading('数据提交中...', () => answerTo(() => ifEmpty(api.checkHasPreSaleProdudct(norms))))
  if (!reply || !isOpen())
    return false
  const notice = reply.answer?.saleProductDesc
  if (!notice || await confirm(notice, { cancelText: '修改商品', confirmText: '确认下单' }))
    return true
  leave(goBack)
  return false
}

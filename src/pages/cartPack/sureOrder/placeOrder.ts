import type { Ordering } from '@/mixins/order/useOrdering'
import type { OrderRequest, PlacedOrder } from '@/models/checkout/orderRequest'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { acceptsPreSale, answerTo } from '@/mixins/order/orderChecks'
import { isGovernment } from '@/models/account/role'
import { monthOf } from '@/models/common/dates'
import { notice, toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { goBack } from '@/utils/navigation'
import { orderOrigin } from '@/utils/order/placing'

/** Checks the goods and has the order created; undefined when this page has none to go on with. */
export async function placeOrder(request: OrderRequest, ordering: Ordering): Promise<PlacedOrder | undefined> {
  if (!await acceptsPreSale(request, ordering))
    return undefined

  const check = await answerTo(() => checkPromotion(request))
  if (!ordering.isInFront())
    return undefined
  if (!check)
    return void toast('商品信息核对失败，请再次提交')
  if (check.answer) {
    await notice(check.answer)
    return void ordering.leave(goBack)
  }
  return ordering.send(() => doOrderAdd(request))
}

/** Why the goods can't be had as they were put together. */
function checkPromotion(request: OrderRequest): Promise<string | undefined> {
  const productAddDtoList = request.productAddDtoList.map(({ productNormId, productName, productId, amount }) => ({ productNormId, productName, productId, amount }))
  return ifEmpty(api.validAddOrder({ productAddDtoList, noTip: true })).then(() => undefined, refusalIn)
}

/** The backend's own words; a call that failed without them says nothing of the goods. */
function refusalIn(error: unknown): string {
  const { desc, isExpired } = failedCall(error)
  if (!desc || isExpired)
    throw error
  return desc
}

async function doOrderAdd(request: OrderRequest): Promise<PlacedOrder> {
  const { chooseRole, $appCode: appCode, $appVersion: appVersion } = store
  const add = isGovernment(chooseRole) ? api.booking : api.addOrder
  $storeAccess('deliveryMonth', monthOf(request.deliveryAddDto.deliveryDate))
  const order = await add({ ...request, ...orderOrigin(), appCode, appVersion, noTip: true })
  $storeAccess('bookProductSource', '')
  return order
}

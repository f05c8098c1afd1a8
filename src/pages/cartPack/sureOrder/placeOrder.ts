import type { OrderRequest, PlacedOrder } from '@/models/checkout/orderRequest'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { isGovernment } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { confirm, notice, withLoading } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { getSaleCity } from '@/utils/account/user'
import { goBack } from '@/utils/navigation'

/** Checks the goods and has the order created; undefined when it was not. Nothing goes on once the buyer has left. */
export async function placeOrder(request: OrderRequest, isOpen: () => boolean): Promise<PlacedOrder | undefined> {
  const preSale = await preSaleNotice(request)
  if (!isOpen())
    return undefined
  if (preSale && !await confirm(preSale, { cancelText: '修改商品', confirmText: '确认下单' }))
    return void goBack()

  const refusal = await checkPromotion(request)
  if (!isOpen())
    return undefined
  if (refusal) {
    await notice(refusal)
    return void goBack()
  }

  try {
    return await doOrderAdd(request)
  }
  catch (error) {
    const reason = reasonOf(error)
    if (isOpen())
      notice(reason, { title: '提示' })
  }
}

async function preSaleNotice({ productAddDtoList, userDefinedProducts }: OrderRequest) {
  const norms = [...productAddDtoList, ...userDefinedProducts].map(({ productNormId }) => productNormId)
  const answer = await withLoading('数据提交中...', () => api.checkHasPreSaleProdudct(norms).catch(ifEmpty(undefined)))
  return answer?.saleProductDesc
}

/** Why the goods can't be had as they were put together. */
function checkPromotion(request: OrderRequest): Promise<string | undefined> {
  const productAddDtoList = request.productAddDtoList.map(({ productNormId, productName, productId, amount }) => ({ productNormId, productName, productId, amount }))
  return api.validAddOrder({ productAddDtoList, noTip: true }).catch(ifEmpty(true)).then(() => undefined, reasonOf)
}

async function doOrderAdd(request: OrderRequest): Promise<PlacedOrder> {
  const { chooseRole, userRole: parked, $appCode: appCode, $appVersion: appVersion } = store
  const isSwitch = parked?.code && !sameCode(parked.code, chooseRole?.code) ? 'B' : ''
  const add = isGovernment(chooseRole) ? api.booking : api.addOrder
  const order = await add({ ...request, isSwitch, appCode, appVersion, saleCity: getSaleCity(), noTip: true })
  $storeAccess('bookProductSource', '')
  return order
}

function reasonOf(error: unknown): string {
  return failedCall(error).desc || '操作失败'
}

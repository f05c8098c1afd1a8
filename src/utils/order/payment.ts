import type { AppPayType, PaymentParameters, PreparedPayment } from '@/models/order/payment'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { hasBigBPrices } from '@/models/account/role'
import { OrderState } from '@/models/order/order'
import { payStyleOf, PayType } from '@/models/order/payment'
import { PAID, requestPayment } from '@/platform/payment'
import { store } from '@/store'
import { openPage, replacePage } from '@/utils/navigation'
import { jumpTo } from '@/utils/util'

/** Pays an order and opens the wait page; false when the backend refuses the payment. */
export async function payOrder(payType: AppPayType, bookCode: string, bookPrice: number | string): Promise<boolean> {
  const parameters = await preparePayment(payType, bookCode, bookPrice)
  if (!parameters)
    return false
  // Paid or not: the wait page asks the backend.
  await payInApp(payType, parameters)
  replacePage('/pages/cartPack/waitPay', { payType, bookCode, bookPrice })
  return true
}

/** What the payment app needs for an order; nothing when the backend refuses. */
export function preparePayment(payType: AppPayType, bookCode: string, waitPayPrice: number | string) {
  return api.payBook({ bookCode, ...payStyleOf(payType), waitPayPrice, appCode: store.$appCode, appVersion: store.$appVersion }).catch(orElse())
}

export const wechatPay = (bookCode: string, bookPrice: number | string) => payOrder(PayType.Wechat, bookCode, bookPrice)
export const alipay = (bookCode: string, bookPrice: number | string) => payOrder(PayType.Alipay, bookCode, bookPrice)

/** Hands what a call has prepared to the payment app; true when it was paid. */
export async function payInApp(payType: AppPayType, parameters: PaymentParameters): Promise<boolean> {
  return await askPaymentApp(payType, parameters) === PAID
}

/** What the payment app reports; nothing when it fails. */
export async function askPaymentApp(payType: AppPayType, parameters: PaymentParameters): Promise<string | undefined> {
  const result = await openPaymentApp(payType, parameters).catch(error => console.warn('支付未完成', error))
  return result?.errMsg
}

/** Fails when it was not paid. */
export function openPaymentApp(payType: AppPayType, parameters: PaymentParameters, alipayOrder = parameters.prepayId) {
  return payType === PayType.Wechat ? payWeixin(wechatPayment(parameters)) : payAlipay(alipayOrder)
}

export function wechatPayment({ appId, nonceStr, businessCode, prepayId, timestamp, wxSign }: PaymentParameters): PreparedPayment {
  return { appid: appId, nonceStr, packageVal: 'Sign=WXPay', partnerId: businessCode, prepayId, timestamp, sign: wxSign }
}

/** Fails when it was not paid; the caller decides what to show. */
export async function payWeixin({ appid, nonceStr, packageVal, partnerId, prepayId, timestamp, sign }: PreparedPayment, { timestampAsGiven = false } = {}) {
  return requestPayment({
    provider: 'wxpay',
    orderInfo: { appid, noncestr: nonceStr, package: packageVal, partnerid: partnerId, prepayid: prepayId, timestamp: timestampAsGiven ? timestamp : timestamp.toString(), sign },
  })
}

/** Pays an order text of Alipay; fails when it was not paid. */
export function payAlipay(orderInfo: string) {
  return requestPayment({ provider: 'alipay', orderInfo })
}

/** Where a purchase ends: at the buyer's orders, and for a paid one among those that wait to be shipped. */
export function openOrders({ paid }: { paid: boolean }) {
  if (hasBigBPrices(store.chooseRole))
    replacePage('/pages/bigBRole/bigBRole', { currentTab: 2 })
  else if (paid)
    jumpTo(`/pages/order/order?state=${OrderState.ToShip}`)
  else
    openPage('/pages/order/order')
}

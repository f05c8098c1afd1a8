import { config } from '@/config'
import { choose } from './dialogs'
import { onPhone } from './runtime'

/** The order record of an app payment with WeChat Pay. */
export interface WechatOrder {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string | number
  sign: string
}

export interface PaymentResult {
  /** "requestPayment:ok" once paid. */
  errMsg: string
}

/** Hands an order to the payment app; fails when it was not paid, also when the user gave up. */
export function requestPayment(order: { provider: 'wxpay', orderInfo: WechatOrder } | { provider: 'alipay', orderInfo: string }): Promise<PaymentResult> {
  if (!onPhone)
    return payInBrowser(typeof order.orderInfo === 'string' ? order.orderInfo : order.orderInfo.prepayid)
  return new Promise((success, fail) => uni.requestPayment({ ...order, success, fail } as UniNamespace.RequestPaymentOptions))
}

async function payInBrowser(prepayId: string): Promise<PaymentResult> {
  const choice = await choose(['支付', '支付失败'])
  if (choice !== 0)
    throw new Error(choice === 1 ? 'requestPayment:fail' : 'requestPayment:fail cancel')
  // The payment service tells the backend; here the app does so in its place.
  await uni.request({ url: `${config.host}/demo/pay`, method: 'POST', data: { prepayId } })
  return { errMsg: 'requestPayment:ok' }
}

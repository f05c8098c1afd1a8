import { config } from '@/config'
import { isChinese } from '@/models/common/texts'
import { choose, tellNeedsApp } from './dialogs'
import { isCancelled, reasonOf } from './failure'
import { inDemo, onPhone } from './runtime'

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

export const PAID = 'requestPayment:ok'

export interface PaymentResult {
  /** `PAID`, or why not: some phones report a cancelling as a success. */
  errMsg: string
}

/** Hands an order to the payment app; fails when it was not paid, also when the user gave up. */
export function requestPayment(order: { provider: 'wxpay', orderInfo: WechatOrder } | { provider: 'alipay', orderInfo: string }): Promise<PaymentResult> {
  if (inDemo && !onPhone)
    return payAtDemoCashier(typeof order.orderInfo === 'string' ? order.orderInfo : order.orderInfo.prepayid)
  if (!onPhone) {
    tellNeedsApp()
    return Promise.reject(new Error('requestPayment:fail not supported'))
  }
  return new Promise((success, fail) => uni.requestPayment({ ...order, success, fail } as UniNamespace.RequestPaymentOptions))
}

/** The outcome of a payment. `message` is the payment app's own explanation of a failure, if there is one. */
export async function outcomeOf(payment: Promise<PaymentResult>) {
  const result = await payment.catch((error: unknown) => {
    console.warn('支付未完成', error)
    return error
  })
  const reason = reasonOf(result)
  // A phone puts the service and its code before the words, which may be English ones for developers.
  const words = reason.replace(/^requestPayment:\w+[:\s]*(?:\[.*?\])?/, '')
  return { paid: reason === PAID, cancelled: isCancelled(result), message: isChinese(words) ? words : '' }
}

async function payAtDemoCashier(prepayId: string): Promise<PaymentResult> {
  const choice = await choose(['支付', '支付（稍后到账）', '支付失败'])
  if (choice === undefined || choice === 2)
    throw new Error(choice ? 'requestPayment:fail' : 'requestPayment:fail 用户取消')
  // The payment service tells the backend; here the app does so in its place.
  await uni.request({ url: `${config.host}/demo/pay`, method: 'POST', data: { prepayId, late: choice === 1 } })
  return { errMsg: PAID }
}

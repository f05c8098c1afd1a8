import { api } from '@/config/http.api'
import { requestPayment } from '@/platform/payment'
import { store } from '@/store'
import { replacePage } from '@/utils/navigation'

/** Pays an order with WeChat Pay and opens the wait page; false when the backend refuses the payment. */
export function wechatPay(bookCode: string, bookPrice: number | string): Promise<boolean> {
  return payOrder({ payType: 1, interfaceType: 32, bookCode, bookPrice }, ({ appId, nonceStr, businessCode, prepayId, timestamp, wxSign }) => requestPayment({
    provider: 'wxpay',
    orderInfo: { appid: appId, noncestr: nonceStr, package: 'Sign=WXPay', partnerid: businessCode, prepayid: prepayId, timestamp, sign: wxSign },
  }))
}

/** Pays an order with Alipay and opens the wait page; false when the backend refuses the payment. */
export function alipay(bookCode: string, bookPrice: number | string): Promise<boolean> {
  return payOrder({ payType: 2, interfaceType: 22, bookCode, bookPrice }, ({ prepayId }) => payAlipay(prepayId))
}

/** A WeChat Pay payment that another call has prepared. */
export interface PreparedPayment {
  appid: string
  nonceStr: string
  packageVal: string
  partnerId: string
  prepayId: string
  timestamp: number | string
  sign: string
}

/** Fails when it was not paid; the caller decides what to show. */
export async function payWeixin({ appid, nonceStr, packageVal, partnerId, prepayId, timestamp, sign }: PreparedPayment) {
  return requestPayment({
    provider: 'wxpay',
    orderInfo: { appid, noncestr: nonceStr, package: packageVal, partnerid: partnerId, prepayid: prepayId, timestamp: timestamp.toString(), sign },
  })
}

/** Pays an order text of Alipay; fails when it was not paid. */
export function payAlipay(orderInfo: string) {
  return requestPayment({ provider: 'alipay', orderInfo })
}

interface Order {
  payType: 1 | 2
  interfaceType: number
  bookCode: string
  bookPrice: number | string
}

async function payOrder({ payType, interfaceType, bookCode, bookPrice }: Order, pay: (parameters: any) => Promise<unknown>): Promise<boolean> {
  try {
    const parameters = await api.payBook({ bookCode, payStyle: payType, interfaceType, waitPayPrice: bookPrice, appCode: store.$appCode, appVersion: store.$appVersion })
    // Paid or not: the wait page asks the backend.
    await pay(parameters).catch(error => console.warn('支付未完成', error))
  }
  catch {
    return false
  }
  replacePage('/pages/cartPack/waitPay', { payType, bookCode, bookPrice })
  return true
}

import type { AppPayType, PaymentParameters, PreparedPayment } from '@/models/order/payment'
import type { PaymentResult } from '@/platform/payment'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { hasBigBPrices } from '@/models/account/role'
import { requests } from '@/models/common/latest'
import { OrderState } from '@/models/order/order'
import { payStyleOf, PayType } from '@/models/order/payment'
import { confirm, toast } from '@/platform/dialogs'
import { outcomeOf, requestPayment } from '@/platform/payment'
import { store } from '@/store'
import { tellExpired } from '@/utils/failure'
import { replacePage } from '@/utils/navigation'
import { jumpTo } from '@/utils/util'

export interface Payment<Prepared> {
  /** What is paid: an order's code, the member fee, several bills at once … */
  subject: string | string[]
  /** It can be paid any number of times, as a recharge can. */
  repeatable?: boolean
  /** What the payment app needs; nothing, or a failed call, when the backend refuses. */
  prepare: () => Promise<Prepared | undefined>
  open: (prepared: Prepared) => Promise<PaymentResult>
}

type Outcome = Awaited<ReturnType<typeof outcomeOf>>

/** Where a payment is made; see `usePayment`. */
interface PayingScreen {
  start: <Prepared>(payment: Payment<Prepared>) => Promise<Outcome | undefined>
  leave: (go: () => void) => void
}

/** What the payment app has reported as paid. The backend may learn of it later, and offers it for payment until then. */
const reportedPaid = new Set<string>()

export const isReportedPaid = (subject: string) => reportedPaid.has(subject)

/** Payments without an answer of the payment app. Who leaves it by the phone's own means gets none, and may have paid. */
const unanswered = new Set<{ subject: string }>()

const newStart = requests()

/** Has a payment prepared and hands it to the payment app, unless a later one has been started meanwhile; undefined when the payment app was not opened. */
export async function startPayment<Prepared>({ subject, repeatable, prepare, open }: Payment<Prepared>, mayOpen = () => true): Promise<Outcome | undefined> {
  const isLatest = newStart()
  const subjects = [subject].flat()
  const isRepeated = subjects.some(isReportedPaid)
  const doubtful = [...unanswered].filter(payment => subjects.includes(payment.subject))
  const doubt = isRepeated ? '您刚才已经付过款，到账可能稍有延迟。' : doubtful.length && '您有一笔支付没有收到结果，可能已经付款成功。'
  if (doubt && !await confirm(`${doubt}再次支付可能重复扣款，确定继续吗？`, { title: '提示', confirmText: '继续支付' }))
    return undefined
  const prepared = await prepare().catch(tellExpired).catch(tellEmpty)
  const paidMeanwhile = !isRepeated && subjects.some(isReportedPaid)
  if (!prepared || paidMeanwhile || !isLatest() || !mayOpen())
    return undefined
  const payments = subjects.map(subject => ({ subject }))
  payments.forEach(payment => unanswered.add(payment))
  const outcome = await outcomeOf(open(prepared))
  payments.forEach(payment => unanswered.delete(payment))
  if (outcome.paid) {
    // The user was asked about these, and has paid again.
    doubtful.forEach(earlier => unanswered.delete(earlier))
    if (!repeatable)
      subjects.forEach(paid => reportedPaid.add(paid))
  }
  return outcome
}

/** The request layer may be silent about a success without a payload. */
function tellEmpty(error: unknown): undefined {
  if (failedCall(error).isEmpty)
    toast('支付请求失败')
}

/** Pays an order and opens the wait page; false when the payment app was not opened. */
export async function payOrder(
  payType: AppPayType,
  bookCode: string,
  bookPrice: number | string,
  { start, leave }: PayingScreen = { start: startPayment, leave: go => go() },
): Promise<boolean> {
  const outcome = await start(orderPayment(payType, bookCode, bookPrice))
  // Paid or not: the wait page asks the backend.
  if (outcome)
    leave(() => replacePage('/pages/cartPack/waitPay', { payType, bookCode, bookPrice }))
  return !!outcome
}

export function orderPayment(payType: AppPayType, bookCode: string, waitPayPrice: number | string): Payment<PaymentParameters> {
  return {
    subject: bookCode,
    prepare: () => api.payBook({ bookCode, ...payStyleOf(payType), waitPayPrice, appCode: store.$appCode, appVersion: store.$appVersion }),
    open: parameters => openPaymentApp(payType, parameters),
  }
}

export const wechatPay = (bookCode: string, bookPrice: number | string) => payOrder(PayType.Wechat, bookCode, bookPrice)
export const alipay = (bookCode: string, bookPrice: number | string) => payOrder(PayType.Alipay, bookCode, bookPrice)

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
    orderInfo: {
      appid,
      noncestr: nonceStr,
      package: packageVal,
      partnerid: partnerId,
      prepayid: prepayId,
      timestamp: timestampAsGiven ? timestamp : timestamp.toString(),
      sign,
    },
  })
}

/** Pays an order text of Alipay; fails when it was not paid. */
export function payAlipay(orderInfo: string) {
  return requestPayment({ provider: 'alipay', orderInfo })
}

/** Shows the buyer's orders after a purchase; a paid one is among those that wait to be shipped, any other among all. */
export function openOrders({ paid }: { paid: boolean }) {
  if (hasBigBPrices(store.chooseRole))
    replacePage('/pages/bigBRole/bigBRole', { currentTab: 2, deliveryMonth: store.deliveryMonth })
  else
    jumpTo('/pages/order/order', { state: paid ? OrderState.ToShip : '' })
}

import type { PaymentParameters, PreparedPayment } from '../../../src/models/order/payment'
import type { Area } from '../../answer'
import type { World } from '../../world'
import { payStyleOf, PayType } from '../../../src/models/order/payment'
import { need, Refusal } from '../../answer'
import { part } from '../../part'

/** How late a slow payment service tells the backend of a payment, in milliseconds. */
const LATE = 6000

interface Charge {
  /** Fen. */
  amount: number
  /** What it is for: an order's code, "recharge" … */
  subject: string
  onPaid: () => void
}

/** Plays WeChat Pay and Alipay. */
export const cashierOf = part(() => ({
  /** Prepared payments that the user has not made yet, by prepay id. */
  open: new Map<string, Charge>(),
  paid: [] as Omit<Charge, 'onPaid'>[],
}))

/** Answers a call with `payStyle` and `interfaceType`; `onPaid` runs once the user has paid. */
export function prepay(world: World, data: Record<string, unknown>, charge: Charge, interfaceType?: number): PaymentParameters {
  need(data, 'payStyle', 'interfaceType')
  const payType = Number(data.payStyle) === PayType.Wechat ? PayType.Wechat : PayType.Alipay
  if (Number(data.interfaceType) !== (interfaceType ?? payStyleOf(payType).interfaceType))
    throw new Refusal('支付方式不正确')
  const { appid, nonceStr, partnerId, prepayId, timestamp, sign } = prepayWeixin(world, charge)
  return { appId: appid, nonceStr, businessCode: partnerId, prepayId, timestamp, wxSign: sign }
}

/** Like `prepay`, in the form that `payWeixin` takes. */
export function prepayWeixin(world: World, charge: Charge): PreparedPayment {
  const id = world.nextId()
  const prepayId = `prepay-${id}`
  cashierOf(world).open.set(prepayId, charge)
  return { appid: 'demo-app', nonceStr: `nonce-${id}`, packageVal: 'Sign=WXPay', partnerId: 'demo-merchant', prepayId, timestamp: Math.floor(world.now() / 1000), sign: `sign-${id}` }
}

export const services: Area['services'] = {
  demoPay: {
    at: 'POST /demo/pay',
    answer({ world, data }) {
      const { open, paid } = cashierOf(world)
      const charge = open.get(data.prepayId)
      if (!charge)
        throw new Refusal('支付单不存在')
      open.delete(data.prepayId)
      paid.push({ amount: charge.amount, subject: charge.subject })
      if (data.late)
        setTimeout(charge.onPaid, LATE).unref()
      else
        charge.onPaid()
      return { code: 0 }
    },
  },
}

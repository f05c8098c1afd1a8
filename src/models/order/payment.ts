/** How an order is paid. */
export const PayType = { Wechat: 1, Alipay: 2, Balance: 5, OnAccount: 8, Bill: 9 } as const
export type PayTypeCode = typeof PayType[keyof typeof PayType]
/** The two ways of paying that open a payment app. */
export type AppPayType = typeof PayType.Wechat | typeof PayType.Alipay

export const APP_PAY_TYPES: AppPayType[] = [PayType.Wechat, PayType.Alipay]

export function isAppPayment(payType: PayTypeCode): payType is AppPayType {
  return payType === PayType.Wechat || payType === PayType.Alipay
}

export function payTypeName(payType: number): string {
  const names: Record<number, string> = { [PayType.Wechat]: '微信支付', [PayType.Alipay]: '支付宝支付', [PayType.Balance]: '余额支付' }
  return names[payType] ?? '账期支付'
}

/** How a call that prepares a payment names the payment app. */
export function payStyleOf(payType: AppPayType) {
  return { payStyle: payType, interfaceType: payType === PayType.Wechat ? 32 : 22 }
}

/** Points and the member fee go through another interface of WeChat Pay. */
export const LOYALTY_PAY_STYLE = { payStyle: PayType.Wechat, interfaceType: 33 }

/** The answer of a call that prepares a payment. For Alipay there is only `prepayId`, which is the whole order text. */
export interface PaymentParameters {
  appId: string
  nonceStr: string
  businessCode: string
  prepayId: string
  timestamp: number | string
  wxSign: string
}

/** A WeChat Pay payment as the recharge prepares it. */
export interface PreparedPayment {
  appid: string
  nonceStr: string
  packageVal: string
  partnerId: string
  prepayId: string
  timestamp: number | string
  sign: string
}

/** The fen that a link asks for; undefined for anything but digits. */
export function amountInLink(text?: string): number | undefined {
  return /^\d+$/.test(text ?? '') ? Number(text) : undefined
}

export const FROZEN = 2

/** The prepaid balance of a shop or an enterprise. */
export interface BalanceAccount {
  balance?: number | null
  status?: number | null
}

/** One point is worth one fen. */
export interface PointsAccount {
  totalPoints?: number | null
  minUsePoints?: number | string | null
  /** Each entry maps one source's code to its name. */
  sourceTypeDescList?: Record<string, string>[] | null
  /** 1 usable, 2 frozen. */
  status?: number | null
}

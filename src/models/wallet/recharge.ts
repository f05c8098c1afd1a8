import type { Code } from '../common/codes'
import { yuanToFen } from '../common/money'

export const RechargeType = { Tier: 1, Typed: 2 } as const

/** Only a tier has amounts, in fen. */
export interface RechargeConfig {
  id: number
  type: Code
  rechargeAmount?: number | null
  giftAmount?: number | null
}

export interface RechargeChoice {
  /** The user means to type an amount. */
  typing: boolean
  /** The tier, or the configuration of typed amounts if there is one. */
  config?: RechargeConfig
  /** In yuan. */
  text: string
}

export const MAX_YUAN = 100_000

export const AmountRefusal = {
  Malformed: '请输入正确金额，小数部分保留两位',
  Zero: '充值金额必须大于0',
  TooMuch: `充值金额最大${MAX_YUAN}元`,
} as const

export function amountRefusal(text: string): string | undefined {
  if (!/^(?:0|[1-9]\d*)(?:\.\d{1,2})?$/.test(text))
    return AmountRefusal.Malformed
  if (Number(text) === 0)
    return AmountRefusal.Zero
  return Number(text) > MAX_YUAN ? AmountRefusal.TooMuch : undefined
}

export function rechargeRefusal({ typing, config, text }: RechargeChoice): string | undefined {
  if (!config && !text)
    return '请选择充值金额或输入其他金额'
  return typing ? amountRefusal(text) : undefined
}

export function rechargeOf({ typing, config, text }: RechargeChoice) {
  return { amount: typing ? yuanToFen(text) : config?.rechargeAmount, rechargeId: config?.id }
}

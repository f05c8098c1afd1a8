import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'
import type { Time } from '../common/dates'

/** The prepaid balance of a shop or unit, and what came and went in one month; fen. */
export interface BalanceSummary {
  balance?: number | null
  rechargeAmount?: number | null
  consumeAmount?: number | null
  /** Each holds one kind of movement: its code and its text. */
  sourceTypeDescList?: Record<string, string>[] | null
}

export const Operation = { In: 1, Out: 2 } as const

export interface BalanceEntry {
  id: number
  operationType?: Code | null
  sourceTypeDesc?: string | null
  restaurantName?: string | null
  createTime?: Time
  /** Signed fen. */
  amount?: number | null
  /** The balance after this entry. */
  balance?: number | null
}

export interface ShopPasswordEntry {
  id: number
  restaurantCode: string
  restaurantName: string
  restaurantLevel?: Code | null
  phone?: string | null
  password?: string | null
}

export type PasswordState = Omit<ShopPasswordEntry, 'password'> & { hasPassword: boolean }

/** Never sent: it stands for no filter. */
export const EVERY_KIND = 999

export function kindChoices(kinds: Record<string, string>[]): Choice[] {
  const named = kinds.flatMap(kind => Object.entries(kind)).map(([value, label]) => ({ value, label }))
  return [{ value: EVERY_KIND, label: '全部' }, ...named]
}

export function movementText({ amount }: BalanceEntry): string {
  const yuan = (amount ?? 0) / 100
  return yuan > 0 ? `+${yuan}` : String(yuan)
}

/** The app keeps of a password only that there is one. */
export function passwordState({ password, ...shop }: ShopPasswordEntry): PasswordState {
  return { ...shop, hasPassword: Boolean(password) }
}

export function passwordRefusal({ password1, password2 }: { password1: string, password2: string }): string | undefined {
  const SIX_DIGITS = /^\d{6}$/
  if (!SIX_DIGITS.test(password1))
    return '请输入6位数字密码'
  if (!SIX_DIGITS.test(password2))
    return '请再次输入6位数字密码'
  return password1 === password2 ? undefined : '两次输入的密码不一致，请重新输入'
}

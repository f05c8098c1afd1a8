import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { ACTIVITY_TYPES } from '../../goods/activity'

export const AutoAdjust = { Forbidden: '1', Allowed: '2' } as const
export const ConfirmState = { Waiting: 1, Agreed: 2, Declined: 3 } as const

export const TYPE_TABS: Choice<number | undefined>[] = [
  { value: undefined, label: '全部' },
  ...ACTIVITY_TYPES.map(({ value, label }) => ({ value: Number(value), label })),
]
/** The tabs by their `delFlag`. */
export const GROUPS: Choice<number>[] = [{ value: 0, label: '活动商品' }, { value: 1, label: '拒绝活动商品' }]

/** A supplier's product that the platform has placed in an activity of its own. */
export interface PlatformActivityProduct {
  id: number
  activityType: Code
  startTime?: Time
  endTime?: Time
  productName: string
  skuValue?: string | null
  activitySalePrice?: Fen
  truePrice?: Fen
  isAllowAutoAdjust?: Code | null
  /** Both rates are in percent. */
  adjustRate?: number | null
  allowMaxAdjustRate?: number | null
  supplierConfirmState?: Code | null
  /** 0, not 1, lets the supplier cancel. */
  isCanCancel?: Code | null
  supplierConfirmTime?: Time
  operateUserName?: string | null
}

export function adjustsItself({ isAllowAutoAdjust }: PlatformActivityProduct): boolean {
  return sameCode(isAllowAutoAdjust, AutoAdjust.Allowed)
}

export function canCancel({ supplierConfirmState, isCanCancel }: PlatformActivityProduct): boolean {
  return sameCode(supplierConfirmState, ConfirmState.Waiting) && sameCode(isCanCancel, 0)
}

export function maximumRefusal(typed: string, currentRate?: number | null): string | undefined {
  return [
    !typed && '请输入允许最大调价比例！',
    !/^\d+(?:\.\d{1,2})?$/.test(typed) && '请输入调价比例(0-100)保留两位小数',
    Number(typed) > 100 && '允许最大调价比例不能大于100',
    Number(typed) < Number(currentRate) && '允许最大调价比例需大于当前活动调价比例',
  ].find(Boolean) || undefined
}

export function autoAdjustTexts(productName: string, verb: '允许' | '禁止') {
  return { ask: { title: `${verb}自动调价提示`, content: `您好，此操作将设置“${productName}”活动商品，${verb}自动调价。` }, success: `${verb}活动商品自动调价成功！` }
}

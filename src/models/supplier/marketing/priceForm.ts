import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import type { ActivityProduct } from '../../goods/activity'
import { isSet, sameCode } from '../../common/codes'
import { plainYuan, priceValue } from '../../common/money'
import { AdjustType, PriceMode } from '../../goods/activity'
import { calcSalePriceByUnit, calcScalePrice, isFixed, isNumber, yuanToCent } from './activityPrices'

export const PRICE_MODES: Choice<Code>[] = [{ value: PriceMode.Ratio, label: '按比例' }, { value: PriceMode.Fixed, label: '固定价' }]
export const OFFERED_ADJUSTMENTS: Choice<Code>[] = [{ value: AdjustType.Lower, label: '下调' }]
export const USUAL_LIMIT = 3
export const MOST_LIMIT = 10_000

const NEGATIVE_RATE = '下调比例不能输入负数'
const NO_PRICES = { activityUnitPrice: 0, activitySalePrice: 0 }
const NO_FIXED_PRICES = { fixedUnitPrice: '', fixedSalePrice: '' }

/** A product while its price is set. Only here the fixed prices are yuan. */
export interface PriceForm extends ActivityProduct {
  adjustRate: string
  fixedUnitPrice: string
  fixedSalePrice: string
  limitAmount: number
  activityStock?: string
}

/** What the form becomes after an input, and what the user is told of it. */
export interface Reaction {
  form: PriceForm
  refusal?: string
}

type Refusal = string | false

/** What differs between the price sheets of the editors. */
export interface PriceTerms {
  title: string
  /** Stands before "单价" and "售价". */
  word: string
  leastLimit: number
  /** The checks of stock and purchase limit, in the order in which they apply. */
  checks: (form: PriceForm) => Refusal[]
  /** What confirming does beyond the checks. */
  finish?: (form: PriceForm) => PriceForm
}

export const PROMOTION_TERMS: PriceTerms = {
  title: '商品调价',
  word: '活动',
  leastLimit: 3,
  checks: ({ limitAmount, stockCount }) => [
    !limitAmount && '请输入限购数量',
    exceeds(limitAmount, stockCount) && '限购数量不能大于商品库存',
  ],
}

export const SECKILL_TERMS: PriceTerms = {
  title: '设置秒杀信息',
  word: '秒杀',
  leastLimit: 1,
  checks: ({ limitAmount, activityStock, stockCount }) => [
    !isNumber(activityStock ?? '') && '请输入秒杀库存',
    !limitAmount && '请输入限购数量',
    exceeds(activityStock, stockCount) && '秒杀库存不能大于商品库存',
    exceeds(limitAmount, stockCount) && '限购数量不能大于商品库存',
    exceeds(limitAmount, activityStock) && '限购数量不能大于秒杀库存',
  ],
  finish: form => ({ ...isFixed(form) ? form : calculateActivityPrice(form), ...!!form.id && { modifyFlag: 1 } }),
}

export function priceFormOf({ activityStock, ...product }: ActivityProduct): PriceForm {
  const yuan = (fen: Fen) => isSet(fen) ? String(plainYuan(fen)) : ''
  return {
    ...product,
    ...isSet(activityStock) && { activityStock: String(activityStock) },
    priceMode: product.priceMode || PriceMode.Ratio,
    adjustRate: String(product.adjustRate ?? ''),
    fixedUnitPrice: yuan(product.fixedUnitPrice),
    fixedSalePrice: yuan(product.fixedSalePrice),
    limitAmount: Number(product.limitAmount) || 0,
  }
}

export function productOf(form: PriceForm): ActivityProduct {
  const fen = (yuan: string) => yuan && yuanToCent(yuan)
  return { ...form, fixedUnitPrice: fen(form.fixedUnitPrice), fixedSalePrice: fen(form.fixedSalePrice) }
}

export function priceModeChange(form: PriceForm, terms: PriceTerms): Reaction {
  if (isFixed(form))
    return calculateFixedPrice({ ...form, adjustRate: '' }, terms)
  const byRatio = { ...form, ...NO_FIXED_PRICES }
  return { form: form.adjustRate ? calculateActivityPrice(byRatio) : { ...byRatio, activityUnitPrice: '', activitySalePrice: '' } }
}

export function calculateRateActivity(form: PriceForm): Reaction {
  if (Number(form.adjustRate) < 0)
    return { form: { ...form, ...NO_PRICES }, refusal: NEGATIVE_RATE }
  return { form: form.adjustRate ? calculateActivityPrice(form) : { ...form, ...NO_PRICES } }
}

export function calculateTypeActivity(form: PriceForm): Reaction {
  return { form: isFixed(form) ? form : calculateActivityPrice(form) }
}

/** "2." is on its way to "2.5", and is judged only on confirming. */
export function typeFixedPrice(form: PriceForm, terms: PriceTerms): Reaction {
  return form.fixedUnitPrice.endsWith('.') ? { form } : calculateFixedPrice(form, terms)
}

/** The confirmed form, unless there is a refusal. */
export function confirmAdjustPrice(form: PriceForm, terms: PriceTerms): Reaction {
  const fixed = isFixed(form)
  const refusal = [
    !form.adjustType && '请选择调价方式',
    !fixed && !hasRate(form) && '请输入调价比例',
    fixed && !form.fixedUnitPrice && `请输入固定${terms.word}单价`,
    ...terms.checks(form),
    !fixed && rateRefusal(form),
  ].find(Boolean)
  if (refusal)
    return { form, refusal }
  const priced = fixed ? calculateFixedPrice(form, terms) : { form }
  return priced.refusal || !terms.finish ? priced : { form: terms.finish(priced.form) }
}

export type BatchChange = Pick<PriceForm, 'adjustType' | 'adjustRate' | 'limitAmount'>

export function batchRefusals(change: BatchChange): Refusal[] {
  return [
    !change.adjustType && '请选择调价方式',
    !hasRate(change) && '请输入调价比例',
    rateRefusal(change),
    !change.limitAmount && '请输入限购数量',
  ]
}

export function withBatchChange(product: ActivityProduct, change: BatchChange): ActivityProduct {
  const { unit, sale } = calcScalePrice(product, Number(change.adjustRate), change.adjustType)
  return { ...product, ...change, ...isFixed(product) && { priceMode: PriceMode.Ratio, ...NO_FIXED_PRICES }, activityUnitPrice: unit, activitySalePrice: sale }
}

/** A rate that is no number leaves the prices as they are. */
function calculateActivityPrice(form: PriceForm): PriceForm {
  const rate = Number(form.adjustRate)
  if (!isNumber(rate))
    return form
  const { unit, sale } = calcScalePrice(form, rate, form.adjustType)
  return { ...form, activityUnitPrice: unit, activitySalePrice: sale }
}

function calculateFixedPrice(form: PriceForm, { word }: PriceTerms): Reaction {
  const cleared = { ...form, ...NO_FIXED_PRICES, ...NO_PRICES }
  if (!form.fixedUnitPrice)
    return { form: cleared }
  if (!isNumber(form.fixedUnitPrice))
    return { form: cleared, refusal: `${word}单价不能输入负数` }
  const unit = yuanToCent(form.fixedUnitPrice)
  const sale = calcSalePriceByUnit(form, unit)
  const ordinary = priceValue(form.truePrice)
  if (ordinary && sale > ordinary)
    return { form: cleared, refusal: `${word}售价不能大于原价` }
  return { form: { ...form, fixedSalePrice: String(sale / 100), activityUnitPrice: unit, activitySalePrice: sale } }
}

function hasRate({ adjustRate }: BatchChange): boolean {
  return adjustRate !== '' && Number.isFinite(Number(adjustRate))
}

function rateRefusal({ adjustType, adjustRate }: BatchChange): Refusal {
  if (Number(adjustRate) < 0)
    return NEGATIVE_RATE
  return sameCode(adjustType, AdjustType.Lower) && Number(adjustRate) >= 100 && '下调比例不能大于等于100，售价将会小于等于0'
}

/** A stock that the backend has not told limits nothing. */
function exceeds(count?: Code | null, most?: Code | null): boolean {
  return isSet(most) && Number(count) > Number(most)
}

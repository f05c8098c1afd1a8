import type { Fen } from '../../common/money'
import type { ActivityProduct, OfferedNorm } from '../../goods/activity'
import type { CouponGoods } from './couponTemplate'
import { labelOf } from '../../common/choices'
import { sameCode } from '../../common/codes'
import { price } from '../../common/money'
import { AdjustType } from '../../goods/activity'
import { isFixed } from './activityPrices'

const DIRECTIONS = [{ value: AdjustType.Raise, label: '上调' }, { value: AdjustType.Lower, label: '下调' }]
const ATTRIBUTE = 2

export const inYuan = (fen: Fen) => `${price(fen ?? 0)}元`

export function marksOf({ proList }: OfferedNorm): string {
  return (proList ?? []).filter(({ sourceType }) => sameCode(sourceType, ATTRIBUTE)).map(({ extPro }) => extPro).join(' | ')
}

/** `word` is the kind of activity, and stands before "单价" and "售价". */
export function pricedFacts(product: ActivityProduct, word: string, whenFixed = '价格模式：固定价'): string[] {
  const { unitPrice, activityUnitPrice, truePrice, activitySalePrice, adjustType, adjustRate } = product
  return [
    ...limitFacts(product),
    `单价：${inYuan(unitPrice)}`,
    `${word}单价：${inYuan(activityUnitPrice)}`,
    `售价：${inYuan(truePrice)}`,
    `${word}售价：${inYuan(activitySalePrice)}`,
    isFixed(product) ? whenFixed : `调价比例：${labelOf(DIRECTIONS, adjustType)}${adjustRate ? `${adjustRate}%` : '-'}`,
  ]
}

export function seckillSheetFacts(product: ActivityProduct): string[] {
  return [...limitFacts(product), `单价：${inYuan(product.unitPrice)}`, `售价：${inYuan(product.truePrice)}`, `库存：${product.stockCount || '-'}`]
}

export function offeredFacts({ skuValue, truePrice, ratePer, unitPrice, todayAmount, stockCount }: OfferedNorm): string[] {
  return [
    `售卖规格：${skuValue ?? ''}`,
    `售价： ¥${inYuan(truePrice)}`,
    `平台费率：${ratePer ?? 0}%`,
    `单价： ¥${inYuan(unitPrice)}`,
    `今日销量：${todayAmount || '-'}`,
    `剩余库存：${stockCount ?? 0}`,
  ]
}

export function giftFacts({ skuValue, ratePer, truePrice, stockCount }: OfferedNorm): string[] {
  return [`规格：${skuValue ?? ''}`, `平台费率：${ratePer ?? 0}%`, `售价： ${inYuan(truePrice)}`, `剩余库存： ${stockCount ?? 0}`]
}

export function storedGiftFacts({ skuValue, truePrice, stockCount }: OfferedNorm): string[] {
  return [`规格：${skuValue ?? ''}`, `库存：${stockCount || '-'}`, `售价： ${inYuan(truePrice)}`]
}

export function couponGoodsFacts({ skuValue, truePrice, ratePer, todayAmount, stockCount }: CouponGoods): string[] {
  return [`售卖规格：${skuValue || '-'}`, `售价：￥${inYuan(truePrice)}`, `平台服务费：${ratePer ?? 0}%`, `今日销售：${todayAmount ?? 0}`, `剩余库存：${stockCount ?? 0}`]
}

function limitFacts({ skuValue, limitAmount }: ActivityProduct): string[] {
  return [`规格：${skuValue ?? ''}`, `限购：${limitAmount || '-'}`]
}

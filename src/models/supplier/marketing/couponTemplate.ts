import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import type { CouponCategory } from '../../coupon/coupon'
import { labelOf } from '../../common/choices'
import { isSet, sameCode } from '../../common/codes'
import { dealHoursTime } from '../../common/dates'
import { plainYuan, yuanToFen } from '../../common/money'
import { CouponScope } from '../../coupon/coupon'

export const PublishState = { Waiting: 1, Published: 2, Stopped: 3 } as const

export const SCOPES: Choice<Code>[] = [
  { value: CouponScope.All, label: '全部商品' },
  { value: CouponScope.Categories, label: '按商品分类' },
  { value: CouponScope.Products, label: '按商品' },
]

/** What a template gives to each of its coupons. */
export interface CouponTerms {
  couponsName: string
  fullPrice: Fen
  price: Fen
  validDay?: number | null
  /** The daily window, in seconds after midnight. */
  useStartTime?: number | null
  useEndTime?: number | null
  couponsType: Code
  couponsTypesName?: string | null
  couponsProductsName?: string | null
  restaurantTypeName?: string | null
}

export interface CouponTemplate extends CouponTerms {
  id: number
  restaurantType?: Code | null
  couponsTypes?: CouponCategory[] | null
  /** Product ids with commas between them. */
  couponsProducts?: string | null
  publishState: number
  createTime?: Time
}

export interface TemplateCounts {
  publishedTotalCount?: number | null
  noPublishTotalCount?: number | null
  stopTotalCount?: number | null
}

export interface BuyerType {
  supplierResType: Code
  supplierResTypeName: string
}

export interface CouponGoods {
  productId: number
  productPic?: string | null
  productName: string
  skuValue?: string | null
  truePrice?: Fen
  ratePer?: number | null
  todayAmount?: number | null
  stockCount?: number | null
}

/** Amounts are yuan as typed, the daily window is "HH:mm". All other fields of a stored template are sent back unchanged. */
export interface TemplateForm {
  couponsName: string
  fullPrice: string
  price: string
  validDay: number
  useStartTime: string
  useEndTime: string
  restaurantType: Code
  restaurantTypeName: string
  couponsType: Code
  couponsTypeName: string
  couponsTypes: CouponCategory[]
  productIds: number[]
}

export function blankTemplate(): TemplateForm {
  const texts = { couponsName: '', fullPrice: '', price: '', useStartTime: '', useEndTime: '', restaurantType: '', restaurantTypeName: '', couponsTypeName: '' }
  return { ...texts, validDay: 1, couponsType: CouponScope.All, couponsTypes: [], productIds: [] }
}

export function templateFormOf({ couponsProducts, ...template }: CouponTemplate): TemplateForm {
  const yuan = (fen: Fen) => String(plainYuan(fen) || '')
  const clock = (seconds?: number | null) => isSet(seconds) ? dealHoursTime(seconds, 'toD') : ''
  return {
    ...template,
    fullPrice: yuan(template.fullPrice),
    price: yuan(template.price),
    validDay: template.validDay ?? 1,
    useStartTime: clock(template.useStartTime),
    useEndTime: clock(template.useEndTime),
    restaurantType: template.restaurantType ?? '',
    restaurantTypeName: template.restaurantTypeName ?? '',
    couponsTypeName: labelOf(SCOPES, template.couponsType),
    couponsTypes: template.couponsTypes ?? [],
    productIds: couponsProducts ? couponsProducts.split(',').map(Number) : [],
  }
}

export function templateErrors(form: TemplateForm) {
  const amounts = [form.fullPrice, form.price]
  return {
    couponsName: !form.couponsName.trim() && '请输入优惠券名称',
    price: amounts.includes('') ? '请输入满减金额' : amounts.map(yuanToFen).includes(undefined) && '请输入正确的金额，最多两位小数',
    validDay: !form.validDay && '请输入有效期',
    useEndTime: !(form.useStartTime && form.useEndTime) && '请选择使用时间范围',
    restaurantTypeName: !form.restaurantTypeName && '请选择适用用户',
    couponsType: !isSet(form.couponsType) && '请选择适用商品',
    couponsTypes: sameCode(form.couponsType, CouponScope.Categories) && !form.couponsTypes.length && '请选择适用商品',
    productIds: sameCode(form.couponsType, CouponScope.Products) && !form.productIds.length && '请选择适用商品',
  }
}

/** Asked before saving: with the two amounts swapped, a coupon gives the goods away. Without a threshold, any discount is meant. */
export function templateQuestion(form: TemplateForm): string | undefined {
  const [threshold, discount] = [form.fullPrice, form.price].map(yuan => yuanToFen(yuan) ?? 0)
  return threshold && discount > threshold ? `满${plainYuan(threshold)}元减${plainYuan(discount)}元：减免金额高于订单门槛，确定保存吗？` : undefined
}

/** A coupon with a daily window holds for one day, and every coupon has a window. */
export function templateRefusal({ validDay }: TemplateForm) {
  return Number(validDay) !== 1 && '有效期必须等于1！'
}

export function templateBody({ couponsTypes, productIds, ...form }: TemplateForm) {
  return {
    ...form,
    fullPrice: yuanToFen(form.fullPrice),
    price: yuanToFen(form.price),
    useStartTime: dealHoursTime(form.useStartTime),
    useEndTime: dealHoursTime(form.useEndTime),
    ...sameCode(form.couponsType, CouponScope.Categories) && { couponsTypes },
    ...sameCode(form.couponsType, CouponScope.Products) && { couponsProducts: productIds.join() },
  }
}

export function templateTabs(counts?: TemplateCounts): Choice<number>[] {
  return [
    { value: PublishState.Published, label: '已发布', count: counts && (counts.publishedTotalCount ?? 0) },
    { value: PublishState.Waiting, label: '待发布', count: counts && (counts.noPublishTotalCount ?? 0) },
    { value: PublishState.Stopped, label: '已停用', count: counts && (counts.stopTotalCount ?? 0) },
  ]
}

export function validityText({ validDay, useStartTime, useEndTime }: CouponTerms): string {
  const window = (useStartTime || useEndTime) && `${dealHoursTime(useStartTime, 'toD')}-${dealHoursTime(useEndTime, 'toD')}`
  return `有效期： ${[validDay && `${validDay}天`, window].filter(Boolean).join(' ')}`
}

/** Empty where the backend names nothing. */
export function scopeLine({ couponsType, couponsTypesName, couponsProductsName }: CouponTerms): string {
  if (sameCode(couponsType, CouponScope.Categories))
    return couponsTypesName ? `适用分类：${couponsTypesName}` : ''
  if (sameCode(couponsType, CouponScope.Products))
    return couponsProductsName ? `适用商品：${couponsProductsName}` : ''
  return '适用商品：全部商品'
}

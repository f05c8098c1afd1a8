import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { ActivityProduct, OfferedNorm, SupplierActivity } from '../../goods/activity'
import { labelOf } from '../../common/choices'
import { filled } from '../../common/codes'
import { parseTime } from '../../common/dates'
import { ACTIVITY_TYPES, AdjustType, AuditState, RunState } from '../../goods/activity'
import { fixedPriceToCent, lacksSettings } from './activityPrices'
import { USUAL_LIMIT } from './priceForm'

export const OWN_TYPES: Choice<Code>[] = ACTIVITY_TYPES.flatMap(({ value, ownName }) => ownName ? [{ value, label: ownName }] : [])

export const RUN_TABS: Choice<Code>[] = [
  { value: RunState.Running, label: '进行中' },
  { value: RunState.Upcoming, label: '未开始' },
  { value: RunState.Ended, label: '已结束' },
]

export const RUN_STATES: Choice[] = [
  { value: RunState.Upcoming, label: '待发布', tone: 'orange' },
  { value: RunState.Ended, label: '已结束' },
  { value: RunState.Running, label: '进行中', tone: 'green' },
]

/** An approved activity shows its run state instead. */
export const UNAPPROVED_STATES: Choice[] = [
  { value: AuditState.Waiting, label: '待审核', tone: 'blue' },
  { value: AuditState.Refused, label: '已拒绝', tone: 'orange' },
]

/** How many times buyers get the activity price at least. */
export const LEAST_DAYS = 3

/** Local times as "yyyy-mm-dd hh:ii:ss", which compare as texts. */
export interface Period {
  startTime: string
  endTime: string
}

export interface PromotionForm extends Period {
  name: string
  type: Code
  typeName: string
  days: string
  productList: ActivityProduct[]
}

export function blankPromotion(): PromotionForm {
  return { name: '', type: '', typeName: '', startTime: '', endTime: '', days: '', productList: [] }
}

export function promotionFormOf({ name, type, startTime, endTime, days, productList }: SupplierActivity): PromotionForm {
  return {
    name,
    type,
    typeName: labelOf(OWN_TYPES, type),
    startTime: parseTime(startTime),
    endTime: parseTime(endTime),
    days: String(days ?? ''),
    productList: productList ?? [],
  }
}

/** Two lines, where the element that shows the text keeps line breaks. */
export function periodText({ startTime, endTime }: { startTime?: Time, endTime?: Time }): string {
  return `${parseTime(startTime)}\n至 ${parseTime(endTime)}`
}

export function nameError(name?: string | null) {
  return name ? (name.length < 3 || name.length > 50) && '活动名称字数在3-50字以内' : '请输入活动名称'
}

export function periodErrors({ startTime, endTime }: Period) {
  return { startTime: !startTime && '请选择活动开始时间', endTime: !endTime && '请选择活动结束时间' }
}

export function periodRefusal({ startTime, endTime }: Period) {
  return startTime >= endTime && '活动开始时间不能大于等于活动结束时间'
}

export function promotionErrors(form: PromotionForm) {
  return { name: nameError(form.name), typeName: !form.typeName && '请选择活动类型', ...periodErrors(form), days: !form.days && '请输入享受活动价次数' }
}

export function promotionRefusals(form: PromotionForm) {
  const unset = form.productList.find(lacksSettings)
  return [
    periodRefusal(form),
    !form.productList.length && '活动商品不能为空，请添加活动商品',
    unset && `"${unset.productName}"活动商品存在缺失的必填项`,
  ]
}

/** Why nothing can be done with the marked products. */
export function markRefusal(products: Pick<OfferedNorm, 'checked'>[]): string | undefined {
  if (!products.length)
    return '商品不能为空，请先添加商品'
  return products.some(({ checked }) => checked) ? undefined : '选择商品不能为空，请先选择商品'
}

export function promotionBody(form: PromotionForm) {
  return { ...form, channelType: '2', url: '', productList: form.productList.map(fixedPriceToCent) }
}

/** A picked norm, before its price is set. */
export function newActivityProduct(norm: OfferedNorm): ActivityProduct {
  return {
    ...norm,
    productPic: norm.picture,
    adjustType: AdjustType.Lower,
    adjustRate: '',
    activitySalePrice: '',
    activityUnitPrice: '',
    limitAmount: USUAL_LIMIT,
  }
}

/** A norm that is picked again keeps its place and its prices, and only gains what it lacked. */
export function mergeAndDeduplicate(listed: ActivityProduct[], picked: OfferedNorm[]): ActivityProduct[] {
  const byNorm = new Map(listed.map(product => [product.normId, product]))
  for (const norm of picked)
    byNorm.set(norm.normId, { ...newActivityProduct(norm), checked: false, ...filled(byNorm.get(norm.normId) ?? {}) })
  return [...byNorm.values()]
}

export function replacing(products: ActivityProduct[], changed: ActivityProduct): ActivityProduct[] {
  return products.map(product => product.normId === changed.normId ? changed : product)
}

import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import type { OfferedNorm } from '../../goods/activity'
import type { Period } from './promotion'
import { sameCode } from '../../common/codes'
import { parseTime } from '../../common/dates'
import { priceValue, yuanText, yuanToFen } from '../../common/money'
import { ExamineState } from '../goods/product'
import { nameError, periodErrors, periodRefusal } from './promotion'

export const Enable = { On: 1, Stopped: 2 } as const
export const Relation = { AllGoods: 1, ListedGoods: 2 } as const

export const GIFT_TABS: Choice<Code>[] = [{ value: Enable.On, label: '进行中' }, { value: Enable.Stopped, label: '已结束' }]
export const ENABLE_STATES: Choice[] = [{ value: Enable.On, label: '启用', tone: 'green' }, { value: Enable.Stopped, label: '停用' }]
export const RELATIONS: Choice<Code>[] = [{ value: String(Relation.AllGoods), label: '全部商品' }, { value: String(Relation.ListedGoods), label: '自定义商品' }]

export const GIFT_AUDITS: Choice[] = [
  { value: ExamineState.Waiting, label: '待审核', tone: 'blue' },
  { value: ExamineState.Approved, label: '已通过', tone: 'green' },
  { value: ExamineState.Refused, label: '未通过', tone: 'orange' },
]

/** A gift, or a product that counts towards one. */
export interface GiftNorm extends OfferedNorm {
  productNormId: number
  productPic?: string | null
}

export interface FullGiftActivity {
  id: number
  activeName: string
  startTime: Time
  endTime: Time
  relationType: Code
  /** The order amount that earns the gifts. */
  fullPrice: Fen
  limitGiftAmount?: number | string | null
  isEnable: number
  examineState: number
  examineView?: string | null
  relationProductNormList?: GiftNorm[] | null
  fullGiftProductNormList?: GiftNorm[] | null
}

export interface GiftForm extends Period {
  activeName: string
  relationType: Code
  /** Yuan as typed. */
  fullPriceTemp: string
  limitGiftAmount: string
  relationProductNormList: GiftNorm[]
  fullGiftProductNormList: GiftNorm[]
}

export function blankGiftForm(): GiftForm {
  return {
    activeName: '',
    startTime: '',
    endTime: '',
    relationType: Relation.ListedGoods,
    fullPriceTemp: '',
    limitGiftAmount: '',
    relationProductNormList: [],
    fullGiftProductNormList: [],
  }
}

export function giftFormOf(activity: FullGiftActivity): GiftForm {
  return {
    activeName: activity.activeName,
    relationType: activity.relationType,
    startTime: parseTime(activity.startTime),
    endTime: parseTime(activity.endTime),
    fullPriceTemp: yuanText(priceValue(activity.fullPrice)).replace(/\.00$/, ''),
    limitGiftAmount: String(activity.limitGiftAmount ?? ''),
    relationProductNormList: activity.relationProductNormList ?? [],
    fullGiftProductNormList: activity.fullGiftProductNormList ?? [],
  }
}

export function listsGoods({ relationType }: Pick<GiftForm, 'relationType'>): boolean {
  return sameCode(relationType, Relation.ListedGoods)
}

export function giftErrors({ activeName, fullPriceTemp, limitGiftAmount, ...period }: GiftForm) {
  return {
    activeName: nameError(activeName),
    ...periodErrors(period),
    fullPriceTemp: fullPriceTemp ? !/^\d+(?:\.\d{2})?$/.test(fullPriceTemp) && '输入金额正数保留两位小数' : '请输入订单满赠金额',
    limitGiftAmount: limitGiftAmount ? !/^\d+$/.test(limitGiftAmount) && '输入正整数，最小值为1' : '请输入满赠限领份数',
  }
}

export function giftRefusals(form: GiftForm) {
  return [
    periodRefusal(form),
    !yuanToFen(form.fullPriceTemp) && '活动满赠金额需大于0',
    !Number(form.limitGiftAmount) && '活动满赠限制份数需大于0',
    listsGoods(form) && !form.relationProductNormList.length && '活动商品不能为空，请添加活动商品',
    !form.fullGiftProductNormList.length && '赠品商品不能为空，请添加赠品商品',
  ]
}

export function giftBody(form: GiftForm) {
  const idsOf = (norms: GiftNorm[]) => norms.map(({ productId, productNormId }) => ({ productId, productNormId }))
  return {
    ...form,
    fullPrice: yuanToFen(form.fullPriceTemp),
    relationProductNormList: listsGoods(form) ? idsOf(form.relationProductNormList) : [],
    fullGiftProductNormList: idsOf(form.fullGiftProductNormList),
  }
}

/** A norm that is picked again is brought up to date in its place. */
export function withGiftNorms(listed: GiftNorm[], picked: OfferedNorm[]): GiftNorm[] {
  const fresh = picked.map(norm => ({ ...norm, productNormId: norm.normId, productPic: norm.picture, checked: false }))
  return [...new Map([...listed, ...fresh].map(norm => [norm.productNormId, norm])).values()]
}

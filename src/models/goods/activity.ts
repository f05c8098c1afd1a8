import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import type { Product } from './product'

/** The state of an activity or of a time slot. */
export const RunState = { Upcoming: '1', Ended: '2', Running: '3' } as const
export const AuditState = { Waiting: '1', Approved: '2', Refused: '3' } as const
export const PriceMode = { Ratio: '1', Fixed: '2' } as const
export const AdjustType = { Raise: '1', Lower: '2' } as const
export const FlashSaleStatus = { Upcoming: 1, OnSale: 2, Ended: 3, SoldOut: 4 } as const
export const SECKILL = '5'

/** `ownName` is what a supplier calls an activity of its own; `platformName` and `mark` are for the platform's. */
export const ACTIVITY_TYPES = [
  { value: '1', label: '促销', ownName: '促销活动', platformName: '限时促销', mark: '促' },
  { value: '2', label: '新人', ownName: '新人活动', platformName: '新人福利', mark: '新' },
  { value: '3', label: '专享', ownName: '专享活动', platformName: '专享优惠', mark: '享' },
  { value: '4', label: '尝鲜', ownName: '尝鲜活动', platformName: '尝鲜活动', mark: '尝' },
  { value: SECKILL, label: '秒杀', platformName: '秒杀活动', mark: '秒' },
]

/** One norm of a supplier's product, at its ordinary prices. */
export interface OfferedNorm extends Pick<Product, 'proList'> {
  normId: number
  productId: number
  productName: string
  skuValue?: string | null
  picture?: string | null
  unitPrice?: Fen
  truePrice?: Fen
  /** Price units in one norm; where this is missing, `noteAmount` tells it. */
  unitCount?: number | null
  noteAmount?: number | null
  stockCount?: number | null
  examineState?: Code | null
  pkgUnitName?: string | null
  priceUnitName?: string | null
  /** The platform's fee in percent. */
  ratePer?: number | null
  todayAmount?: number | null
  checked?: boolean | null
}

/** A norm in an activity. All its prices are fen, the fixed ones too. */
export interface ActivityProduct extends OfferedNorm, Pick<Product, 'tagList' | 'isBuyed' | 'isLooked'> {
  /** Absent until the backend has stored it. */
  id?: number | null
  productPic?: string | null
  /** Absent means `PriceMode.Ratio`. */
  priceMode?: Code | null
  adjustType?: Code | null
  /** In percent. */
  adjustRate?: number | string | null
  fixedUnitPrice?: Fen
  fixedSalePrice?: Fen
  activityUnitPrice?: Fen
  activitySalePrice?: Fen
  limitAmount?: number | string | null
  /** The stock set aside for the slot. This field and those below are for seckill only. */
  activityStock?: number | string | null
  auditStatus?: Code | null
  auditDesc?: string | null
  /** 1: its supplier has confirmed the settings of a stored product again. */
  modifyFlag?: number | null
  flashSaleStatus?: Code | null
  /** "2": the activity price applies to the asking buyer. */
  activityPriceFlag?: Code | null
  firstTypeId?: number | null
}

/** A time slot of a seckill activity. A supplier gets its own products, a buyer all that are approved. */
export interface FlashSaleSlot {
  id: number
  /** Times of day; the first five characters are hours and minutes. */
  startTime: string
  endTime: string
  status?: Code | null
  countdownSeconds?: number | null
  productList?: ActivityProduct[] | null
}

/** A supplier's promotion, with `productList`, or the platform's seckill, with its slots. */
export interface SupplierActivity {
  id: number
  name: string
  type: Code
  /** Milliseconds. */
  startTime: number
  endTime: number
  /** How many times a buyer gets the activity price. */
  days?: number | string | null
  status?: Code | null
  auditStatus?: Code | null
  auditDesc?: string | null
  productList?: ActivityProduct[] | null
  productflashSaleTimeList?: FlashSaleSlot[] | null
  nextStartCountdownSeconds?: number | null
}

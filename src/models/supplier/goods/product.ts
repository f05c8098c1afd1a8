import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import type { Product, Property } from '../../goods/product'
import { sameCode } from '../../common/codes'
import { ACTIVITY_TYPES } from '../../goods/activity'

export const ExamineState = { Waiting: 1, Approved: 2, Refused: 3 } as const
export const NormState = { Listed: 1, Unlisted: 2 } as const
/** The tab of the inventory that a row belongs to. */
export const ListState = { OnSale: 1, Unlisted: 2, LowStock: 3 } as const
export const Condition = { None: 1, RelatedProducts: 2, OrderAmount: 3 } as const
export const PictureType = { Main: 1, Detail: 4 } as const
/** For `isFullGift`, `isPromotional` and `isMoreAndLess`. */
export const YesNo = { Yes: 1, No: 2 } as const

export const NORM_STATES: Choice<number>[] = [
  { value: NormState.Listed, label: '上架', tone: 'green' },
  { value: NormState.Unlisted, label: '下架' },
]

export const EXAMINE_STATES: Choice<number>[] = [
  { value: ExamineState.Waiting, label: '待审核', tone: 'blue' },
  { value: ExamineState.Approved, label: '审核通过', tone: 'green' },
  { value: ExamineState.Refused, label: '审核不通过', tone: 'orange' },
]

const LOW_STOCK = 5

export interface PictureRecord {
  thumbnailType?: number | null
  thumbnailUrl: string
}

export interface SupplierCategory {
  id: number
  typeName: string
  /** "1" when the category's products need a quality report; only on the third level. */
  qcReportNotNull?: string | null
}

export interface RelatedProduct {
  productId: number
  productName: string
}

/** What a product's norms and a template's have in common. The first norm's channel and promotion hold for all. */
export interface NormTerms {
  priceUnit: number
  priceUnitName: string
  unitPrice: Fen
  truePrice: Fen
  /** The platform's fee in percent. */
  ratePer?: number | null
  /** The price for new users. */
  promotePrice?: Fen
  /** In kilograms. */
  weight?: number | string | null
  /** In cubic metres. */
  volume?: number | string | null
  roleCode?: Code | null
  /** How many are sold at once. */
  amount?: number | null
  isPromotional?: number | null
  restrictedQuantity?: number | null
  promotionalCondition?: Code | null
  fullPrice?: number | null
  promRelationList?: RelatedProduct[] | null
}

export interface SupplierNorm extends NormTerms {
  normId: number
  productId: number
  skuValue: string
  /** Price units in one package. */
  unitCount?: number | null
  notePackageUnit: number
  notePackageUnitName: string
  stockCount?: number | null
  normState: number
  /** Sold today. */
  todayAmount1?: number | null
}

/** A product as its supplier sees it. */
export interface SupplierProduct {
  productId: number
  /** On the low-stock tab, the norm that the row stands for. */
  normId?: number | null
  productName: string
  productCode?: string | null
  barCode?: string | null
  productDes?: string | null
  typeId: number
  /** Ids of the categories above `typeId`, with commas between them. */
  parentIds?: string | null
  isScattered?: number | null
  isFullGift?: number | null
  picture?: string[] | null
  detailPicture?: string[] | null
  qcReport?: string | null
  proList?: Property[] | null
  tagList?: Product['tagList']
  norms?: SupplierNorm[] | null
  state: number
  examineState: number
  refuseReason?: string | null
  /** 1: the platform keeps the stock. */
  isDeposit?: number | null
  /** `skuValue`, `priceUnit`, `produceTime` and `warrantyNum` are for the delivery note of goods on deposit. */
  skuValue?: string | null
  priceUnit?: number | null
  produceTime?: string | null
  warrantyNum?: number | null
  isMoreAndLess?: number | null
  isShowMoreAndLess?: boolean | null
  productActivityTypeList?: number[] | null
  todayAmount?: number | null
  stockCount?: number | null
  /** 1: it has the warehouse's figures `stockNum` and `estimateStockNum`. */
  isSelfAndDeposit?: number | null
  stockNum?: number | null
  estimateStockNum?: number | null
  /** 1: taken off sale for too many complaints. */
  isAfterSaleDown?: number | null
  afterSaleDownReason?: string | null
  afterSaleDownCount?: number | null
}

export interface StateCounts {
  statedProductCount?: number | null
  noStateProductCount?: number | null
  lessCount?: number | null
}

/** A complaint for which a product was taken off sale. */
export interface ComplaintRecord {
  afterTypeNames: string
  bookCode: string
  cusTime: number
  smallCategory?: string | null
  descriptionPic?: string | null
  afterSaleDownTime: number
  afterSaleDownReason?: string | null
}

export function isUnlisted({ state }: SupplierProduct): boolean {
  return sameCode(state, ListState.Unlisted)
}

export function isRunningOut({ stockCount }: { stockCount?: number | null }): boolean {
  return (stockCount ?? 0) <= LOW_STOCK
}

export function activityNames({ productActivityTypeList }: SupplierProduct): string[] {
  return ACTIVITY_TYPES.filter(({ value }) => productActivityTypeList?.some(type => sameCode(type, value))).map(({ label }) => label)
}

/** What one package holds, such as "10斤/袋". */
export function packageText(count: unknown, priceUnitName: string, packageUnitName: string, per = '/'): string {
  const content = `${count ?? ''}${priceUnitName}`
  return priceUnitName === packageUnitName ? content : content + per + packageUnitName
}

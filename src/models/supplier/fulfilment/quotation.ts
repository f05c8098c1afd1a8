import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import type { StockedNorm, StockedProduct } from '../goods/quantity'
import { isSet, sameCode } from '../../common/codes'
import { price } from '../../common/money'
import { pricingUnit } from '../goods/prices'

export enum BiddingState {
  Open = 1,
  Quoted = 2,
  Ended = 3,
}

export enum ConfirmState {
  Waiting = 1,
  Chosen = 2,
}

/** The state of a chosen supplier's application to stop supplying. */
export enum TerminateState {
  Waiting = 1,
  Refused = 3,
}

/** The `type` of `supplierRevokeOrApplyTerminate`. */
export enum Retreat {
  Withdraw = 1,
  StopSupplying = 2,
}

export interface BiddingNorm extends Omit<StockedNorm, 'normId'> {
  id: number
  productNormId: number
  /** The present selling price. */
  unitPrice: Fen
  truePrice: Fen
  /** The price that the supplier has quoted. */
  biddingUnitPrice?: Fen
  biddingTruePrice?: Fen
  packgeUnit?: Code | null
  packgeUnitName: string
  priceUnit?: Code | null
  priceUnitName: string
  /** Pricing units in one package. */
  noteAmount?: number | null
}

/** Goods that the platform sells itself, and for which it asks suppliers' prices. */
export interface Quotation extends Omit<StockedProduct, 'norms'> {
  picUrl?: string | null
  productGrade?: string | null
  isMoreAndLess?: Code | null
  biddingEndTime?: Time
  biddingUserName?: string | null
  biddingTime?: Time
  confirmState?: Code | null
  applyTerminateState?: Code | null
  applyReason?: string | null
  refuseReason?: string | null
  stockCount?: number | null
  normBiddingList?: BiddingNorm[] | null
}

export interface QuoteLine {
  norm: BiddingNorm
  /** Yuan, as typed. */
  lastUnitPrice: string
}

export const biddingTabs: Choice<BiddingState>[] = [
  { value: BiddingState.Open, label: '待报价' },
  { value: BiddingState.Quoted, label: '已报价' },
  { value: BiddingState.Ended, label: '已结束' },
]

export const confirmStates: Choice[] = [
  { value: ConfirmState.Waiting, label: '待确认', tone: 'orange' },
  { value: ConfirmState.Chosen, label: '已选中', tone: 'green' },
]

export const terminateStates: Choice[] = [
  { value: TerminateState.Waiting, label: '待审核', tone: 'orange' },
  { value: TerminateState.Refused, label: '已拒绝' },
]

export function isChosen({ confirmState }: Quotation): boolean {
  return sameCode(confirmState, ConfirmState.Chosen)
}

export function canWithdraw({ confirmState }: Quotation): boolean {
  return sameCode(confirmState, ConfirmState.Waiting)
}

export function canApplyToStop(quotation: Quotation): boolean {
  return isChosen(quotation) && !sameCode(quotation.applyTerminateState, TerminateState.Waiting)
}

export function wasRefusedToStop(quotation: Quotation): boolean {
  return isChosen(quotation) && sameCode(quotation.applyTerminateState, TerminateState.Refused)
}

export function stockOf(quotation: Quotation): StockedProduct {
  return { ...quotation, norms: quotation.normBiddingList?.map(norm => ({ ...norm, normId: norm.productNormId })) }
}

/** "10斤/袋(2.50元/斤)"; the norm alone until it has a quoted price. */
export function quotedNormText({ skuValue, biddingUnitPrice, biddingTruePrice, priceUnitName, packgeUnitName }: BiddingNorm): string {
  const unit = pricingUnit({ unitPrice: biddingUnitPrice, truePrice: biddingTruePrice, priceUnitName }, packgeUnitName)
  return isSet(biddingUnitPrice) ? `${skuValue}(${price(biddingUnitPrice)}元/${unit})` : skuValue
}

/** The unit in which a new price is quoted. */
export function quoteUnit(norm: BiddingNorm): string {
  return pricingUnit(norm, norm.packgeUnitName)
}

/** The quoted prices in fen; 0 while a number is missing. */
export function quotedPrices({ norm, lastUnitPrice }: QuoteLine): { unit: number, pack: number } {
  const byPackage = quoteUnit(norm) === norm.packgeUnitName && !sameCode(norm.packgeUnit, norm.priceUnit)
  const yuan = Math.max(Number(lastUnitPrice) || 0, 0)
  return { unit: Math.round(yuan * 100), pack: Math.round(yuan * (byPackage ? 1 : norm.noteAmount ?? 0) * 100) }
}

export function wrongQuote(lines: QuoteLine[]): string | undefined {
  if (lines.some(line => !quotedPrices(line).unit))
    return '结算单价必须大于0'
  const unpriced = lines.find(line => quotedPrices(line).pack <= 0)
  return unpriced && `规格(${unpriced.norm.skuValue})无法计算总价，请联系管理员`
}

export function quoteRequest(lines: QuoteLine[]) {
  const normList = lines.map((line) => {
    const { unit, pack } = quotedPrices(line)
    return { id: line.norm.id, biddingTruePrice: String(pack), biddingUnitPrice: String(unit) }
  })
  return { normList }
}

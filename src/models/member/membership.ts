import type { Code } from '../common/codes'
import type { Product } from '../goods/product'
import { sameCode } from '../common/codes'

export const EquityType = { FreeDish: 1, MemberPrice: 2, FreeDelivery: 3, Hotline: 4 } as const

/** One benefit of the paid membership. */
export interface MemberEquity {
  id: number
  equityType: Code
  title?: string | null
  equityName?: string | null
  label?: string | null
  /** Free deliveries a month. */
  avoidCount?: number | null
  exclusiveHotline?: string | null
}

/** Only members have a record. Saving the birthday sends the whole record back. */
export interface MemberRecord {
  id: number
  /** "yyyy-mm-dd"; it is set once. */
  birthDay?: string | null
}

export const NO_MEMBER = '您还不是会员！'

/** Only the first benefit of each type counts. */
export function benefitsOf(equities: MemberEquity[]) {
  const first = (type: number) => equities.find(({ equityType }) => sameCode(equityType, type))
  return {
    freeFoodTypeId: first(EquityType.FreeDish)?.id,
    disFoodTypeId: first(EquityType.MemberPrice)?.id,
    curFreeDeliverCount: first(EquityType.FreeDelivery)?.avoidCount ?? 0,
    serviceTel: first(EquityType.Hotline)?.exclusiveHotline,
  }
}

export function memberPrices({ normWeChartVo }: Pick<Product, 'normWeChartVo'>) {
  const norm = normWeChartVo?.[0]
  return { price: norm?.showPrice || norm?.memberPrice || norm?.truePrice, former: norm?.truePrice, unit: norm?.showUnit || norm?.packgeUnitName || '' }
}

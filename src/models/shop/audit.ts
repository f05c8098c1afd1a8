import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'

export const ApplyStatus = { Waiting: 1, Approved: 2, Refused: 3 } as const
export const AuditState = { Waiting: 1, Approved: 8, Failed: 9 } as const
export const ShopLevel = { Main: 1, Sub: 2 } as const

/** The business that shops belong to. */
export interface MerchantRecord {
  businessCode: string
  businessName?: string | null
  /** The contact person. */
  releaseName?: string | null
  phone?: string | null
  settlementMode?: Code | null
  applyStatus?: Code | null
  failReason?: string | null
}

export interface ShopPhoto {
  id: number
  thumbnailUrl: string
}

/** Lists have the picture and the manager; the fields after `failReason` come only with a single shop. */
export interface ShopAuditRecord {
  restaurantCode: string
  restaurantName: string
  restaurantImage?: string | null
  ownerName?: string | null
  ownerTel?: string | null
  restaurantAddress?: string | null
  auditState?: Code | null
  failReason?: string | null
  phone?: string | null
  restaurantLevel?: Code | null
  typeName?: string | null
  businessCode?: string | null
  /** Photos of the door. */
  thumbnailList?: ShopPhoto[] | null
  /** Photos of the surroundings. */
  thumbnailInfoOutVoList?: ShopPhoto[] | null
}

function applyStates(refused: string): Choice[] {
  return [
    { value: ApplyStatus.Waiting, label: '待审核', tone: 'blue' },
    { value: ApplyStatus.Approved, label: '已通过', tone: 'green' },
    { value: ApplyStatus.Refused, label: refused, tone: 'orange' },
  ]
}

export const MERCHANT_ROW_STATES = applyStates('已拒绝')
export const MERCHANT_STATES = applyStates('已失败')

export const SHOP_STATES: Choice[] = [
  { value: AuditState.Waiting, label: '待审核', tone: 'blue' },
  { value: AuditState.Approved, label: '已通过', tone: 'green' },
  { value: AuditState.Failed, label: '已失败', tone: 'orange' },
]

export const SETTLEMENT_MODES: Choice[] = [
  { value: 1, label: '实时结算', tone: 'green' },
  { value: 2, label: '账期结算', tone: 'blue' },
]

export const SHOP_LEVELS: Choice[] = [
  { value: ShopLevel.Main, label: '主店铺', tone: 'green' },
  { value: ShopLevel.Sub, label: '子店铺', tone: 'blue' },
]

export function managerText({ ownerName, ownerTel }: ShopAuditRecord): string {
  return ownerTel ? `${ownerName || ownerTel}(${ownerTel})` : ownerName ?? ''
}

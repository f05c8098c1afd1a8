import type { ChosenRole } from '../account/role'
import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import { sameCode } from '../common/codes'

export const AssistanceType = { Anybody: 1, NewUsers: 2 } as const
export const CampaignState = { Running: 0, Succeeded: 1 } as const

export interface PrizeGoods {
  thumbnailUrl?: string | null
  productName: string
  truePrice?: Fen
  /** Who may help. */
  assistanceType: Code
}

export interface HelpSharePrize extends PrizeGoods {
  id: number
  /** Supporters needed. */
  turnout: number
}

export interface HelpShareCampaign extends PrizeGoods {
  id: number
  state: Code
  /** In milliseconds. */
  endTime: number
  needNum: number
  currentNum: number
  /** The id of the prize's product. */
  correlationCode: Code
  normId: number
  deliveryType?: Code | null
}

export interface HelpShareSupport {
  tagUserHead?: string | null
  tagUserName?: string | null
}

export interface CampaignDetail {
  details?: HelpShareCampaign | null
  history?: HelpShareSupport[] | null
}

export const isRunning = ({ state }: HelpShareCampaign) => sameCode(state, CampaignState.Running)
export const hasSucceeded = ({ state }: HelpShareCampaign) => sameCode(state, CampaignState.Succeeded)

export function neededText(prize: HelpSharePrize): string {
  return `需要${prize.turnout}${supporters(prize)}`
}

export function missingText(campaign: HelpShareCampaign): string {
  return `还需要${campaign.needNum - campaign.currentNum}${supporters(campaign)}`
}

function supporters({ assistanceType }: PrizeGoods) {
  return sameCode(assistanceType, AssistanceType.NewUsers) ? '位新人助力' : '位用户助力'
}

export function prizeCartRecord({ correlationCode, normId, productName, thumbnailUrl, deliveryType }: HelpShareCampaign, role?: ChosenRole) {
  return {
    relationCode: role?.id,
    roleCode: role?.code,
    productId: correlationCode,
    productNormId: normId,
    productName,
    productPic: thumbnailUrl,
    deliveryType,
    amount: 1,
  }
}

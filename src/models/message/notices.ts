import type { Time } from '../common/dates'

export interface PushMessageType {
  msgTypeId: number
  typeName: string
  logoPic?: string | null
  /** Some of its notices are unread. */
  hasMsg?: boolean | null
}

/** A notice that the back office has published. */
export interface PushMessage {
  id: number
  title: string
  msgAbstract?: string | null
  createTime?: Time
  picUrl?: string | null
  readFlag?: boolean | null
  linkUrl?: string | null
  /** Markup; only in the detail. */
  msgContent?: string | null
}

/** What the message centre opens first. */
export const OFFERS: PushMessageType = { msgTypeId: 8, typeName: '优惠活动' }

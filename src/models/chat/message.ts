import type { Json } from '../common/json'
import type { Question } from './question'
import { listOf, recordOf, textOf } from '../common/json'

/** The `type` of the assistant's own bubbles. */
export const ASSISTANT = 'vivezidu_dozovov'

export type ComponentType
  = | 'product_list' | 'product_more_list' | 'recommend_list' | 'order_list' | 'cart_list' | 'cart_result'
    | 'after_sale' | 'after_sale_list' | 'orderDetail' | 'payOrder' | 'contactService' | 'openPage'

export interface TextBlock {
  type: 'text'
  /** Markdown. */
  content: string
}

export interface ComponentBlock {
  type: 'component'
  componentType: ComponentType
  /** The agent's records, as they came. */
  data: unknown
  rawType: string
  /** The search word behind a product list. */
  keyword: string
}

export type DisplayBlock = TextBlock | ComponentBlock

/** An order or product that the service desk shows. */
export interface DeskCard {
  src: string
  guide: string
  header: string
  name: string
  desc: string
  pic: string
  url: string
  isAfterSale: number
  orderId: string
  productId: string
  productNormId: string
  customField: { name: string, value: string, customValue?: string | number | null }[]
}

export interface RatingOption {
  id: string | number
  content: string
}

export interface RatingCard {
  head: string
  tail: string
  /** One entry for each star. */
  menu: RatingOption[]
  sessionId: string
  /** Empty until the user has rated. */
  selectedId: RatingOption['id']
}

interface Base {
  /** The message's id in the history, where it is known. */
  id?: string
  content: string
}

/** What the user or the assistant said. */
export interface Bubble extends Base {
  type: 'user' | typeof ASSISTANT
  contentType?: string
  /** The whole answer, while `content` is being typed out. */
  fullContent?: string
  /** More of the answer is to come. */
  growing?: boolean
  reasoning?: string
  /** Shown in place of `content`. */
  blocks?: DisplayBlock[]
  imageUrl?: string
  imageUrlList?: string[]
  voiceUrl?: string
  voiceText?: string
  /** Whole seconds. */
  voiceDuration?: number
  fileUrl?: string
  fileName?: string
  /** All that the user sent at one time, to be sent again. */
  question?: Question
}

/** A card that reads its data from the answer's whole text. */
export interface MarkupCard extends Base {
  type: 'payOrder' | 'orderDetail' | 'contactService'
  /** The card arrived while the screen was shown, and may start a payment or a call by itself. */
  isNew?: boolean
}

export type ChatMessage
  = | Bubble
    | MarkupCard
    | Base & { type: 'system' | 'welcome' | 'afterSale' }
    | Base & { type: 'order_card', cardData: DeskCard }
    | Base & { type: 'rating', cardData: RatingCard }
    | Base & { type: 'openPage', path: string, name: string }

/** A row of the conversation; its key stays when the message is replaced by a newer version. */
export interface ChatRow {
  key: number
  message: ChatMessage
}

export function isBubble(message: ChatMessage): message is Bubble {
  return message.type === 'user' || message.type === ASSISTANT
}

export function isGrowing(message: ChatMessage): boolean {
  return isBubble(message) && message.growing === true
}

export function hasMessageContent({ content, blocks }: Bubble): boolean {
  return Boolean(content || blocks?.length)
}

export function pictureBubble(type: Bubble['type'], urls: string[], content = ''): Bubble {
  return { type, content, contentType: 'image', imageUrl: urls[0], imageUrlList: urls }
}

export function voiceBubble(type: Bubble['type'], voiceUrl: string, seconds: unknown, voiceText = ''): Bubble {
  return { type, content: '', contentType: 'audio', voiceUrl, voiceText, voiceDuration: wholeSeconds(seconds) }
}

export function wholeSeconds(seconds: unknown): number {
  return Math.max(1, Math.floor(Number(seconds)) || 1)
}

export function deskCard(card: Json): DeskCard {
  return {
    src: textOf(card.src),
    guide: textOf(card.guide),
    header: textOf(card.header, card.guide),
    name: textOf(card.name),
    desc: textOf(card.desc),
    pic: textOf(card.pic),
    url: textOf(card.url),
    isAfterSale: Number(card.isAfterSale) || 0,
    orderId: textOf(card.orderId),
    productId: textOf(card.productId),
    productNormId: textOf(card.productNormId),
    customField: listOf(card.customField) as DeskCard['customField'],
  }
}

export function deskCardMessage(card: Json): ChatMessage {
  return { type: 'order_card', content: '', cardData: deskCard(card) }
}

export function ratingMessage({ head, tail, menu, sessionId, menuSelected }: Json): ChatMessage {
  const selectedId = (recordOf(menuSelected).id ?? '') as RatingOption['id']
  const cardData = { head: textOf(head), tail: textOf(tail), menu: listOf(menu) as RatingOption[], sessionId: textOf(sessionId), selectedId }
  return { type: 'rating', content: cardData.head, cardData }
}

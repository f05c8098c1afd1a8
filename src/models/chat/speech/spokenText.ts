import type { ChatMessage, ComponentBlock, ComponentType } from '../message'
import { isRecord, listOf, recordOf, textOf } from '../../common/json'
import { parseJson } from '../../common/texts'
import { isBubble } from '../message'
import { filterMarkdown } from '../reply/plainText'
import { orderAnswerWords } from './copyText'
import { afterSaleWords, cartWords, foundProductWords, numbered, orderDetailWords, orderWords, productWords, SPOKEN_ENTRIES } from './spokenRecords'

const CARD_WORDS: Partial<Record<ComponentType, (data: unknown) => string>> = {
  product_list: data => numbered(data, foundProductWords),
  product_more_list: data => numbered(data, productWords),
  recommend_list: data => numbered(data, productWords),
  order_list: data => numbered(data, orderWords),
  cart_list: cartWords,
  after_sale: afterSaleWords,
  orderDetail: orderDetailWords,
}

const TEXT_FIELDS = ['message', 'content', 'text', 'answer', 'reply', 'response', 'result', 'description', 'summary', 'title', 'name', 'msg', 'data', 'list', 'items']

const SHOWN = new Map<unknown, string>([
  ['product_list', '已为您查询到商品列表'],
  ['order_list', '已为您查询到订单列表'],
  ['recommend_list', '已为您推荐相关商品'],
  ['cart_list', '已为您查询到购物车'],
  ['after_sale', '售后服务信息已展示'],
])

/** A record as it is read aloud. */
export function getSpeakText(message: ChatMessage): string {
  if (message.type === 'orderDetail')
    return orderAnswerWords(message.content) ?? speakableText(message.content)
  if (message.content || !isBubble(message))
    return speakableText(message.content)
  return (message.blocks ?? []).map(block => block.type === 'text' ? speakableText(block.content) : cardWords(block)).filter(Boolean).join('；')
}

/** Only a card that shows a list is read. */
function cardWords({ componentType, data }: ComponentBlock): string {
  return listOf(data).length ? CARD_WORDS[componentType]?.(data) ?? '' : ''
}

/** Markdown without its marks, JSON as sentences. */
function speakableText(markdown: string): string {
  const text = filterMarkdown(markdown)
  const value = /^[{[]/.test(text) ? parseJson(text) : undefined
  return value === undefined ? text : jsonWords(value)
}

function jsonWords(value: unknown): string {
  const fields = recordOf(value)
  const items = Array.isArray(value) ? value : listOf(fields.productList || fields.data || fields.list || fields.items)
  if (items.some(item => recordOf(item).productName))
    return numbered(items, productWords)
  const words = [
    ...TEXT_FIELDS.map(name => fields[name]).map(text => typeof text === 'string' ? text.trim() : ''),
    ...listOf(value).slice(0, SPOKEN_ENTRIES).map(entryWords),
    Array.isArray(fields.data) ? jsonWords(fields.data) : '',
  ].filter(Boolean)
  if (words.length)
    return words.join('，').slice(0, 500)
  return fields.type ? SHOWN.get(fields.type) ?? '数据已为您展示' : '信息已为您展示'
}

function entryWords(entry: unknown): string {
  if (isRecord(entry))
    return textOf(entry.name, entry.title, entry.productName, entry.text)
  return typeof entry === 'string' ? entry : ''
}

import type { Json } from '../../common/json'
import type { ComponentBlock, ComponentType, DisplayBlock } from '../message'
import type { CardElement } from './cardMarkup'
import { isPresent, isRecord, recordOf, textOf } from '../../common/json'
import { parseJson } from '../../common/texts'
import { cardsIn } from './cardMarkup'

/** Either blocks, or a text to show as markdown. */
export interface ParsedReply {
  blocks: DisplayBlock[]
  content: string
}

const cardTypeMap = new Map<unknown, ComponentType>([
  ['product', 'product_list'],
  ['productList', 'product_list'],
  ['orderList', 'order_list'],
  ['bookAfterSaleList', 'after_sale_list'],
  ['cartList', 'cart_list'],
  ['recommend', 'recommend_list'],
  ['afterSaleGuide', 'after_sale'],
  ['productMoreList', 'product_more_list'],
  ['payOrder', 'payOrder'],
  ['orderDetail', 'orderDetail'],
  ['cart', 'cart_result'],
  ['contactService', 'contactService'],
  ['openPage', 'openPage'],
])

/** Reads an answer: markdown with cards in it, an envelope, or plain markdown. */
export function getJsonData(text: string): ParsedReply {
  const cards = cardsIn(text)
  const blocks = cards.length ? cardBlocks(text, cards) : envelopeBlocks(text.trim())
  return { blocks, content: blocks.length ? '' : text }
}

function cardBlocks(text: string, cards: CardElement[]): DisplayBlock[] {
  const blocks: DisplayBlock[] = []
  let end = 0
  for (const { body, markup, index } of cards) {
    const card = parseJson(body)
    blocks.push(...textBlock(text.slice(end, index)), ...isPresent(card) ? [componentOf(card)] : textBlock(markup))
    end = index + markup.length
  }
  return blocks.some(({ type }) => type === 'component') ? [...blocks, ...textBlock(text.slice(end))] : []
}

function envelopeBlocks(text: string): DisplayBlock[] {
  const whole = parseRepaired(text)
  if (whole !== undefined)
    return blocksOf(whole)
  const { object = '', rest = '' } = splitFirstJsonObject(text) ?? {}
  const blocks = blocksOf(parseRepaired(object))
  return blocks.length ? [...blocks, ...textBlock(rest)] : []
}

function blocksOf(envelope: unknown): DisplayBlock[] {
  if (!isRecord(envelope) || !envelope.type)
    return []
  const { connect, desc, msg, message, content, text } = envelope
  const blocks = [...envelopeCard(envelope), ...textBlock(firstWords(connect, desc, msg))]
  if (blocks.length)
    return blocks
  const anyText = [desc, connect, msg, message, content, text].map(value => value && typeof value === 'object' ? JSON.stringify(value) : value)
  return textBlock(firstWords(...anyText) || '抱歉，这条消息内容暂时无法展示')
}

function envelopeCard(envelope: Json): ComponentBlock[] {
  const [data, impliedType] = unwrapCardData(envelope)
  const hasData = Array.isArray(data) ? data.length > 0 : Boolean(data)
  if (!hasData || !(impliedType || cardTypeMap.has(envelope.type)))
    return []
  const block = componentOf(envelope)
  return [block.componentType === 'orderDetail' && Array.isArray(data) ? { ...block, data: data[0] } : block]
}

function componentOf(card: unknown): ComponentBlock {
  const [data, impliedType] = unwrapCardData(card)
  const { type, keyword, keyWord, KeyWord, KEYWORD } = recordOf(card)
  const componentType = impliedType ?? cardTypeMap.get(type) ?? 'product_list'
  return { type: 'component', componentType, data, rawType: textOf(type), keyword: textOf(keyword, keyWord, KeyWord, KEYWORD) }
}

function textBlock(content: string): DisplayBlock[] {
  return content.trim() ? [{ type: 'text', content }] : []
}

function firstWords(...values: unknown[]): string {
  return textOf(...values.map(value => typeof value === 'string' && value.trim()))
}

/** The data of a card or an envelope, and the type of card where the data's field name tells it. */
export function unwrapCardData(card: unknown): [data: unknown, type?: ComponentType] {
  if (Array.isArray(card))
    return [card]
  const fields = recordOf(card)
  if (isPresent(fields.data))
    return [isRecord(fields.data) && Array.isArray(fields.data.records) ? fields.data.records : fields.data]
  const listName = ['productList', 'orderList', 'cartList'].find(name => Array.isArray(fields[name]))
  return listName ? [fields[listName], cardTypeMap.get(listName)] : [[card]]
}

/** The agent sometimes writes backslashes that begin no JSON escape. */
export function parseRepaired(text: string): unknown {
  const parsed = parseJson(text)
  return parsed === undefined ? parseJson(text.replace(/(\\["\\/bfnrtu])|\\/g, '$1')) : parsed
}

function splitFirstJsonObject(text: string): { object: string, rest: string } | undefined {
  const start = text.indexOf('{')
  if (start < 0)
    return undefined
  let depth = 0
  let inString = false
  for (let at = start; at < text.length; at++) {
    const char = text[at]
    if (char === '\\')
      at++
    else if (char === '"')
      inString = !inString
    else if (!inString && char === '{')
      depth++
    else if (!inString && char === '}' && !--depth)
      return { object: text.slice(start, at + 1), rest: [text.slice(0, start).trim(), text.slice(at + 1).trim()].filter(Boolean).join('\n\n') }
  }
}

export function sniffKeyword(text: string): string {
  return /keyword["']?\s*:\s*["']([^"']*)["']/i.exec(text)?.[1] ?? ''
}

/** An answer that is itself a whole event stream becomes the text that its events carry. */
export function unpackSSEFormat(text: string): string | undefined {
  if (!/^\s*(?:event|data):/.test(text))
    return undefined
  const contents = [...text.matchAll(/data:\s*(\{(?:[^{}]|\{[^{}]*\})*\})/g)].map(([, data]) => recordOf(data).content).filter(isPresent)
  return contents.length ? contents.join('') : undefined
}

/** Addresses as a list, as the JSON text of one, or with commas between them. */
export function toUrlList(value: unknown): string[] {
  const parsed = typeof value === 'string' && value.trim().startsWith('[') ? parseJson(value) : value
  const urls: unknown[] = Array.isArray(parsed) ? parsed : typeof value === 'string' ? value.split(',') : []
  return urls.map(url => textOf(url).replace(/`/g, '').trim()).filter(Boolean)
}

/** Whether the block has the list or the record that its card shows. */
export function hasCardData({ componentType, data }: ComponentBlock): boolean {
  if (componentType === 'cart_result' || componentType === 'orderDetail')
    return isRecord(data)
  if (componentType === 'after_sale')
    return Object.keys(data ?? {}).length > 0
  return Array.isArray(data) && data.length > 0
}

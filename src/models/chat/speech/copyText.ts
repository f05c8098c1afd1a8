import type { Json } from '../../common/json'
import type { ChatMessage, ComponentBlock, ComponentType } from '../message'
import { listOf, recordOf, textOf } from '../../common/json'
import { parseJson } from '../../common/texts'
import { isBubble } from '../message'
import { getJsonData } from '../reply/envelope'
import { orderDetailWords, spokenPrice } from './spokenRecords'

const nameOf = (item: Json) => textOf(item.productName, item.name)
const priced = (price: unknown) => price ? ` ¥${price}` : ''
/** A found product has its price in its cheapest norm. */
const priceOf = (item: Json) => item.price || item.salePrice || spokenPrice(item.truePrice ?? recordOf(item.minNormVo).truePrice)
const productLine = (item: Json) => nameOf(item) + priced(priceOf(item))

const LINES: Partial<Record<ComponentType, (item: Json) => string>> = {
  product_list: productLine,
  product_more_list: productLine,
  recommend_list: productLine,
  order_list: ({ bookCode, areaName, bookPrice }) => `订单${[bookCode, areaName].filter(Boolean).join(' ')}${priced(spokenPrice(bookPrice))}`,
  cart_list: item => `${nameOf(item)} x${item.amount || item.quantity || item.num || 1}${priced(priceOf(item))}`,
}

/** A record as it is copied or shared; markdown marks are still in it. */
export function getMessageText(message: ChatMessage): string {
  if (message.type === 'orderDetail')
    return orderAnswerWords(message.content) ?? message.content
  if (message.content || !isBubble(message))
    return message.content
  return (message.blocks ?? []).map(block => block.type === 'text' ? block.content : getComponentText(block)).filter(Boolean).join('\n')
}

/** Only a card that shows a list has a text. */
export function getComponentText({ componentType, data }: ComponentBlock): string {
  const items = listOf(data).map(recordOf)
  const line = LINES[componentType]
  if (componentType === 'after_sale' && items.length)
    return '售后服务'
  return line ? items.map((item, n) => `${n + 1}. ${line(item)}`).join('\n') : ''
}

/** Undefined for an answer that holds no order's data. */
export function orderAnswerWords(content: string): string | undefined {
  const card = getJsonData(content).blocks.find((block): block is ComponentBlock => block.type === 'component' && block.componentType === 'orderDetail' && Boolean(block.data))
  const order = card ? card.data : parseJson(content)
  return order === undefined ? undefined : orderDetailWords(order)
}

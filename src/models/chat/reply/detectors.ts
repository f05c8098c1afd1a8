import type { Bubble, ChatMessage, DisplayBlock } from '../message'
import { recordOf, textOf } from '../../common/json'
import { orderInAnswer } from '../cards/order'
import { ASSISTANT, pictureBubble } from '../message'
import { getJsonData, parseRepaired, sniffKeyword, toUrlList, unpackSSEFormat } from './envelope'

/** The record of an answer that has just ended. */
export function liveAnswer(raw: string, isNew: boolean): ChatMessage {
  const text = unpackSSEFormat(raw) ?? raw
  const special = isImageMessage(text, ASSISTANT) ?? isPayItem(text, isNew) ?? isOpenPage(text) ?? isContactService(text, isNew)
  if (special)
    return special
  const { blocks, content } = getJsonData(text)
  const sniffed = sniffKeyword(text)
  return { type: ASSISTANT, content, blocks: withKeyword(blocks, own => own || sniffed) }
}

export function withKeyword(blocks: DisplayBlock[], choose: (own: string) => string): DisplayBlock[] {
  return blocks.map(block => block.type === 'component' ? { ...block, keyword: choose(block.keyword) } : block)
}

export function isImageMessage(text: string, author: Bubble['type']): ChatMessage | undefined {
  if (!text.includes('imageUrl'))
    return undefined
  const { imageUrls, imageUrl, userInput, content } = recordOf(parseRepaired(text))
  const urls = toUrlList(imageUrls || imageUrl)
  return urls.length ? pictureBubble(author, urls, author === 'user' ? textOf(userInput, content, '[图片消息]') : '') : undefined
}

export function isPayItem(content: string, isNew = false): ChatMessage | undefined {
  // The agent only talks about the cards' format here.
  if (content.includes('明白了') || hasBoth(content, '接口', '格式'))
    return undefined
  return content.includes('openPay') ? { type: 'payOrder', content, isNew } : isOrderDetail(content)
}

export function isOrderDetail(content: string): ChatMessage | undefined {
  // A text that names no order only says where such things stand.
  const isAboutOrder = hasBoth(content, '订单详情', '下单时间') && orderInAnswer(content).bookCode
  return hasBoth(content, 'card', 'orderDetail') || isAboutOrder ? { type: 'orderDetail', content } : undefined
}

export function isContactService(content: string, isNew = false): ChatMessage | undefined {
  return content.includes('callService') ? { type: 'contactService', content, isNew } : undefined
}

export function isOpenPage(text: string): ChatMessage | undefined {
  if (!text.includes('openpage'))
    return undefined
  const { path, name } = recordOf(recordOf(/```json([\s\S]*?)```/.exec(text)?.[1] ?? text).openpage)
  return path ? { type: 'openPage', content: '', path: textOf(path), name: textOf(name) } : undefined
}

function hasBoth(text: string, first: string, second: string): boolean {
  return text.includes(first) && text.includes(second)
}

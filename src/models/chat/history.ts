import type { Json } from '../common/json'
import type { Bubble, ChatMessage } from './message'
import type { Question } from './question'
import type { RequestParams } from './wire/contract'
import type { ImMessage } from './wire/imMessage'
import { recordOf, textOf } from '../common/json'
import { last } from '../common/lists'
import { parseJson } from '../common/texts'
import { ASSISTANT, deskCardMessage, pictureBubble, ratingMessage, voiceBubble } from './message'
import { questionBubbles } from './question'
import { isContactService, isImageMessage, isOpenPage, isPayItem, withKeyword } from './reply/detectors'
import { getJsonData, sniffKeyword, toUrlList } from './reply/envelope'
import { conversationOf, decodeMessage, ImType, isEnvelope, pictureOf } from './wire/imMessage'
import { growingOf } from './wire/imPush'

/** A message as the agent service keeps it. */
export interface HistoryRow {
  id: number | string
  /** "USER" for a message from the user. */
  type?: string | null
  content?: string | null
  /** The answer's envelope, as JSON text. */
  data?: string | null
  imageUrl?: string | string[] | null
  imageUrls?: string | string[] | null
  attachmentUrl?: string | string[] | null
}

export function rowMessage({ id, type, content, data, imageUrl, imageUrls, attachmentUrl }: HistoryRow): ChatMessage {
  const text = content ?? ''
  const message = type === 'USER' ? storedQuestion(text, toUrlList(imageUrl || imageUrls || attachmentUrl)) : storedAnswer(text, data ?? '')
  return { ...message, id: String(id) }
}

/** Each picture and a recording are messages of their own. */
const partsOf = ({ pictures, audio }: Question) => pictures.length + Number(Boolean(audio)) || 1

/** One conversation's records out of a page of IM's history, newest first. */
export function imMessages(page: ImMessage[], chatId: string): ChatMessage[] {
  /** The ids of streamed answers by their text. The service repeats each as one message, which gets the stream's id here too. */
  const streamIds = new Map<string, string>()
  const own = page.filter(each => conversationOf(each) === chatId)
  const sent = own.filter(({ flow }) => flow === 'out')
  /** The next newer page may begin with further parts of the last question. */
  const mayGoOn = last(sent) === last(page)
  return own.flatMap((each) => {
    const event = decodeMessage(each)
    const growing = event && growingOf(event)
    if (growing?.text)
      streamIds.set(growing.text, growing.id)
    const message = imMessage(each)
    const question = sentQuestion(each)
    const parts = question ? partsOf(question) : Infinity
    const n = sent.indexOf(each)
    /** The message's place among the parts of its question. */
    const place = alikeAfter(sent.slice(0, n + 1).reverse()) % parts
    const following = alikeAfter(sent.slice(n))
    // Documents go with the other parts or by themselves; the last part shows them. A page may begin after the first part, so what follows tells.
    const isLastPart = mayGoOn && n + following === sent.length - 1 ? place === parts - 1 : following % parts === 0
    const documents = question && isLastPart ? documentBubbles(question, each.ID) : []
    if (!message)
      return documents
    const text = textOf(recordOf(each.payload.data).content)
    const id = streamIds.get(text) || each.ID
    streamIds.delete(text)
    // Each picture brings the question's words along.
    const isFurtherPicture = place > 0 && each.type === ImType.Image
    return [{ ...message, id, question, ...isFurtherPicture && { content: '' } }, ...documents]
  }).reverse()
}

/** How many messages follow the first one with the same custom data: further parts of its question, or the question sent again. */
function alikeAfter([first, ...rest]: ImMessage[]): number {
  const end = rest.findIndex(({ cloudCustomData }) => cloudCustomData !== first.cloudCustomData)
  return end < 0 ? rest.length : end
}

/** All that the user sent together with this message; undefined for a mere text. */
function sentQuestion({ type, payload, cloudCustomData, flow }: ImMessage): Question | undefined {
  const { content, pictures, fileList, audio }: RequestParams = recordOf(type === ImType.Custom ? payload.data : cloudCustomData)
  if (flow !== 'out' || !(pictures || fileList || audio))
    return undefined
  return {
    content: textOf(content, payload.text),
    pictures: pictures ?? [],
    fileList: fileList ?? [],
    // The recording may be gone from the phone.
    audio: audio && { ...audio, url: textOf(payload.url, audio.url) },
  }
}

function documentBubbles(question: Question, id: string): ChatMessage[] {
  return questionBubbles({ content: '', pictures: [], fileList: question.fileList }).map(bubble => ({ ...bubble, id, question }))
}

/** A first page that came late, without what was `said` meanwhile: that is in the list already. */
export function withoutSaid(page: ChatMessage[], said: ChatMessage[]): ChatMessage[] {
  const question = said.filter(({ type }) => type === 'user').pop()
  const copy = page.slice(0, said.length).findIndex(({ type, content }) => type === 'user' && content === question?.content)
  return page.slice(copy + 1)
}

function imMessage(message: ImMessage): ChatMessage | undefined {
  const { type, payload, flow } = message
  const author = flow === 'out' ? 'user' : ASSISTANT
  if (type === ImType.Text && payload.text)
    return author === 'user' ? storedQuestion(textOf(payload.text)) : storedAnswer(textOf(payload.text))
  if (type === ImType.Image && pictureOf(message))
    return pictureBubble(author, [pictureOf(message)], author === 'user' ? textOf(recordOf(message.cloudCustomData).content) : '')
  if (type === ImType.Audio && payload.url)
    return voiceBubble(author, textOf(payload.url), secondsOf(payload))
  if (type === ImType.Custom)
    return customMessage(textOf(payload.data))
}

/** No recording is longer than two minutes: a greater number is milliseconds. */
function secondsOf({ second, duration }: Json): number {
  const length = Math.floor(Number(second || duration))
  return length > 120 ? Math.round(length / 1000) : length
}

function customMessage(text: string): ChatMessage | undefined {
  const record = recordOf(text)
  const { content } = record
  const src = textOf(record.src)
  if (record.customerServicePlugin === 1)
    return undefined
  if (record.vchat === 1)
    return record.kind === 'end' && content ? storedAnswer(typeof content === 'string' ? content : JSON.stringify(content)) : undefined
  if (isEnvelope(record))
    return storedAnswer('', text)
  if (src === '9')
    return ratingMessage(recordOf(record.menuContent))
  if (src === '22' || src === '28')
    return deskCardMessage({ ...recordOf(content), src })
}

function storedQuestion(text: string, urls: string[] = []): ChatMessage {
  const special = storedVoice(text, 'user') ?? isImageMessage(text, 'user') ?? isOpenPage(text)
  return special ?? storedBubble('user', text, urls)
}

function storedAnswer(text: string, envelope = ''): ChatMessage {
  const special = storedVoice(text, ASSISTANT) ?? isImageMessage(text, ASSISTANT) ?? isPayItem(text) ?? isContactService(text) ?? isOpenPage(text)
  if (special)
    return special
  const enveloped = getJsonData(envelope).blocks
  const blocks = enveloped.length ? enveloped : getJsonData(text).blocks
  const sniffed = sniffKeyword(text)
  return blocks.length ? { type: ASSISTANT, content: '', blocks: withKeyword(blocks, own => sniffed || own) } : storedBubble(ASSISTANT, text)
}

function storedVoice(text: string, author: Bubble['type']): ChatMessage | undefined {
  const voice = recordOf(text)
  return voice.contentType === 'audio' && voice.voiceUrl ? voiceBubble(author, textOf(voice.voiceUrl), voice.voiceDuration, textOf(voice.text)) : undefined
}

/** The stored text may be the JSON of a record, even twice over. */
function storedBubble(type: Bubble['type'], text: string, urls: string[] = []): Bubble {
  const stored = recordOf(parseJson(text))
  const imageUrl = textOf(stored.imageUrl, urls[0])
  const content = type === ASSISTANT && imageUrl ? '' : textOf(stored.content, stored.text, text)
  const contentType = textOf(stored.contentType, imageUrl ? 'image' : 'text')
  return { type, content, contentType, imageUrl, imageUrlList: urls.length ? urls : toUrlList([imageUrl]) }
}

import type { Bubble } from './message'
import type { RequestParams } from './wire/contract'
import { pictureBubble, voiceBubble } from './message'

/** What the user sends at one time. */
export type Question = Required<Pick<RequestParams, 'content' | 'pictures' | 'fileList'>> & Pick<RequestParams, 'audio'>

/** Undefined for a question with nothing in it. */
export function kindOf({ content, pictures, fileList, audio }: Question) {
  const kinds = [[pictures.length, 'image'], [audio, 'audio'], [fileList.length, 'file'], [content.trim(), 'text']] as const
  return kinds.find(([isThere]) => isThere)?.[1]
}

/** The bubbles that show a question in the conversation, oldest first. */
export function questionBubbles(question: Question): Bubble[] {
  const { content, pictures, fileList, audio } = question
  const words: Bubble[] = content ? [{ type: 'user', content }] : []
  return [
    ...audio ? [voiceBubble('user', audio.url, audio.duration)] : [],
    ...pictures.length ? [pictureBubble('user', pictures, content)] : words,
    ...fileList.map(({ name, url }): Bubble => ({ type: 'user', contentType: 'file', content: `[文件] ${name}`, fileUrl: url, fileName: name })),
  ].map(bubble => ({ ...bubble, question }))
}

/** What the user asked with a bubble. One from the history may have only its words and pictures. */
export function questionOf({ question, content, imageUrlList = [] }: Bubble): Question {
  return question ?? { content, pictures: imageUrlList, fileList: [] }
}

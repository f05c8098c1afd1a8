import type { Json } from '../../common/json'
import type { ChatPiece, ChatPush } from './contract'
import { listOf, recordOf, textOf } from '../../common/json'
import { piece } from './contract'

/** The new part of a frame in the usual format of language models. */
export function deltaOf(frame: Json): Json | undefined {
  const { delta } = recordOf(listOf(frame.choices)[0])
  return delta ? recordOf(delta) : undefined
}

/** One piece, or none when the text is empty. */
export function piecesOf(type: string, text: string, frame: Json): ChatPiece[] {
  return text ? [piece(type, text, frame)] : []
}

export function isPong({ content, action, type }: Json): boolean {
  return [content, action, type].includes('pong')
}

export function frameKind(frame: Json): string {
  return textOf(frame.type, frame.event)
}

export function isLastFrame(frame: Json): boolean {
  return ['end', 'done'].includes(frameKind(frame)) || frame.done === true || frame.isStreamEnd === true
}

/** What a websocket frame adds to the answer. */
export function framePieces(frame: Json): ChatPiece[] {
  const kind = frameKind(frame)
  const delta = deltaOf(frame)
  if (kind === 'start')
    return []
  if (kind === 'reasoning' || frame.msgType === 'reasoning')
    return piecesOf('reasoning', textOf(frame.content, frame.message, frame.reasoningContent, frame.reasoning_content), frame)
  if (!delta || kind === 'content' || kind === 'delta')
    return piecesOf('content', textOf(frame.content, frame.message), frame)
  return delta.reasoning_content ? piecesOf('reasoning', textOf(delta.reasoning_content), frame) : piecesOf('content', textOf(delta.content), frame)
}

export function framePush(frame: Json): ChatPush {
  const conversationId = textOf(frame.conversationId, frame.conversation_id, frame.sessionId, recordOf(frame.chat).conversationId)
  return { type: frameKind(frame) || 'content', content: textOf(frame.content, frame.message), data: frame, conversationId }
}

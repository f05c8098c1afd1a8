import type { Json } from '../../common/json'
import type { ChatPiece } from './contract'
import { isRecord, recordOf, textOf } from '../../common/json'
import { last } from '../../common/lists'
import { parseJson } from '../../common/texts'
import { piece } from './contract'
import { deltaOf, piecesOf } from './frames'

export interface StreamEvent {
  name: string
  /** The text after "data:" on each line of the event. */
  lines: string[]
}

/** Cuts a text that arrives in parts into its events; an unfinished line or event waits for the next part. */
export function eventSplitter(): (arrival: string) => StreamEvent[] {
  let unfinished = ''
  let event: StreamEvent = { name: '', lines: [] }
  return (arrival) => {
    const lines = (unfinished + arrival).split('\n')
    unfinished = lines.pop()!
    const events: StreamEvent[] = []
    for (const line of lines.map(each => each.trim())) {
      if (line.startsWith('event:')) {
        event.name = line.slice(6).trim()
      }
      else if (line.startsWith('data:')) {
        event.lines.push(line.slice(5))
      }
      else if (!line && event.lines.join('')) {
        events.push(event)
        event = { name: '', lines: [] }
      }
    }
    return events
  }
}

/** A reply that isn't an event stream is the whole answer. */
export function unstreamedPieces(reply: string): ChatPiece[] {
  return reply.trim() && !/^(?:data|event):/m.test(reply) ? [{ type: 'content', content: reply, data: {} }] : []
}

/** What an event says: more of the answer, its end, or a tool that the agent has called. */
export interface Reading {
  pieces?: ChatPiece[]
  end?: Json
  toolCall?: Json
}

/** Reads an event for the chat's transport; one that isn't JSON is ignored. */
export function readChatEvent({ name, lines }: StreamEvent): Reading {
  const data = parseJson(lines.join(''))
  if (!isRecord(data))
    return {}
  if (name === 'done' || data.done === true || data.finish_reason === 'stop')
    return { end: data }
  if (name === 'reasoning' || data.msgType === 'reasoning')
    return { pieces: [piece('reasoning', textOf(data.reasoningContent, data.reasoning_content), data)] }
  const isNamed = name === 'content' && 'content' in data
  return { pieces: [piece('content', isNamed ? textOf(data.content) : textOf(deltaOf(data)?.content, data.content, recordOf(data.message).content), data)] }
}

/** Reads an event for the agent module: only the last line counts, which may be a plain text. */
export function readAgentEvent({ name, lines }: StreamEvent): Reading {
  const text = last(lines.map(line => line.trim()).filter(line => line !== ':connected' && line !== ':disconnected'))
  if (!text)
    return {}
  const parsed = parseJson(text)
  const data = recordOf(parsed)
  if (name === 'done' || data.done === true)
    return { end: data }
  if (parsed === undefined)
    return { pieces: name === 'message' ? [piece('content', text)] : [] }
  if (name === 'mcp')
    return { toolCall: recordOf(data.content) }

  const delta = deltaOf(data) ?? {}
  const content = piecesOf('content', textOf(data.content), data)
  const candidates = [
    name === 'reasoning' ? piecesOf('reasoning', textOf(data.reasoningContent, data.reasoning_content), data) : [],
    name === 'content' ? content : [],
    [...piecesOf('reasoning', textOf(delta.reasoning_content), data), ...piecesOf('content', textOf(delta.content), data)],
    content,
  ]
  return { pieces: candidates.find(pieces => pieces.length) }
}

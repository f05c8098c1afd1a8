import type { WebSocket } from 'ws'
import type { OpenAsk } from '../../answer'
import type { World } from '../../world'
import type { Question } from './world'
import { setTimeout as sleep } from 'node:timers/promises'
import { EXPIRED, Refusal, Stream } from '../../answer'
import { answerTo, reasoningOn } from './agent'
import { agentOf, questionOf, record, userOfToken } from './world'

/** Asking for this makes the agent fail. */
export const BREAKDOWN = '模拟故障'
export const BUSY = '服务繁忙，请稍后再试'

/** The answer in small pieces, at the pace of a language model. The agent service keeps both question and answer. */
export async function* speak(world: World, question: Question): AsyncGenerator<{ type: 'reasoning' | 'content', text: string }> {
  const { pace, script } = agentOf(world)
  const answer = script ?? answerTo(world, question)
  record(world, question, { type: 'USER', content: question.content, imageUrls: question.pictures })
  record(world, question, { type: 'ASSISTANT', content: answer })
  await sleep(pace.first)
  for (const [type, whole] of [['reasoning', question.enableThinking ? reasoningOn(question) : ''], ['content', answer]] as const) {
    // Cards go out faster than words.
    for (const text of whole.match(/[\x20-\x7E]{24}[\s\S]{0,400}|[\s\S]{1,3}/gu) ?? []) {
      yield { type, text }
      await sleep(pace.next)
    }
  }
}

export function overHttp({ world, data }: OpenAsk) {
  const user = userOfToken(world, data.token)
  if (!user)
    return EXPIRED
  if (data.content === BREAKDOWN)
    throw new Refusal(BUSY)
  return new Stream(events(world, questionOf(user, data)))
}

/** Sends each event in two parts: a network may also cut a line or a character in two. */
async function* events(world: World, question: Question) {
  for await (const { type, text } of speak(world, question)) {
    const bytes = Buffer.from(`event: ${type}\ndata: ${JSON.stringify(type === 'content' ? { content: text } : { reasoning_content: text })}\n\n`)
    yield bytes.subarray(0, -5)
    await sleep(1)
    yield bytes.subarray(-5)
  }
  yield 'event: done\ndata: {"done":true}\n\n'
}

/** Answers one question after the other. */
export function overSocket(socket: WebSocket, { world }: OpenAsk) {
  const send = (frame: object) => socket.send(JSON.stringify(frame))
  let turn = Promise.resolve()

  async function answer(request: Record<string, unknown>) {
    const user = userOfToken(world, request.token)
    if (!user || request.content === BREAKDOWN)
      return send({ type: 'error', message: user ? BUSY : EXPIRED.desc })
    send({ type: 'start' })
    for await (const { type, text } of speak(world, questionOf(user, request)))
      send({ type, content: text })
    send({ type: 'end' })
  }

  socket.on('message', (data) => {
    if (String(data) === 'ping')
      socket.send('pong')
    else
      turn = turn.then(() => answer(JSON.parse(String(data)))).catch(({ message }) => send({ type: 'error', message }))
  })
}

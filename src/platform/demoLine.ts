import { config } from '@/config'
import { openSocket } from './socket'

export interface DemoAnswer { event: 'answer', id: number, result?: unknown, error?: string }

export type DemoLine = ReturnType<typeof dialDemo>

export const demoSocketUrl = (path: string) => config.host.replace(/^http/, 'ws') + path

/** How the stand-ins for messaging services reach the demo backend: numbered calls with their answers, and events. */
export function dialDemo<Event extends { event: string }>(path: string, onEvent: (event: Event) => void, onLost: () => void) {
  const calls = new Map<number, { resolve: (result: never) => void, reject: (error: Error) => void }>()
  const answerTo = <Result>(id: number) => new Promise<Result>((resolve, reject) => calls.set(id, { resolve, reject }))
  /** The opening counts as call 0. */
  const opened = answerTo<void>(0)
  let lastCall = 0

  const socket = openSocket(demoSocketUrl(path), {
    onOpen: () => settle({ event: 'answer', id: 0 }),
    onText(text) {
      const frame = JSON.parse(text)
      return frame.event === 'answer' ? settle(frame) : onEvent(frame)
    },
    onEnd() {
      hangUp()
      onLost()
    },
  })

  function settle({ id, result, error }: DemoAnswer) {
    const waiting = calls.get(id)
    calls.delete(id)
    return error ? waiting?.reject(new Error(error)) : waiting?.resolve(result as never)
  }

  function call<Result = void>(name: string, data: object = {}): Promise<Result> {
    const id = ++lastCall
    const answer = answerTo<Result>(id)
    socket.send(JSON.stringify({ id, name, data })).catch(error => settle({ event: 'answer', id, error: String(error) }))
    return answer
  }

  function hangUp() {
    socket.close()
    calls.forEach(({ reject }) => reject(new Error('连接已断开')))
    calls.clear()
  }

  return { opened, call, hangUp }
}

/** Uploads a message's file; the services keep such files themselves. */
export async function uploadToDemo(filePath: string, account = ''): Promise<string> {
  const { data } = await uni.uploadFile({ url: `${config.host}/demo/im/upload`, filePath, name: 'file', formData: { account } })
  return JSON.parse(data).url
}

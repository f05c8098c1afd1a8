import { vi } from 'vitest'
import WebSocket from 'ws'
import { buildRoute } from '@/models/common/route'
import '../fakeUni'

/** Like a phone's request: the whole text is decoded anew with each arrival, even if that ends inside a character. */
class PhoneRequest {
  readyState = 0
  status = 0
  responseText = ''
  onreadystatechange?: () => void
  private url = ''
  private readonly headers: Record<string, string> = {}
  private readonly aborter = new AbortController()

  open = (_: string, url: string) => this.url = url
  setRequestHeader = (name: string, value: string) => this.headers[name] = value
  abort = () => this.aborter.abort()

  async send(body: string) {
    try {
      const reply = await fetch(this.url, { method: 'POST', headers: this.headers, body, signal: this.aborter.signal })
      const arrived: Uint8Array[] = []
      this.status = reply.status
      for await (const bytes of reply.body as unknown as AsyncIterable<Uint8Array>) {
        arrived.push(bytes)
        this.responseText = Buffer.concat(arrived).toString()
        this.reach(3)
      }
    }
    catch {
      this.status = 0
    }
    this.reach(4)
  }

  private reach(state: number) {
    this.readyState = state
    this.onreadystatechange?.()
  }
}

function connectSocket({ url }: { url: string }) {
  const socket = new WebSocket(url)
  return {
    onOpen: (listener: () => void) => socket.on('open', listener),
    onClose: (listener: () => void) => socket.on('close', listener),
    onError: (listener: () => void) => socket.on('error', listener),
    onMessage: (listener: (event: object) => void) => socket.on('message', data => listener({ data: String(data) })),
    send: ({ data, success }: { data: string, success: () => void }) => socket.send(data, success),
    close: () => socket.terminate(),
  }
}

async function request({ url, data, header, success }: { url: string, data: Record<string, string>, header: Record<string, string>, success: (reply: object) => void }) {
  const reply = await fetch(buildRoute(url, data), { headers: header })
  success({ statusCode: reply.status, data: await reply.json() })
}

/** Gives the runtime's network functions real connections. */
vi.stubGlobal('XMLHttpRequest', PhoneRequest)
Object.assign(uni, { connectSocket, request })

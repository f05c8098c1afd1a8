import type { Device, Listener, Phone } from './shell'
import { Buffer } from 'node:buffer'
import { WebSocket } from 'ws'

/** A text as it is, or bytes in the form that the runtime and the native side hand to each other. */
type Frame = string | { '@type': 'binary', 'base64': string }

/** The native side of the runtime's `connectSocket`: one module with one listener for the events of all sockets. */
export class Sockets implements Device {
  private hasNetwork = true
  private readonly listeners: Record<string, Listener> = {}
  private readonly lines = new Map<string, WebSocket>()

  readonly modules = {
    'uni-webSocket': {
      onopen: (listener: Listener) => this.listeners.open = listener,
      onmessage: (listener: Listener) => this.listeners.message = listener,
      onerror: (listener: Listener) => this.listeners.error = listener,
      onclose: (listener: Listener) => this.listeners.close = listener,
      WebSocket: ({ id, url }: { id: string, url: string }) => this.hasNetwork && this.connect(id, url),
      send: ({ id, data }: { id: string, data: Frame }) => this.lines.get(id)?.send(typeof data === 'string' ? data : Buffer.from(data.base64, 'base64')),
      close: ({ id }: { id: string }) => this.lines.get(id)?.close(),
    },
  }

  constructor(private readonly phone: Phone) {}

  /** Nothing tells the app: its lines fall silent for good, and new ones neither open nor fail. */
  loseNetwork() {
    this.hasNetwork = false
    this.lines.forEach(socket => socket.terminate())
    this.lines.clear()
  }

  findNetwork() {
    this.hasNetwork = true
  }

  private connect(id: string, url: string) {
    const socket = new WebSocket(this.phone.reachable(url.replace('ws', 'http')))
    const tell = (name: string, event: object = {}) => this.lines.get(id) === socket && this.phone.answer(this.listeners[name], { id, ...event })
    this.lines.set(id, socket)
    socket.on('open', () => tell('open'))
    socket.on('message', (data: Buffer, isBinary) => tell('message', { data: isBinary ? { '@type': 'binary', 'base64': data.toString('base64') } : data.toString() }))
    socket.on('error', () => tell('error'))
    socket.on('close', (code, reason) => tell('close', { code, reason: reason.toString() }))
  }
}

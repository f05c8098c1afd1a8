import type { IncomingMessage, ServerResponse } from 'node:http'
import type { CallName } from '../src/config/callTable'
import type { Ask } from './answer'
import type { Route } from './routes'
import type { World } from './world'
import { Buffer } from 'node:buffer'
import { createServer } from 'node:http'
import { WebSocketServer } from 'ws'
import { sleep } from '../src/models/common/throttle'
import { Bytes, EXPIRED, Refusal, Stream } from './answer'
import { areas } from './areas'
import { buyerOf } from './areas/account/world'
import { adoptZone } from './clock'
import { sendFile } from './files'
import { findRoute, isNamed, routesOf } from './routes'
import { createWorld } from './world'

/** What a test can ask for: how often a call or service by this name fails, how late it answers. */
export interface Trouble {
  name: CallName | (string & {})
  /** How many calls are affected; without a number, one. */
  times?: number
  status?: number
  body?: unknown
  /** How long the answer waits: so many milliseconds, or until the promise is fulfilled. */
  delay?: number | Promise<unknown>
  /** The call takes effect, and only its answer goes wrong; without `status` or `body` the connection breaks. */
  lost?: boolean
}

export interface Arrival extends Pick<Route, 'name' | 'at'> {
  data: any
  headers: IncomingMessage['headers']
}

/** A backend may leave out what is null, even the payload of a success: `DEMO_NULLS=omitted npm test` tries the app with that. */
const NOTHING = process.env.DEMO_NULLS === 'omitted' ? undefined : null

const routes = routesOf(areas)
const sockets = new Map(areas.flatMap(area => Object.entries(area.sockets ?? {})))

interface Settings {
  /** The folder of the built app, if that is to be served too. */
  app?: string
  /** Milliseconds that each answer takes. */
  pace?: number
}

/** The stand-in for the backend, with a world of its own. */
export function demoServer({ app, pace = 0 }: Settings = {}) {
  const world = createWorld()
  const log: Arrival[] = []
  const troubles: (Trouble & { times: number })[] = []
  let answerToAll: unknown
  /** Calls that no area answers, and answers that threw an error. */
  const faults: string[] = []

  const webSockets = new WebSocketServer({ noServer: true })
  const server = createServer((request, response) => {
    // The browser breaks off the requests of a page that the user leaves.
    handle(request, response).catch(() => response.destroy())
  }).on('upgrade', (request, socket, head) => {
    const url = new URL(request.url!, 'http://demo')
    const serve = sockets.get(url.pathname)
    if (serve)
      webSockets.handleUpgrade(request, socket, head, client => serve(client, askOf(world, request, Object.fromEntries(url.searchParams))))
    else
      socket.destroy()
  })

  return {
    server,
    webSockets,
    world,
    log,
    faults,
    trouble: (trouble: Trouble) => void troubles.push({ times: 1, ...trouble }),
    troubleAll: (body: unknown) => void (answerToAll = body),
  }

  async function handle(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url!, 'http://demo')
    adoptZone(request.headers.cookie)
    const body = await readBody(request)
    const { route, segments } = findRoute(routes, request.method!, url.pathname) ?? {}
    if (!route)
      return sendFile(url.pathname, world, app, response)

    const data = request.method === 'POST' && body ? body : { ...Object.fromEntries(url.searchParams), ...body }
    log.push({ name: route.name, at: route.at, data, headers: request.headers })
    if (pace)
      await new Promise(resolve => setTimeout(resolve, pace))

    if (answerToAll && route.kind !== 'service')
      return send(response, 200, answerToAll)
    const answer = () => answerTo(route, askOf(world, request, data, segments))
    const trouble = troubles.find(({ name, times }) => times > 0 && isNamed(route, name))
    if (trouble) {
      trouble.times--
      if (trouble.lost)
        await answer()
      await (trouble.delay instanceof Promise ? trouble.delay : sleep(trouble.delay ?? 0))
      if (trouble.status || trouble.body)
        return send(response, trouble.status ?? 200, trouble.body)
      if (trouble.lost)
        return breakOff(response)
    }
    await send(response, 200, await answer())
  }

  async function answerTo({ name, at, kind, answer }: Route, ask: Ask): Promise<unknown> {
    try {
      if (kind === 'call' && !ask.user)
        return EXPIRED
      if (!answer)
        throw new Error('no area answers it')
      areas.forEach(({ catchUp }) => catchUp?.(world))
      const payload = await answer(ask)
      if (kind === 'service' || payload instanceof Bytes || payload instanceof Stream || Object.getOwnPropertyDescriptor(payload ?? {}, 'code')?.value === 200)
        return payload
      return at.includes(' /prod-api/') ? { code: 200, ...payload as object } : { code: 0, data: payload }
    }
    catch (error) {
      if (error instanceof Refusal)
        return { code: error.code, desc: error.desc }
      console.error('演示后台', name, error)
      faults.push(`${name}: ${error}`)
      return { code: 500, desc: '演示后台没有此接口' }
    }
  }
}

/** Breaks the connection in the middle of an answer. If it broke earlier, the browser would repeat the request by itself. */
function breakOff(response: ServerResponse) {
  response.writeHead(200, { 'Content-Length': 2 }).write('{', () => response.destroy())
}

function askOf(world: World, { headers, url }: IncomingMessage, data: any, segments: string[] = []): Ask {
  const token = String(headers['x-access-token'] ?? headers.authorization?.replace('Bearer ', '') ?? '')
  const session = world.sessions.get(token)
  const isAlive = session && (session.expires > world.now() || url!.includes('tokenRenew'))
  const user = world.users.find(({ info }) => isAlive && info.userCode === session.userCode)!
  return {
    world,
    data,
    list: Array.isArray(data) ? data : [],
    segments,
    headers,
    token,
    user,
    get buyer() {
      return buyerOf(data, world.users.find(({ info }) => info.userCode === session?.userCode), session)
    },
    masked: url!.includes('switchXENoRest=1'),
  }
}

async function readBody(request: IncomingMessage): Promise<any> {
  const chunks: Buffer[] = []
  for await (const chunk of request)
    chunks.push(chunk)
  const bytes = Buffer.concat(chunks)
  const type = request.headers['content-type']
  if (type?.startsWith('multipart/'))
    return Object.fromEntries(await new Response(bytes, { headers: { 'Content-Type': type } }).formData())
  try {
    return bytes.length ? JSON.parse(bytes.toString()) : undefined
  }
  catch {
    return bytes.toString()
  }
}

/** A member without a value is sent as null or left out. The path of a picture becomes a full address, which phones need. */
function outgoing(value: unknown, { headers }: IncomingMessage) {
  return typeof value === 'string' && value.startsWith('/pictures/') ? `http://${headers.host}${value}` : value ?? NOTHING
}

async function send(response: ServerResponse, status: number, body: unknown) {
  if (body instanceof Bytes)
    return response.writeHead(status, { 'Content-Type': body.type }).end(body.bytes)
  if (!(body instanceof Stream))
    return response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body, (_, value) => outgoing(value, response.req)))
  response.writeHead(status, { 'Content-Type': body.type, 'Cache-Control': 'no-cache' })
  for await (const piece of body.pieces) {
    if (response.destroyed)
      break
    response.write(piece)
  }
  response.end()
}

import type { IncomingMessage, ServerResponse } from 'node:http'
import type { CallName } from '../src/config/callTable'
import type { ServiceName } from './areas/common/services'
import type { World } from './world'
import { Buffer } from 'node:buffer'
import { createServer } from 'node:http'
import { callTables } from '../src/config/callTable'
import { Refusal } from './answer'
import { buyerOf } from './areas/account/world'
import { EXPIRED, services, serviceTable, StoredFile } from './areas/common/services'
import { fillForBench } from './areas/goods/bench'
import { answers, open } from './areas/index'
import { sendFile } from './files'
import { createWorld } from './world'

/** What a test can ask for: how often a call or service by this name fails, how late it answers. */
export interface Trouble {
  name: CallName | ServiceName
  /** Once when absent. */
  times?: number
  status?: number
  body?: unknown
  delay?: number
}

interface Target {
  name: CallName | ServiceName
  /** The path segments behind the address. */
  segments: string[]
  address: string
}

/** "POST /path" → the names of the calls that go there. */
const names = new Map<string, Target['name'][]>()
for (const table of [...callTables, serviceTable]) {
  for (const [name, entry] of Object.entries(table) as [Target['name'], string][]) {
    const address = entry.replace('{marketingHost}', '/prod-api').replace('{sockHost}', '/starter')
    names.set(address, [...names.get(address) ?? [], name])
  }
}

/** The stand-in for the backend, with a world of its own; it also serves the built app when told where that is. */
export function demoServer({ app }: { app?: string } = {}) {
  const world = createWorld()
  const log: { name: string, data: unknown, headers: IncomingMessage['headers'] }[] = []
  const troubles: Trouble[] = []

  return createServer((request, response) => {
    // A page that is left ends its requests half-way.
    handle(request, response).catch(() => response.destroy())
  })

  async function handle(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url!, 'http://demo')
    response.setHeader('Access-Control-Allow-Origin', '*')
    response.setHeader('Access-Control-Allow-Headers', '*')
    response.setHeader('Access-Control-Allow-Methods', '*')
    if (request.method === 'OPTIONS')
      return response.end()

    const body = await readBody(request)
    if (url.pathname.startsWith('/demo/'))
      return send(response, 200, control(url.pathname, body))
    const target = findTarget(request.method!, url.pathname)
    if (!target)
      return sendFile(url.pathname, world, app, response)

    const fields = Object.fromEntries(url.searchParams)
    const data = request.method === 'POST' ? body ?? {} : { ...fields, ...body }
    log.push({ name: target.name, data, headers: request.headers })

    const trouble = troubles.find(({ name, times }) => name === target.name && times! > 0)
    if (trouble) {
      trouble.times!--
      await new Promise(resolve => setTimeout(resolve, trouble.delay ?? 0))
      if (trouble.status || trouble.body)
        return send(response, trouble.status ?? 200, trouble.body)
    }
    send(response, 200, await answerTo(world, target, data, String(request.headers['x-access-token']), fields.switchXENoRest === '1'))
  }

  /** Lets tests see what arrived, cause trouble, end all sessions and fill the world for measuring. */
  function control(path: string, body: any): unknown {
    if (path === '/demo/log')
      return log
    if (path === '/demo/trouble')
      troubles.push({ times: 1, ...body })
    if (path === '/demo/expire')
      world.sessions.forEach(session => session.expires = 0)
    if (path === '/demo/bench')
      fillForBench(world, body)
    return {}
  }
}

async function answerTo(world: World, { name, segments, address }: Target, data: any, token: string, masked: boolean): Promise<unknown> {
  const session = world.sessions.get(token)
  const user = world.users.find(({ info }) => info.userCode === session?.userCode)
  const expired = !session || session.expires <= Date.now()
  if (isService(name))
    return services[name]({ world, data, segments, user: expired ? undefined : user })
  if (expired && !open.has(name) && !(session && name === 'tokenRenew'))
    return EXPIRED
  try {
    const answer = answers[name]
    if (!answer) {
      console.warn('演示后台没有', name)
      throw new Refusal('演示后台没有此接口')
    }
    const payload = await answer({
      world,
      data,
      list: Array.isArray(data) ? data : [],
      segments,
      token,
      user: user!,
      get buyer() {
        return buyerOf(data, user, session)
      },
      masked,
    })
    return address.includes(' /prod-api/') ? { code: 200, ...payload as object } : { code: 0, data: payload }
  }
  catch (error) {
    if (error instanceof Refusal)
      return { code: error.code, desc: error.desc }
    console.error(name, error)
    return { code: 500, desc: '' }
  }
}

function isService(name: string): name is ServiceName {
  return name in services
}

/** The longest path that a call or service has, and what stands behind it. */
function findTarget(method: string, path: string): Target | undefined {
  const parts = path.split('/')
  for (let end = parts.length; end > 2; end--) {
    const address = `${method} ${parts.slice(0, end).join('/')}`
    const found = names.get(address)
    if (found)
      return { name: found.find(name => name in answers) ?? found[0], segments: parts.slice(end).map(decodeURIComponent), address }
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

function send(response: ServerResponse, status: number, body: unknown) {
  if (body instanceof StoredFile)
    return response.writeHead(status, { 'Content-Type': body.type }).end(body.bytes)
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))
}

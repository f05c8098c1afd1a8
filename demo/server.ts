import type { IncomingMessage, ServerResponse } from 'node:http'
import type { CallName } from '../src/config/callTable'
import type { Buyer, Session, User } from './world/account'
import { createReadStream, existsSync, statSync } from 'node:fs'
import { createServer } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { callTables } from '../src/config/callTable'
import { Refusal } from './answer'
import { answers, open } from './answers/index'
import { createWorld } from './world/index'

/** What a test can ask for: how often a call by this name fails, how late it answers. */
interface Trouble {
  name: string
  times: number
  status?: number
  body?: unknown
  delay?: number
}

/** "POST /path" → the names of the calls that go there. */
const names = new Map<string, CallName[]>()
for (const table of callTables) {
  for (const [name, entry] of Object.entries(table) as [CallName, string][]) {
    const address = entry.replace('{marketingHost}', '/prod-api').replace('{sockHost}', '/starter')
    names.set(address, [...names.get(address) ?? [], name])
  }
}

const TYPES: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml', '.png': 'image/png', '.jpg': 'image/jpeg', '.ttf': 'font/ttf', '.json': 'application/json' }

/** The stand-in for the backend, with a world of its own; it also serves the built app when told where that is. */
export function demoServer({ app }: { app?: string } = {}) {
  const world = createWorld()
  const log: { name: string, data: unknown, headers: IncomingMessage['headers'] }[] = []
  let troubles: Trouble[] = []

  return createServer(async (request, response) => {
    const url = new URL(request.url!, 'http://demo')
    response.setHeader('Access-Control-Allow-Origin', '*')
    response.setHeader('Access-Control-Allow-Headers', '*')
    response.setHeader('Access-Control-Allow-Methods', '*')
    if (request.method === 'OPTIONS')
      return response.end()

    const body = await readBody(request)
    if (url.pathname.startsWith('/demo/'))
      return control(url.pathname, body, response)

    const call = findCall(request.method!, url.pathname)
    if (!call)
      return file(url.pathname, app, response)

    const fields = Object.fromEntries(url.searchParams)
    const data = request.method === 'POST' ? body ?? {} : { ...fields, ...body }
    log.push({ name: call.name, data, headers: request.headers })

    const trouble = troubles.find(({ name, times }) => name === call.name && times > 0)
    if (trouble) {
      trouble.times--
      await new Promise(resolve => setTimeout(resolve, trouble.delay ?? 0))
      if (trouble.status || trouble.body)
        return send(response, trouble.status ?? 200, trouble.body)
    }

    const token = String(request.headers['x-access-token'] ?? '')
    const session = world.sessions.get(token)
    const user = world.users.find(({ info }) => info.userCode === session?.userCode)
    if (!open.has(call.name) && (!user || session!.expires < Date.now()) && call.name !== 'tokenRenew')
      return send(response, 200, { code: 401, desc: '登录已过期' })
    try {
      const answer = answers[call.name]
      if (!answer) {
        console.warn('演示后台没有', call.name)
        throw new Refusal('演示后台没有此接口')
      }
      const payload = answer({
        world,
        data,
        list: Array.isArray(data) ? data : [],
        segments: call.segments,
        token,
        user: user!,
        buyer: findBuyer(data, user, session),
        masked: fields.switchXENoRest === '1',
      })
      send(response, 200, { code: 0, data: payload })
    }
    catch (error) {
      if (!(error instanceof Refusal))
        console.error(call.name, error)
      send(response, 200, error instanceof Refusal ? { code: error.code, desc: error.desc } : { code: 500, desc: '' })
    }
  })

  /** Lets tests see what arrived, and cause trouble. */
  function control(path: string, body: any, response: ServerResponse) {
    if (path === '/demo/log')
      return send(response, 200, log)
    if (path === '/demo/trouble')
      troubles = [...troubles, body]
    if (path === '/demo/expire')
      world.sessions.forEach(session => session.expires = 0)
    send(response, 200, {})
  }
}

/** The longest path that a call has, and what stands behind it. */
function findCall(method: string, path: string): { name: CallName, segments: string[] } | undefined {
  const parts = path.split('/')
  for (let end = parts.length; end > 2; end--) {
    const found = names.get(`${method} ${parts.slice(0, end).join('/')}`)
    if (found)
      return { name: found.find(name => name in answers) ?? found[0], segments: parts.slice(end).map(decodeURIComponent) }
  }
}

function findBuyer(data: any, user?: User, session?: Session): Buyer {
  const said = { ...data?.search, ...data }
  const relation = said.relationCode || said.restaurantCode || session?.restaurantCode
  const roleCode = Number(said.roleCode || (relation ? 2 : 3))
  return { roleCode, relationCode: String(roleCode === 3 ? user?.info.userCode : relation ?? '') }
}

async function readBody(request: IncomingMessage): Promise<any> {
  const chunks: Buffer[] = []
  for await (const chunk of request)
    chunks.push(chunk)
  const text = Buffer.concat(chunks).toString()
  try {
    return text ? JSON.parse(text) : undefined
  }
  catch {
    return text
  }
}

function send(response: ServerResponse, status: number, body: unknown) {
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))
}

function file(path: string, app: string | undefined, response: ServerResponse) {
  const name = app && join(app, normalize(path === '/' ? '/index.html' : path))
  if (!name || !existsSync(name) || !statSync(name).isFile())
    return send(response, 404, { path })
  response.setHeader('Content-Type', TYPES[extname(name)] ?? 'application/octet-stream')
  createReadStream(name).pipe(response)
}

import type { CallName } from './callTable'
import type { CallRecord, Method } from './httpRequest'
import { callTables } from './callTable'
import { http } from './http.interceptor'
import { config } from './index'

type Operation = <T = any>(data?: CallRecord | unknown[]) => Promise<T>

const send = { GET: http.get, POST: http.post, DELETE: http.delete }

/** Every backend call by its name: `api.addCart({ … })` completes with the payload or fails with the reply. */
export const api = {} as Record<CallName, Operation>

const registered: Record<string, string> = {}

for (const table of callTables) {
  for (const [name, entry] of Object.entries(table)) {
    const [method, path] = entry.split(' ') as [Method, string]
    const url = path.replace('{marketingHost}', config.marketingHost).replace('{sockHost}', config.sockHost)
    if (registered[name])
      console.error(`api(${registered[name]})已存在，请勿重复命名。`)
    registered[name] ??= url
    api[name as CallName] = data => send[method](url, data as CallRecord)
  }
}

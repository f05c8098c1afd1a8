import type { Answer, CallName } from './callTable'
import type { Endpoint } from './endpoint'
import type { CallRecord, Method } from './httpRequest'
import { callTables } from './callTable'
import { sendOnce } from './doubts'
import { http } from './http.interceptor'
import { config } from './index'

type Api = { [Name in CallName]: (data?: object) => Promise<Answer<Name>> }

/** Every backend call by its name: `api.addCart({ … })` completes with the payload or fails with a `CallError`. */
export const api = {} as Api

const registered: Record<string, string> = {}

for (const table of callTables) {
  for (const [name, { at, none, once, ...marks }] of Object.entries<Endpoint>(table)) {
    const [method, path] = at.split(' ') as [Method, string]
    const url = path.replace('{marketingHost}', config.marketingHost).replace('{sockHost}', config.sockHost)
    // Deferred: during the start, a warning makes the engine parse the whole bundle again to find its line.
    if (registered[name])
      setTimeout(() => console.warn(`api(${registered[name]})已存在，请勿重复命名。`))
    registered[name] ??= url
    const send = (data?: CallRecord) => http.request({ url, method, data, none, once })
    Object.assign(api, { [name]: once ? (data?: CallRecord) => sendOnce(name, () => send(data), marks) : send })
  }
}

import type { Endpoint } from '../src/config/endpoint'
import type { Area, Ask } from './answer'
import { callTables } from '../src/config/callTable'

export interface Route {
  /** The name of the call or the service. */
  name: string
  /** "POST /path" */
  at: string
  kind: 'call' | 'open call' | 'service'
  /** Absent for a call of the app's tables that no area answers. */
  answer?: (ask: Ask) => unknown
}

const endpoints: Record<string, Endpoint> = Object.assign({}, ...callTables)

function addressOf(name: string): string {
  return endpoints[name].at.replace('{marketingHost}', '/prod-api').replace('{sockHost}', '/starter')
}

/** The backend's routes by address. Two calls may share one; two answers never do. */
export function routesOf(areas: Area[]): Map<string, Route> {
  const routes = new Map<string, Route>(Object.keys(endpoints).map(name => [addressOf(name), { name, at: addressOf(name), kind: 'call' }]))
  const add = (route: Route) => {
    if (routes.get(route.at)?.answer)
      throw new Error(`${route.at} is answered twice: as ${routes.get(route.at)!.name} and as ${route.name}`)
    routes.set(route.at, route)
  }
  for (const { answers = {}, open = {}, services = {} } of areas) {
    Object.entries<Route['answer']>(answers).forEach(([name, answer]) => add({ name, at: addressOf(name), kind: 'call', answer }))
    Object.entries<Route['answer']>(open).forEach(([name, answer]) => add({ name, at: addressOf(name), kind: 'open call', answer }))
    Object.entries(services).forEach(([name, service]) => add({ name, kind: 'service', ...service }))
  }
  return routes
}

/** The route with the longest path that fits, and the path segments behind it. */
export function findRoute(routes: Map<string, Route>, method: string, path: string) {
  const parts = path.split('/')
  for (let end = parts.length; end > 2; end--) {
    const route = routes.get(`${method} ${parts.slice(0, end).join('/')}`)
    if (route)
      return { route, segments: parts.slice(end).map(decodeURIComponent) }
  }
}

/** Whether a call or service by this name arrives at the route. */
export function isNamed(route: Pick<Route, 'name' | 'at'>, name: string): boolean {
  return name === route.name || (name in endpoints && addressOf(name) === route.at)
}

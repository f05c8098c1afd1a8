export type RouteParams = Record<string, unknown>

/** Appends the parameters to an address; each value is encoded once, here. */
export function buildRoute(path: string, params: RouteParams = {}): string {
  const query = Object.entries(params)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value === undefined || value === null ? '' : String(value))}`)
    .join('&')
  return query ? path + (path.includes('?') ? '&' : '?') + query : path
}

/** The parameters of an address; each value is decoded once, here. */
export function getAllUrlParams(address: string): Record<string, string> {
  const query = address.split('#')[0].split('?')[1] ?? ''
  return Object.fromEntries(query.split('&').filter(Boolean).map((pair) => {
    const [name, ...value] = pair.split('=')
    return [decode(name), decode(value.join('='))]
  }))
}

/** The path of an address with its leading slash, without the query. */
export function routePath(address: string): string {
  const path = address.split(/[?#]/)[0]
  return path.startsWith('/') ? path : `/${path}`
}

export function isWebAddress(address: unknown): address is string {
  return typeof address === 'string' && /^https?:\/\//i.test(address.trim())
}

/** A lone "%" is no code: the text stays as it came. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}

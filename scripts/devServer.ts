import type { IncomingMessage } from 'node:http'
import type { Plugin, ServerOptions } from 'vite'

/**
 * The page and the app's files, by plain addresses. The dev server would hand out any file of this machine to whoever
 * words the address oddly: what does not fit here is a call to the backend.
 */
const PAGE = '(?:\\?link=[\\w:/%-]*)?'
const FILE = '(?:index\\.html|__uno\\.css|@vite/client|@id/__x00__[\\w:-]+|(?:src|static|node_modules)/[\\w@./+-]+)(?:\\?[\\w&=.-]*)?'
const CALL = `^(?!/(?:${PAGE}|${FILE})$)|\\.\\.`

export function devServer(backend?: string): ServerOptions {
  return {
    host: '127.0.0.1',
    cors: false,
    fs: { strict: true },
    proxy: { [CALL]: { target: backend, ws: true } },
  }
}

/** A page of a stranger reaches this machine too, through the developer's browser; its address or its origin tells. */
function isForeign({ headers: { host, origin } }: IncomingMessage): boolean {
  return [`http://${host}`, origin ?? ''].some(address => address && !/^http:\/\/(?:localhost|127\.0\.0\.1)(?::\d+)?$/.test(address))
}

export const noStrangers: Plugin = {
  name: 'no-strangers',
  configureServer({ middlewares, httpServer }) {
    middlewares.use((request, response, next) => isForeign(request) ? void response.writeHead(403).end() : next())
    httpServer?.prependListener('upgrade', (request, socket) => {
      if (!isForeign(request))
        return
      // The other listeners go by these.
      Object.assign(request, { url: '/', headers: {} })
      socket.destroy()
    })
  },
}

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

const HERE = /^(?:http:\/\/)?(?:localhost|127\.0\.0\.1)(?::\d+)?$/

/** A stranger's page can call this machine through the developer's own browser. */
function isForeign({ headers: { host = '', origin = host } }: IncomingMessage): boolean {
  return ![host, origin].every(address => HERE.test(address))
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

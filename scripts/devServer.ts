import type { IncomingMessage } from 'node:http'
import type { Plugin } from 'vite'
import { withZone } from '../demo/clock'
// The server starts anew when the page table changes, and then needs the new list.
import './pages'

const PAGE = '(?:\\?link=[\\w:/%-]*)?'
const FILE = '(?:index\\.html|__uno\\.css|@vite/client|@id/__x00__[\\w:-]+|(?:src|static|node_modules)/[\\w@./+-]+)(?:\\?[\\w&=.-]*)?'
/**
 * Every address goes to the backend unless it is a plain one of the page or of an app's file: by an address that is
 * oddly written, a stranger could get any file of this machine from the dev server.
 */
export const CALL = `^(?!/(?:${PAGE}|${FILE})$)|\\.\\.`

const HERE = /^(?:http:\/\/)?(?:localhost|127\.0\.0\.1)(?::\d+)?$/

/** A stranger's page can call this machine through the developer's own browser. */
function isForeign({ headers: { host = '', origin = host } }: IncomingMessage): boolean {
  return ![host, origin].every(address => HERE.test(address))
}

/** Serves the sources to this machine alone. */
export const devServer: Plugin = {
  name: 'dev-server',
  apply: 'serve',
  config: () => ({
    server: {
      host: '127.0.0.1',
      cors: false,
      fs: { strict: true },
      proxy: { [CALL]: { target: process.env.DEMO_BACKEND, ws: true } },
    },
    // A library that is found only when a screen needs it would reload the page.
    optimizeDeps: { include: ['@qiun/ucharts', 'gbk.js/dist/gbk.min.js', 'gcoord', 'markdown-it', 'uqr'] },
  }),
  transformIndexHtml: withZone,
  configureServer({ middlewares, httpServer }) {
    middlewares.use((request, response, next) => isForeign(request) ? void response.writeHead(403).end() : next())
    httpServer?.prependListener('upgrade', (request, socket) => {
      if (!isForeign(request))
        return
      // Without its address and headers, the other listeners ignore the request.
      Object.assign(request, { url: '/', headers: {} })
      socket.destroy()
    })
  },
}

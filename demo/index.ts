import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { once } from 'node:events'
import { SMS_CODE, testUsers } from './areas/account/people'
import { homeOf } from './areas/home/world'
import { demoServer } from './server'

/** A demo backend with a fresh world. No pop-up covers the home page until a test allows it. */
function quietDemo(options?: Parameters<typeof demoServer>[0]) {
  const demo = demoServer(options)
  homeOf(demo.world).interrupts = false
  return demo
}

/** Starts a demo backend on a free port. */
export async function startDemo(options?: Parameters<typeof demoServer>[0]) {
  const { server, webSockets, ...inside } = quietDemo(options)
  await once(server.listen(0, '127.0.0.1'), 'listening')
  /** Breaks all connections, like a network that fails for a moment. */
  function dropConnections() {
    webSockets.clients.forEach(client => client.terminate())
    server.closeAllConnections()
  }
  return {
    ...inside,
    dropConnections,
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop() {
      dropConnections()
      server.close()
    },
  }
}

export type Demo = Awaited<ReturnType<typeof startDemo>>

/** Serves the built app in the folder to people, phones in the network included: at this port, or at the next free one. */
export async function openDemo(app: string, port = 3000): Promise<Server> {
  const { server } = quietDemo({ app })
  try {
    await once(server.listen(port), 'listening')
    return server
  }
  catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE')
      throw error
    return openDemo(app, port + 1)
  }
}

export const loginHelp = `
Log in with one of these mobiles, the picture code that the page shows, and the SMS code ${SMS_CODE}:
${testUsers.map(({ mobile, about }) => `  ${mobile}  ${about}`).join('\n')}
`

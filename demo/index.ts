import type { AddressInfo } from 'node:net'
import { once } from 'node:events'
import { SMS_CODE, testUsers } from './areas/account/people'
import { demoServer } from './server'

/** Starts a demo backend, with a fresh world, on a free port. */
export async function startDemo(options?: Parameters<typeof demoServer>[0]) {
  const server = demoServer(options).listen(0, '127.0.0.1')
  await once(server, 'listening')
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop() {
      server.closeAllConnections()
      server.close()
    },
  }
}

export const loginHelp = `
Log in with one of these mobiles, the picture code that the page shows, and the SMS code ${SMS_CODE}:
${testUsers.map(({ mobile, about }) => `  ${mobile}  ${about}`).join('\n')}
`

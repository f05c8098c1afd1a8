/** Serves the demo's build of the app with the demo backend, until Ctrl-C. */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { networkInterfaces } from 'node:os'
import process from 'node:process'
import { builds, ensureBuild } from './builds.mjs'
import { fail, loadDemo } from './setup.mjs'

const { loginHelp, openDemo } = await loadDemo()
for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, () => process.exit())

if (!await ensureBuild(builds.browser, build))
  fail('The app could not be built: see the message above.')
const { port } = (await openDemo(builds.browser.folder)).address()
// An error over one visitor's message must not end the server for the others.
process.on('uncaughtException', console.error)
console.log(loginHelp)
console.log(`  Local:   http://localhost:${port}`)
for (const { address, family, internal } of Object.values(networkInterfaces()).flat()) {
  if (family === 'IPv4' && !internal)
    console.log(`  Network: http://${address}:${port}`)
}

async function build(command, settings) {
  console.log('Building the app, which takes about a minute …')
  const start = Date.now()
  const child = spawn(command, { shell: true, stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, ...settings } })
  process.on('exit', () => child.kill())
  const [code] = await once(child, 'exit')
  if (code === 0)
    console.log(`Built in ${Math.round((Date.now() - start) / 1000)} s.`)
  return code === 0
}

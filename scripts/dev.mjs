/** Serves the app from its sources with hot reload, and the demo backend behind it, to this machine alone. */
import { spawn } from 'node:child_process'
import process from 'node:process'
import { fail, loadDemo } from './setup.mjs'

const { loginHelp, startDemo } = await loadDemo()
const { url } = await startDemo()
console.log(loginHelp)

const app = spawn(process.execPath, ['node_modules/@dcloudio/vite-plugin-uni/bin/uni.js', '--mode', 'demo'], {
  stdio: 'inherit',
  env: { ...process.env, DEMO_BACKEND: url },
})
app.on('exit', code => code ? fail('The app could not be served: see the message above.') : process.exit())
process.on('exit', () => app.kill())
for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, () => process.exit())

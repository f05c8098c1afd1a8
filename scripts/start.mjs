/** Serves the app with its demo backend, until Ctrl-C. */
import { spawn } from 'node:child_process'
import process from 'node:process'
import { fail, installPackages } from './setup.mjs'

installPackages()
const { tsImport } = await import('tsx/esm/api')
await tsImport('./pages.ts', import.meta.url)
const { loginHelp, startDemo } = await tsImport('../demo/index.ts', import.meta.url)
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

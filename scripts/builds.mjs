/** The demo's builds: `npm test` tests both, `npm start` serves the one for the browser. */
import { existsSync, readdirSync, statSync, utimesSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

export const builds = {
  browser: { folder: 'dist/test', command: 'uni build --mode demo', settings: {} },
  phone: { folder: 'dist/phone', command: 'uni build -p app --mode demo', settings: { VITE_HOST: 'http://backend.test' } },
}

/** Makes a build unless it is current. `run` takes the command and its settings, and tells whether it succeeded. */
export async function ensureBuild({ folder, command, settings }, run) {
  // Written last, so that a build that was broken off counts as none.
  const stamp = join(folder, 'built')
  if (isCurrent(stamp))
    return true
  const start = new Date()
  const isBuilt = await run(command, { UNI_OUTPUT_DIR: folder, ...settings })
  if (isBuilt) {
    writeFileSync(stamp, '')
    // A file that was saved during the build may be missing in it.
    utimesSync(stamp, start, start)
  }
  return isBuilt
}

function isCurrent(stamp) {
  const sources = ['package-lock.json', 'vite.config.mts', 'scripts/keptPages.ts', 'scripts/onePhoneFile.ts', 'scripts/pages.ts', 'index.html', '.env.demo', ...filesIn('src').filter(file => file !== 'src/pages.json')]
  return existsSync(stamp) && sources.every(file => statSync(file).mtimeMs < statSync(stamp).mtimeMs)
}

export function filesIn(folder) {
  return [folder, ...readdirSync(folder, { recursive: true }).map(file => join(folder, file).replaceAll('\\', '/'))]
}

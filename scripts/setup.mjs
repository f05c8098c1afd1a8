/** What the commands need first. No package may be installed yet, so this file uses Node.js alone. */
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import process from 'node:process'

/** Ends the command with one line that tells what to do. */
export function fail(message) {
  console.error(`\n${message}`)
  process.exit(1)
}

/** Installs what the lock file lists, when any of it is missing or of another version. */
export function installPackages() {
  if (packagesAreCurrent())
    return
  console.log('Installing packages …')
  if (!succeeds('npm ci --no-audit --no-fund --loglevel=error'))
    fail('The packages could not be installed: see the message of npm above.')
}

/** The demo backend's module, once all that it needs is there. */
export async function loadDemo() {
  installPackages()
  const { tsImport } = await import('tsx/esm/api')
  await tsImport('./pages.ts', import.meta.url)
  return tsImport('../demo/index.ts', import.meta.url)
}

function packagesAreCurrent() {
  try {
    const [wanted, present] = ['package-lock.json', 'node_modules/.package-lock.json'].map(file => JSON.parse(readFileSync(file, 'utf8')).packages)
    return Object.entries(wanted).every(([path, { version, optional }]) => !path || optional || present[path]?.version === version)
  }
  catch {
    return false
  }
}

/** The path of Chromium or Chrome. Where there is none, Debian's package is installed, if this user may do that. */
export function findChromium() {
  const path = process.env.CHROMIUM_PATH || installedChromium() || (installChromium() && installedChromium())
  if (!path || !existsSync(path))
    fail(`No Chromium ${process.env.CHROMIUM_PATH ? `at ${path}` : 'found'}: install Chromium or Chrome, or set CHROMIUM_PATH to where it is.`)
  return path
}

function installedChromium() {
  const { PATH = '', HOME, LOCALAPPDATA, PROGRAMFILES, 'PROGRAMFILES(X86)': PROGRAMFILES_X86 } = process.env
  // The headless shell comes first: tests take half the time with it.
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  const places = {
    darwin: ['', HOME].flatMap(home => ['Google Chrome', 'Chromium'].map(name => `${home}/Applications/${name}.app/Contents/MacOS/${name}`)),
    win32: [PROGRAMFILES, PROGRAMFILES_X86, LOCALAPPDATA].flatMap(folder => ['Google/Chrome', 'Chromium'].map(name => `${folder}/${name}/Application/chrome.exe`)),
  }
  return [...names.flatMap(name => PATH.split(delimiter).map(folder => join(folder, name))), ...places[process.platform] ?? []].find(existsSync)
}

function installChromium() {
  const sudo = process.getuid?.() === 0 ? '' : 'sudo -n '
  if (process.platform !== 'linux' || !succeeds(`${sudo}apt-get --version`, 'ignore'))
    return false
  console.log('Installing Chromium …')
  return succeeds(`${sudo}apt-get update -qq && ${sudo}apt-get install -y -qq --no-install-recommends chromium-headless-shell`, ['ignore', 'ignore', 'inherit'])
}

function succeeds(command, stdio = 'inherit') {
  return spawnSync(command, { shell: true, stdio }).status === 0
}

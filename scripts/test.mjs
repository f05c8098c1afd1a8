/** Runs all checks; with words (`npm test -- cart`), only the tests that have one of them in their file's path. */
import { spawn } from 'node:child_process'
import process from 'node:process'
import { stripVTControlCharacters } from 'node:util'
import { builds, ensureBuild, filesIn } from './builds.mjs'
import { fail, findChromium, installPackages } from './setup.mjs'

const words = process.argv.slice(2)
const tests = filesIn('tests').filter(file => file.endsWith('.test.ts') && (!words.length || words.some(word => file.includes(word))))
const ruleTests = tests.filter(file => file.startsWith('tests/rules/'))
const appTests = tests.filter(file => file.startsWith('tests/app/'))
const phoneTests = tests.filter(file => file.startsWith('tests/phone/'))
const needsChromium = appTests.length + phoneTests.length > 0
if (!tests.length)
  fail(`No test file has ${words.join(' or ')} in its path.`)

installPackages()
if (needsChromium)
  process.env.CHROMIUM_PATH = findChromium()

let passed = 0
let failed = 0

await check('page list', 'tsx scripts/pages.ts')
await Promise.all([
  !words.length && check('types', 'npm run types'),
  !words.length && check('style', 'eslint --cache .'),
  ruleTests.length && check('rules', `vitest run ${ruleTests.join(' ')}`),
  needsChromium && checkApp(),
])
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failed ? 1 : 0

/** Makes the builds that are not current, and runs their tests. */
async function checkApp() {
  const built = await Promise.all([appTests.length && build('browser'), phoneTests.length && build('phone')])
  if (!built.includes(false))
    await check('app', `playwright test ${[...appTests, ...phoneTests].join(' ')}`)
}

function build(name) {
  return ensureBuild(builds[name], (command, settings) => check(`${name} build`, command, settings))
}

/** Runs a command, shows what it says and counts its tests; a command that fails without a test counts as one. */
async function check(name, command, settings = {}) {
  const start = Date.now()
  const colour = process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }
  const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'], env: { ...process.env, ...colour, ...settings } })
  // The app's tests run for minutes, so each one shows at once; the other checks show in one piece.
  const isLong = name === 'app'
  let output = ''
  for (const stream of [child.stdout, child.stderr]) {
    stream.setEncoding('utf8').on('data', (text) => {
      output += text
      if (isLong)
        process.stdout.write(text)
    })
  }
  const code = await new Promise(resolve => child.on('close', resolve))

  console.log(`\n— ${name}: ${code ? 'FAILED' : 'passed'} in ${Math.round((Date.now() - start) / 1000)} s`)
  if (!isLong && (code || count(output, 'passed')))
    console.log(output.trimEnd())
  passed += count(output, 'passed')
  failed += count(output, 'failed') || (code ? 1 : 0)
  return !code
}

/** Reads the closing lines of the test runners: "Tests  1 failed | 37 passed (38)", "  3 passed (10s)". */
function count(output, what) {
  return Number(new RegExp(`^ *(?:Tests .*?)?(\\d+) ${what}`, 'm').exec(stripVTControlCharacters(output))?.[1] ?? 0)
}

import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { callTables } from '@/config/callTable'
import { areas } from '../../../demo/areas'
import { isNamed, routesOf } from '../../../demo/routes'

const names = new Set(callTables.flatMap(table => Object.keys(table)))

/** The calls that are named after `api.`, or in quotes within `api[…]`. */
function callsIn(code: string): string[] {
  const uses = code.match(/\bapi(?:\s*\.\w+|\[.*?\])/g) ?? []
  return uses.flatMap(use => use.split(/\W+/)).filter(word => names.has(word))
}

it('the demo backend answers every call that the app makes', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(file => /\.(?:ts|vue)$/.test(file))
  const made = new Set(files.flatMap(file => callsIn(readFileSync(`src/${file}`, 'utf8'))))
  const answered = [...routesOf(areas).values()].filter(({ answer }) => answer)

  expect([...made]).toEqual(expect.arrayContaining(['addOrder', 'editFullGiftActive']))
  expect([...made].filter(name => !answered.some(route => isNamed(route, name)))).toEqual([])
})

import { Linter } from 'eslint'
import { expect, it } from 'vitest'
import { lateNavigation } from '../../../scripts/lateNavigation.mjs'

it.each([
  ['function tap() { openPage("/a") }', 0],
  ['async function tap() { await save(); openPage("/a") }', 1],
  ['async function tap() { await save(); goOn(() => openPage("/a")) }', 0],
  ['async function tap() { openCart(await save()) }', 1],
  ['save().finally(goBack)', 1],
  ['setTimeout(() => relaunch("/a"), 100)', 1],
  ['timers.after(1000, close); function close() { goBack() }', 1],
  ['run(save, { after: () => leave(goBack) })', 0],
  ['run(save, { after: openCart })', 1],
  ['async function tap() { await save(); exchangeCurrentRole(2) }', 1],
  ['async function tap() { await save(); openCart() } function openCart() { shown = true }', 0],
])('the lint rule on late navigation reads: %s', (code, found) => {
  const plugins = { app: { rules: { late: lateNavigation } } }
  expect(new Linter().verify(code, { plugins, rules: { 'app/late': 'error' } } as Linter.Config)).toHaveLength(found)
})

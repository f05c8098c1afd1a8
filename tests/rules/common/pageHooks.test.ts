import { Linter } from 'eslint'
import { expect, it } from 'vitest'
import { pageHooks } from '../../../scripts/pageHooks.mjs'

it.each([
  ['import { forget } from "./a"; onUnload(forget)', 1],
  ['import { a } from "./a"; onUnload(a.forget)', 1],
  ['import { forget } from "./a"; onUnload(() => forget())', 0],
  ['function forget() {} export function useA() { onHide(forget) }', 1],
  ['export function useA() { const forget = () => {}; onHide(forget) }', 0],
])('the lint rule on the functions of page hooks reads: %s', (code, found) => {
  const plugins = { app: { rules: { hooks: pageHooks } } }
  expect(new Linter().verify(code, { plugins, rules: { 'app/hooks': 'error' } } as Linter.Config)).toHaveLength(found)
})

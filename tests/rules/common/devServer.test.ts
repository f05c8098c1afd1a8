import { expect, it } from 'vitest'
import { CALL } from '../../../scripts/devServer'

it.each([
  '/',
  '/?link=tqyx://pages/cart/cart%3Fid%3D3',
  '/src/pages/cart/cart.vue?vue&type=style&index=0&scoped=7d5c1e3a&lang.scss',
  '/node_modules/.vite/deps/@qiun_ucharts.js?v=3ab2f1c0',
  '/static/logo.svg?import',
  '/@id/__x00__plugin-vue:export-helper',
])('the dev server gives out %s', path => expect(path).not.toMatch(new RegExp(CALL)))

it.each([
  '/dorvbiz/restaurant/getBdInfo/R0001?noTip=true',
  '/@fs/etc/hosts?import&raw??',
  '/.env.production.local?raw',
  '/src/../.env.production.local?raw',
  '/src/%2e%2e/.env.production.local?raw',
  '/src/main.ts?/../../.env.production.local',
  '/src/main.ts#/.env.production.local',
  '/?import&raw',
  'http://localhost/@fs/etc/hosts?raw',
])('and leaves %s to the backend', path => expect(path).toMatch(new RegExp(CALL)))

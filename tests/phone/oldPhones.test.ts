import { readdirSync, readFileSync } from 'node:fs'
import { APP } from './device'
import { expect, sessionOf, test } from './support'

test('the assistant greets in a web view that remembers no heights', async ({ phone, request }) => {
  await phone.start({ lifeData: await sessionOf(request, '13800000002') })
  await phone.run(`uni.reLaunch({ url: '/pages/chat/vchat' })`)
  await expect.poll(() => phone.route).toBe('/pages/chat/vchat')
  await expect((await phone.view()).getByText('老板，您好！')).toBeVisible()
})

test('no pattern looks behind, which would keep iPhones before 16.4 from reading the whole file', () => {
  const scripts = readdirSync(APP).filter(name => name.endsWith('.js'))
  expect(scripts.filter(name => /\(\?<[=!]/.test(readFileSync(`${APP}/${name}`, 'utf8')))).toEqual([])
})

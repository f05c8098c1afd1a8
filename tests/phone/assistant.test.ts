import type { AddressInfo } from 'node:net'
import type { Phone } from './shell'
import { Buffer } from 'node:buffer'
import { createServer } from 'node:http'
import { WebSocketServer } from 'ws'
import { ImService, withAppId } from '../app/chat/imService'
import { answers, ask, SHOP_BUYER } from '../app/chat/support'
import { expect, sessionOf, test } from './support'

/** Lets the app use the IM service's own SDK, whose hosts are all played by an `ImService`. */
function withRealSdk(phone: Phone) {
  const im = new ImService()
  const server = createServer((request, response) => request.resume().on('end', () => response.end())).listen().unref()
  new WebSocketServer({ server }).on('connection', (socket) => {
    im.transmit = text => socket.send(Buffer.from(text))
    socket.on('message', data => im.take(String(data)))
  })
  const { reachable } = phone
  phone.reachable = url => reachable(url).replace(/^https?:\/\/(?!127)[^/]+/, `http://127.0.0.1:${(server.address() as AddressInfo).port}`)
  phone.patch = withAppId
  return im
}

test('with the IM service\'s own SDK a phone asks, sends a photo, and asks again after a while without a network', async ({ phone, request }) => {
  test.slow()
  const im = withRealSdk(phone)
  await phone.start({ lifeData: await sessionOf(request, SHOP_BUYER) })
  await phone.rest()
  await phone.run(`uni.navigateTo({ url: '/pages/chat/vchat' })`)
  await expect.poll(() => phone.route).toBe('/pages/chat/vchat')
  const page = await phone.view()

  await ask(page, '有土豆吗')
  await expect.poll(() => im.sent()).toHaveLength(1)
  im.say({ vchat: 1, kind: 'end', content: '有，黄心土豆。' })
  await expect(answers(page)).toContainText('有，黄心土豆。')

  await page.getByLabel('更多').tap()
  await page.getByText('相册').tap()
  await expect(page.locator('.attachments image, .attachments uni-image').first()).toBeVisible()
  await page.getByLabel('发送', { exact: true }).tap()
  await expect.poll(() => im.sent().at(-1).MsgBody).toMatchObject([{ MsgType: 'TIMImageElem' }])
  im.say({ vchat: 1, kind: 'end', content: '这是土豆。' })
  await expect(answers(page).first()).toContainText('这是土豆。')

  phone.sockets.loseNetwork()
  await expect(page.locator('.status-chip')).toContainText('重连中')
  phone.sockets.findNetwork()
  phone.takeCall()
  await ask(page, '多少钱')
  await expect.poll(() => im.sent().at(-1).MsgBody).toMatchObject([{ MsgContent: { Text: '多少钱' } }])
  im.say({ vchat: 1, kind: 'end', content: '三元。' })
  await expect(answers(page).first()).toContainText('三元。')
})

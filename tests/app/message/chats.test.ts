import type { Page } from '@playwright/test'
import { adviserTalksOf } from '../../../demo/areas/message/adviser'
import { inboxesOf } from '../../../demo/areas/message/inbox'
import { ordersOf } from '../../../demo/areas/order/world'
import { OrderState } from '../../../src/models/order/order'
import { agree, button, pickFiles, picture, press, told, topSheet } from '../gestures'
import { expect, storeState, test } from '../support'
import { openAsShop, word } from './support'

const DRIVER_CHAT = '/pages/msg/chat/chat?id=p2p-driver-13700000003&title=司机'

const line = (page: Page, text: string) => page.locator('.chat-line', { hasText: text })

async function say(page: Page, text: string) {
  await page.locator('.chat-input input').fill(text)
  await press(page, '发送')
}

test('the driver gets text, a picture and the order that was asked about, and answers', async ({ page, backend }) => {
  const order = ordersOf(backend.world).find(({ state, buyer, driver }) => state === OrderState.Shipped && driver && buyer.relationCode === 'R0001')!
  async function openChat() {
    await word(page, '联系司机').click()
    await word(page, '在线联系司机').click()
    await expect(page.locator('.chat-input')).toBeVisible()
  }

  await openAsShop(page, `/pages/order/orderInfo?id=${order.id}`)
  await openChat()
  await expect(button(page, '发送订单')).toBeHidden()
  await say(page, '几点到？')
  await expect(line(page, '几点到？')).toContainText('已读')
  await page.getByLabel('更多').click()
  await pickFiles([word(page, '相册')], picture('door.png'))
  await expect(line(page, '照片看到了')).toBeVisible()

  await page.goBack()
  await word(page, '联系客服').click()
  await word(page, '取消').click()
  await openChat()
  await press(page, '发送订单')
  await expect(line(page, `编号:${order.bookCode}`)).toBeVisible()
  await expect(line(page, '这一单我看到了')).toBeVisible()
  await expect(button(page, '发送订单')).toBeHidden()
})

test('a report and a block reach the service; a refused text waits to be sent again', async ({ page, backend }) => {
  const menu = page.locator('.uni-page-head-ft .uni-page-head-btn')
  await openAsShop(page, DRIVER_CHAT)
  await expect(line(page, '货放在后厨门口了')).toBeVisible()
  const inbox = inboxesOf(backend.world).get('im-13800000002')!

  await menu.click()
  await word(page, '举报用户').click()
  await word(page, '不实信息').click()
  await press(topSheet(page), '举报')
  await told(page, '举报成功')
  expect(inbox.reports).toEqual([{ account: 'driver-13700000003', list: ['不实信息'], comment: '' }])

  await menu.click()
  await word(page, '拉黑用户').click()
  await agree(page)
  await expect.poll(() => inbox.blocked.size).toBe(1)
  await say(page, '还在吗')
  await expect(page.getByLabel('重新发送')).toBeVisible()

  inbox.blocked.clear()
  await page.reload()
  await page.getByLabel('重新发送').click()
  await expect(line(page, '还在吗')).toContainText('已读')
})

test('one voice message plays at a time', async ({ page, backend }) => {
  await openAsShop(page, DRIVER_CHAT)
  await expect(page.locator('.voice')).toBeVisible()
  const inbox = inboxesOf(backend.world).get('im-13800000002')!
  const { sessionId, type, attach, ext } = inbox.messages.find(({ type }) => type === 'audio')!
  inbox.receive(sessionId, { type, attach, ext })
  await expect(page.locator('.voice')).toHaveCount(2)
  for (const n of [0, 1]) {
    const voice = page.locator('.voice').nth(n)
    await voice.click()
    await expect(voice.locator('.playing')).toBeVisible()
  }
  expect(await page.locator('.playing').count()).toBe(1)
})

test('calls are placed, and declined by the ids of their invitation', async ({ page }) => {
  await openAsShop(page, DRIVER_CHAT)
  await line(page, '通话时长 00:42').getByText('通话时长').click()
  await expect(page.locator('.status')).toHaveText(/00:0[1-9]/)
  await word(page, '挂断').click()
  await expect(line(page, '通话时长')).toHaveCount(2)

  await say(page, '回电')
  await agree(page, '拒绝')
  await expect(line(page, '已拒绝')).toBeVisible()
})

test('the adviser\'s messages from during a break show once each', async ({ page, backend }) => {
  await openAsShop(page, '/pages/chat/chat')
  await expect(line(page, '采买清单')).toBeVisible()
  await say(page, '{"a":1}')
  await expect(line(page, '{"a":1}')).toContainText('已读')
  await expect(page.locator('.chat-line')).toHaveCount(4)

  const [talk] = adviserTalksOf(backend.world).values()
  talk.socket!.terminate()
  talk.socket = undefined
  for (let n = 0; n < 45; n++)
    talk.say(1, `第${n}条`)
  await expect(page.locator('.chat-line')).toHaveCount(49)
  await expect(line(page, '{"a":1}')).toHaveCount(1)
})

test('a help order is changed and taken to the checkout', async ({ page, backend }) => {
  const row = (name: string) => page.locator('.line:visible', { hasText: name })
  await openAsShop(page, '/pages/chat/chat')
  await page.locator('.purchase').click()
  await expect(button(page, '去结算(34)')).toBeVisible()

  await row('三黄鸡').locator('.count').click()
  await topSheet(page).locator('input').fill('0')
  await press(topSheet(page), '确定')
  await expect(button(page, '去结算(31)')).toBeVisible()
  await row('三黄鸡').locator('.minus').click()
  await expect(row('三黄鸡')).toBeHidden()

  await press(page, '添加商品')
  await page.locator('.search-field input').fill('上海青')
  await page.keyboard.press('Enter')
  await press(page, '选规格')
  await page.locator('.norm .plus').first().click()
  await expect(page.locator('.norm').first().locator('.wd-badge__content')).toHaveText('1')
  await page.locator('.search-field input').fill('')
  await expect(page.locator('.norm')).toHaveCount(0)
  await page.goBack()
  await button(page, '去结算(31)').click()

  await expect(page).toHaveURL(/sureOrder/)
  const { wareList, wareNum } = (await storeState(page)).sureOrderData!
  expect([wareNum, wareList.length, wareList.some(({ id }) => id)]).toEqual([31, 3, false])
  expect((await backend.calls('help_order_item_add')).map(({ amount }) => amount)).toEqual([1, 0, 1])
})

test('a help order with a line without a price doesn\'t reach the checkout', async ({ page, backend }) => {
  await backend.trouble({ name: 'help_order_item', times: Infinity, body: { code: 0, data: [{ id: 1, productName: '土豆', amount: '2', truePrice: null }] } })
  await openAsShop(page, '/pages/chat/chatOrder?code=HR0001')
  await button(page, '去结算(2)').click()
  await told(page, '商品（土豆）暂无价格，请刷新后重试')
  expect((await storeState(page)).sureOrderData).toBeUndefined()
})

test('a voice message goes out unless the finger is lifted in the cancel band', async ({ page, backend }) => {
  const bar = page.locator('.hold')
  const touch = (type: string, clientY: number) => bar.dispatchEvent(type, { touches: [{ identifier: 0, clientY }], changedTouches: [{ identifier: 0, clientY }] })
  async function speak(liftAt: number, hint: string) {
    await expect(async () => {
      await touch('touchstart', 800)
      await expect(bar).toContainText('说话中...', { timeout: 3000 })
    }).toPass()
    await touch('touchmove', liftAt)
    await expect(bar).toContainText(hint)
    // The browser records in real time.
    await page.waitForTimeout(3500)
    await touch('touchend', liftAt)
    await expect(bar).toContainText('按住说话')
  }

  await openAsShop(page, DRIVER_CHAT)
  await page.getByLabel('语音').click()
  await speak(400, '松开取消')
  await speak(600, '滑动到此取消')
  await expect(line(page, '语音听到了')).toBeVisible()
  expect(await backend.calls('imUpload')).toHaveLength(1)
})

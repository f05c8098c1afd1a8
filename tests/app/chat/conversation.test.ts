import type { Page } from '@playwright/test'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { button } from '../gestures'
import { expect, rest, storeState, test } from '../support'
import { answers, ask, openAssistant, withoutAnchors } from './support'

const LONG = Array.from({ length: 60 }, (_, n) => `第${n + 1}段：今天的菜很新鲜。`).join('\n\n')

async function openDrawer(page: Page) {
  await page.getByLabel('会话列表').tap()
  await expect(page.getByText('叶菜怎么存放更新鲜？').last()).toBeVisible()
}

async function longPress(page: Page, selector: string) {
  const target = page.locator(selector).first()
  await target.hover()
  const { x, y } = (await target.boundingBox())!
  const session = await page.context().newCDPSession(page)
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 10 }] })
  await expect(page.locator('uni-modal, .uni-actionsheet_toggle').filter({ visible: true })).toBeVisible()
  await session.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] })
}

test('an answer streams into one record, is set as markdown, and is there again after a restart', async ({ page, backend }) => {
  const { mailbox } = await openAssistant(page, backend)
  await page.getByText('深度思考').tap()
  await page.getByText('陪你聊聊天').tap()
  await expect(answers(page).getByLabel('重新生成')).toBeVisible()
  await expect(answers(page)).toHaveCount(1)
  await expect(answers(page).locator('table')).toContainText('300g*1份')
  await expect(answers(page)).toContainText('备货建议：按 30~50 份准备。')
  await expect.poll(async () => (await storeState(page)).imUnreadCount).toBe(0)
  expect(JSON.parse(String(mailbox.messages[0].cloudCustomData))).toMatchObject({ appId: 'kelvar', relationCode: 'R0001' })

  await page.reload()
  await expect(answers(page)).toHaveCount(1)
  await expect(page.locator('.user-bubble')).toHaveText('规划生活，推荐吃喝玩乐')
  expect(await backend.calls('getChatHistory')).toEqual([])
  const logged = JSON.stringify(await backend.calls('loginfo'))
  expect(logged).toContain('request_sent')
  expect(logged).not.toContain((await storeState(page)).tokenData!.token)
})

for (const anchors of [true, false]) {
  test(`the list follows a growing answer, unless the user has scrolled up${anchors ? '' : ', also where the browser holds no place by itself'}`, async ({ page, backend }) => {
    if (!anchors)
      await page.addInitScript(withoutAnchors)
    const { agent } = await openAssistant(page, backend)
    agent.script = LONG
    await ask(page, '讲讲')
    await expect(page.getByText('第60段')).toBeInViewport()

    agent.script = LONG.replace(/段/g, '节')
    agent.pace.next = 15
    await ask(page, '再讲讲')
    await expect(page.getByText('第3节')).toBeVisible()
    await page.mouse.move(200, 400)
    await page.mouse.wheel(0, -1500)
    await expect(page.getByLabel('回到底部')).toBeVisible()
    const read = page.getByText('第30段')
    const { y } = (await read.boundingBox())!
    await expect(page.getByText('第60节')).toBeAttached({ timeout: 20_000 })
    await expect.poll(async () => (await read.boundingBox())!.y).toBeCloseTo(y, -1)
    await page.getByLabel('回到底部').tap()
    await expect(page.getByText('第60节')).toBeInViewport()
  })
}

test('a failure is told once; an empty text and a second question while one waits are refused', async ({ page, backend }) => {
  const { agent } = await openAssistant(page, backend)
  await page.getByLabel('发送', { exact: true }).tap()
  await expect(page.getByText('内容不能为空')).toBeVisible()
  await ask(page, '模拟故障')
  await expect(answers(page)).toHaveText(['发送失败，请稍后重试'])

  agent.pace.first = 60_000
  await longPress(page, '.user-bubble')
  await page.getByText('取消', { exact: true }).filter({ visible: true }).tap()
  await ask(page, '你好')
  await page.getByText('推荐商品').tap()
  await expect(page.getByText('请等待,在思考中...')).toBeVisible()
  await page.getByText('停止').tap()
  await expect(page.getByText('我看看哈')).toBeHidden()
})

test('the answer to a stopped question takes nothing from the next one\'s, and pays nothing by itself', async ({ page, backend }) => {
  const { agent } = await openAssistant(page, backend)
  agent.pace.first = 2000
  await page.getByText('去支付', { exact: true }).tap()
  await page.getByText('停止').tap()
  await ask(page, '你好')
  await expect(button(page, '立即支付')).toBeVisible()
  await expect(answers(page)).toHaveText([/我可以帮您/])
  await expect(page.locator('.message-row').filter({ has: page.locator('*') }).first()).toContainText('我可以帮您')
  await rest(page)
  expect(await backend.calls('payBook')).toEqual([])
})

test('the user queues, talks to a human, ends that and is asked for a rating', async ({ page, backend }) => {
  const { agent, mailbox } = await openAssistant(page, backend)
  agent.pace.first = 400
  await ask(page, '转人工')
  await expect(page.getByText(/排队中（第 \d 位）/)).toBeVisible()
  await expect(page.getByText('人工客服已接入')).toBeVisible()
  await ask(page, '土豆少了两斤')
  await expect(answers(page).first()).toContainText('已经帮您记下了')

  await page.reload()
  await expect(answers(page).first()).toContainText('已经帮您记下了')
  await page.locator('.status-chip', { hasText: '人工客服服务中' }).getByText('结束').tap()
  await expect(page.locator('.status-chip')).toHaveText('会话已结束，发送消息将开始新会话')
  expect(mailbox.signals.filter(({ src }) => src === '27')).toHaveLength(1)
  await ask(page, '你好')
  await expect(answers(page).first()).toContainText('我可以帮您')
  await expect(page.locator('.status-chip')).toBeHidden()
})

test('who goes elsewhere while queuing finds that a person has taken over', async ({ page, backend }) => {
  const { agent, mailbox } = await openAssistant(page, backend, undefined, { fromTab: true })
  agent.pace.first = 500
  await ask(page, '转人工')
  await expect(page.getByText('排队中')).toBeVisible()
  await page.getByLabel('返回').tap()
  await expect.poll(() => mailbox.desk).toBe('seat')
  await page.getByText('找Orsie').tap()
  await expect(page.getByText('人工客服服务中')).toBeVisible()
})

test('leaving a conversation takes nothing of its answer along; each is found again, and can be deleted', async ({ page, backend }) => {
  const { agent, mailbox } = await openAssistant(page, backend)
  agent.pace.first = 2500
  await ask(page, '你好')
  await openDrawer(page)
  await page.getByText('叶菜怎么存放更新鲜？').tap()
  await expect.poll(() => mailbox.messages.at(-1)!.payload.data, { timeout: 15_000 }).toContain('"end"')
  // The conversation lies several pages back in IM's one history.
  for (let n = 0; n < 40; n++)
    mailbox.keep('in', ImType.Text, { text: '别的会话' }, '{"conversationId":"other"}')
  await expect(answers(page)).toHaveText([/叶菜不要洗/])

  await openDrawer(page)
  await page.getByLabel('打开会话').tap()
  await expect(answers(page)).toHaveText([/我可以帮您/])
  expect(await backend.calls('getChatHistory')).toHaveLength(1)

  await openDrawer(page)
  await longPress(page, '.session.current')
  await expect(page.getByText('确定要删除此"你好"会话吗？')).toBeVisible()
  await page.getByText('确定', { exact: true }).tap()
  await expect(page.locator('.session')).toHaveCount(2)
  await expect(answers(page)).toHaveText([/叶菜不要洗/])
})

test('a message of another conversation opens it with its history, once the screen is shown; only a live link opens, and only a known page', async ({ page, backend }) => {
  const { agent, mailbox } = await openAssistant(page, backend)
  agent.script = '{"openpage":{"path":"https://foreign.test/","name":"坏链接"}}'
  await ask(page, '打开')
  await page.getByText('坏链接').tap()
  agent.script = undefined
  agent.pace.first = 1500
  await ask(page, '我的优惠券')
  await expect(page).toHaveURL(/myCoupons/)

  mailbox.deliver(ImType.Text, { text: '您的退款已到账' }, { conversationId: 'other' })
  await expect.poll(() => page.evaluate(code => localStorage.getItem(`vchat-pendingConvId-${code}`), mailbox.userCode)).toBe('other')
  await page.goBack()
  await expect(answers(page)).toHaveText(['您的退款已到账'])
  mailbox.deliver(ImType.Text, { text: '优惠券快到期了' })
  await expect(answers(page)).toHaveText(['优惠券快到期了'])
  await expect(page.locator('.user-bubble')).toHaveText(['我的优惠券', '打开'])

  const link = '{"openpage":{"path":"/pages/coupons/myCoupons","name":"优惠券"}}'
  const growing = mailbox.deliver(ImType.Stream, { markdown: '{' }, { conversationId: 'other' })
  await expect(answers(page).last()).toHaveText('您的退款已到账')
  await rest(page)
  mailbox.modify(growing, { markdown: link, isStreamEnded: true })
  await expect(page.getByText('打开页面：优惠券')).toBeVisible()
  await rest(page)
  await expect(page).toHaveURL(/vchat/)
})

test('after a log-in elsewhere the screen says so and connects again when asked', async ({ page, backend }) => {
  const { mailbox } = await openAssistant(page, backend)
  await expect.poll(() => mailbox.signals.length).toBe(1)
  // The app's own check after its start would connect by itself.
  await expect.poll(async () => (await backend.calls('addAction')).length).toBeGreaterThan(1)
  await ask(page, '你好')
  await expect(answers(page).getByLabel('重新生成')).toBeVisible()
  mailbox.kick('multipleDevice')
  await page.locator('.status-chip', { hasText: '账号在其他设备登录' }).getByText('重连').tap()
  await expect(page.locator('.status-chip')).toBeHidden()
})

test('a keyboard of which only the visible area tells hides neither the input nor the field of a card', async ({ page, backend }) => {
  await openAssistant(page, backend)
  const { height } = page.viewportSize()!
  const cover = (pixels: number) => page.evaluate((pixels) => {
    Object.defineProperty(visualViewport, 'height', { value: innerHeight - pixels, configurable: true })
    visualViewport!.dispatchEvent(new Event('resize'))
  }, pixels)
  const inputBottom = () => page.locator('.input-bar').evaluate(bar => Math.round(bar.getBoundingClientRect().bottom))
  for (const pixels of [320, 0, 280]) {
    await cover(pixels)
    await expect.poll(inputBottom).toBe(height - pixels)
  }

  await cover(0)
  await expect.poll(inputBottom).toBe(height)
  await page.getByText('展开').tap()
  const claim = page.locator('.product-claim').first()
  await button(claim, '发起售后').tap()
  const description = claim.locator('textarea')
  await description.click()
  await cover(320)
  await expect.poll(inputBottom).toBe(height - 320)
  await expect(description).toBeInViewport({ ratio: 1 })

  // The keyboard stays open from one field to the next, and nobody tells of it again.
  await page.locator('.input-bar textarea').click()
  await description.click()
  await rest(page)
  expect(await inputBottom()).toBe(height - 320)
})

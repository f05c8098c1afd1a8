import type { Locator, Page } from '@playwright/test'
import { casesOf } from '../../../demo/areas/afterSale/world'
import { shelfOf } from '../../../demo/areas/cart/world'
import { amountsOf } from '../../../demo/areas/order/world'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { OrderState } from '../../../src/models/order/order'
import { buyers, cashier, fillCart, placedOrders } from '../checkout/support'
import { button, pickFiles, told } from '../gestures'
import { latestOrder } from '../order/support'
import { expect, rest, storeState, test } from '../support'
import { answers, ask, openAssistant } from './support'

const yuan = (fen: number) => `¥${(fen / 100).toFixed(2)}`
const payAnswer = (bookCode: string) => `<card content-type="json" action="openPay">{"bookCode":"${bookCode}","waitPayPrice":1,"interfaceType":33}</card>`

async function addProof(page: Page, claim: Locator, title: string) {
  const consent = title === '商品完整图' ? [page.getByText('允许', { exact: true })] : []
  await pickFiles([claim.getByLabel(`上传${title}`), page.getByText('从相册选择'), ...consent])
  await expect(claim.locator('.image-box', { hasText: title }).getByLabel('删除')).toBeVisible()
}

test('a buyer shops, pays, complains and rates by talking; after a restart nothing acts by itself', async ({ page, backend }) => {
  test.slow()
  fillCart(backend, buyers.shop, { 三黄鸡: 8 })
  const { mailbox } = await openAssistant(page, backend)

  await test.step('one after-sale form leaves the welcome in sight', async () => {
    await expect(page.locator('.after-sale-order')).toHaveCount(1)
    await expect(page.getByText('老板，您好！')).toBeInViewport()
  })

  await test.step('potatoes go into the cart', async () => {
    await ask(page, '有土豆吗')
    await answers(page).first().getByText('加入购物车', { exact: true }).first().tap()
    await told(page, '加入购物车成功')
    expect(await backend.calls('addCart')).toMatchObject([{ relationCode: 'R0001', roleCode: 2, productName: expect.stringContaining('土豆'), amount: 1, deliveryType: 2 }])
  })

  await test.step('the cart card leads to an order, whose payment is given up; what has changed in the cart since stays there', async () => {
    await ask(page, '看看购物车')
    await expect(button(page, '去结算(2)')).toBeVisible()
    shelfOf(backend.world, buyers.shop).lines[0].amount = 20
    await button(page, '去结算(2)').tap()
    await expect(page.getByText('请确认订单信息')).toBeVisible()
    await expect.poll(async () => (await storeState(page)).shopCount).toBe(21)
    await page.locator('.pay-option', { hasText: '微信支付' }).tap()
    await rest(page)
    await button(page, '提交订单').tap()
    await cashier(page, '取消')
    expect(shelfOf(backend.world, buyers.shop).lines).toMatchObject([{ amount: 20 }])
    await expect(page.locator('uni-page[data-page="pages/cartPack/waitPay"] uni-page-body')).toContainText('支付')
    await page.goBack()
  })
  const [{ bookCode, bookPrice }] = placedOrders(backend)

  await test.step('the payment card pays, once, and no other card offers it any more', async () => {
    await ask(page, `订单${bookCode}`)
    await expect(button(page, '立即支付')).toHaveCount(1)
    await ask(page, '去支付')
    await cashier(page, '支付')
    await expect(page.locator('.pay-order')).toContainText('待发货')
    await expect(button(page, '立即支付')).toHaveCount(0)
    expect((await backend.calls('payBook')).slice(1)).toMatchObject([{ bookCode, waitPayPrice: bookPrice, interfaceType: 32 }])
  })

  await test.step('the order is shown', async () => {
    await expect(page.locator('.order-detail')).toContainText('土豆')
    await expect(page.locator('.order-detail')).toContainText(`实付金额${yuan(bookPrice)}`)
  })

  await test.step('an after-sale is applied for, with pictures', async () => {
    await ask(page, '申请售后')
    await expect(page.locator('.after-sale-guide')).toContainText('需要上传凭证')
    const form = page.locator('.after-sale-order').first()
    await form.getByText('展开').tap()
    const claim = form.locator('.product-claim', { has: page.locator('uni-button', { hasText: /发起售后|收起/ }) }).first()
    await claim.locator('uni-button').tap()
    await expect(claim.getByText('收起')).toBeInViewport()
    await claim.getByText('不新鲜').tap()
    await claim.getByText('退款').tap()
    await claim.locator('textarea').fill('发芽了')
    await button(page, '提交').tap()
    await told(page, '的商品完整图')
    for (const title of ['商品完整图', '商品标签图', '损坏描述图'])
      await addProof(page, claim, title)
    const accept = await backend.hold('clienteleAfterSale')
    await button(page, '提交').tap()
    // What was typed now would be lost.
    await told(page, '提交中')
    accept()
    await expect(page.locator('.after-sale-result')).toContainText('质量问题-不新鲜')
    expect(casesOf(backend.world).filter(({ description }) => description === '发芽了')).toMatchObject([{ afterSaleTypeChildren: '11', descriptionPic: expect.stringMatching(/^(?!blob:)./) }])
    await form.locator('uni-button', { hasText: '售后详情' }).first().tap()
    await expect(form.locator('.case-detail')).toContainText('售后诉求退款')
  })

  await test.step('a human takes over and is rated', async () => {
    await ask(page, '转人工')
    await expect(page.getByText('我是客服小林')).toBeVisible()
    await ask(page, '我的订单')
    await page.locator('.desk-card').tap()
    await expect(page.locator('uni-page[data-page="pages/order/orderInfo"]')).toContainText(bookCode)
    await page.goBack()
    await page.getByText('结束', { exact: true }).tap()
    await page.locator('.rating .wd-rate__item').nth(3).tap()
    await expect(page.locator('.rating')).toContainText('感谢您的评价')
    expect(mailbox.signals.filter(({ src }) => src === '10')).toMatchObject([{ menuSelected: { id: '104', content: '满意' } }])
  })

  await test.step('the restart', async () => {
    await page.reload()
    await expect(page.locator('.rating')).toContainText('感谢您的评价')
    await expect(page.locator('.after-sale-result')).toContainText('退款')
    await page.getByText('戳我').tap()
    await expect(answers(page).first()).toContainText('条售后记录')
    expect(await backend.calls('payBook')).toHaveLength(2)
  })
})

test('live cards pay the order\'s own amount and dial; from the history they wait for a tap', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Unpaid)
  const { bookPrice } = amountsOf(order)
  const { mailbox } = await openAssistant(page, backend)
  await ask(page, '你好')
  await expect(answers(page).getByLabel('重新生成')).toBeVisible()
  const push = (text: string) => mailbox.deliver(ImType.Text, { text }, { conversationId: mailbox.conversationId })

  push(payAnswer(order.bookCode))
  await cashier(page, '支付失败')
  await expect(page.locator('.pay-order')).toContainText(yuan(bookPrice))
  push('<card action="callService" content-type="text">400-000-0000</card>')
  await page.getByText('允许', { exact: true }).tap()
  await page.getByText('挂断').tap()

  await page.reload()
  await expect(page.getByText('联系专属销售顾问')).toBeVisible()
  await page.locator('.pay-order').getByText('支付宝支付').tap()
  await button(page, '立即支付').tap()
  await cashier(page, '支付')
  await expect(page).toHaveURL(/success\?bookCode=/)
  await expect(page.getByText('挂断')).toBeHidden()
  expect(await backend.calls('payBook')).toMatchObject([{ waitPayPrice: bookPrice, interfaceType: 32 }, { waitPayPrice: bookPrice, interfaceType: 22 }])
})

test('an application tells of an ended session; a product whose application has lost its answer shows the case', async ({ page, backend }) => {
  await openAssistant(page, backend)
  const form = page.locator('.after-sale-order').first()
  await form.getByText('展开').tap()
  const claim = form.locator('.product-claim').first()
  await button(claim, '发起售后').tap()
  await claim.getByText('商品缺货').tap()
  await claim.getByText('退款').tap()
  await claim.locator('textarea').fill('没有送到')
  await backend.trouble({ name: 'clienteleAfterSale', status: 401, times: 2 })
  await button(form, '提交').tap()
  await told(page, '请先登录')
  await backend.trouble({ name: 'clienteleAfterSale', lost: true })
  await button(form, '提交').tap()
  await page.getByText('知道了').tap()
  await expect(claim).toContainText('已发起售后')
  await expect(button(claim, '售后详情')).toBeVisible()
})

test('a card acts while a photo for another one is still uploading', async ({ page, backend }) => {
  fillCart(backend, buyers.shop, { 三黄鸡: 8 })
  await openAssistant(page, backend)
  await ask(page, '看看购物车')
  await expect(button(page, '去结算(1)')).toBeVisible()
  const form = page.locator('.after-sale-order').first()
  await form.getByText('展开').tap()
  await button(form, '发起售后').first().tap()
  await backend.hold('imgupload')
  await pickFiles([form.getByLabel('上传商品完整图'), page.getByText('从相册选择'), page.getByText('允许', { exact: true })])
  await expect(form.locator('.ring')).toBeVisible()
  await button(page, '去结算(1)').tap()
  await expect(page.getByText('请确认订单信息')).toBeVisible()
})

test('a live card that is ready to pay opens no payment over another page', async ({ page, backend }) => {
  await openAssistant(page, backend)
  const prepare = await backend.hold('payBook')
  await ask(page, '去支付')
  await expect.poll(() => backend.calls('payBook')).toHaveLength(1)
  await page.getByLabel('会话列表').tap()
  await page.getByLabel('切换角色').tap()
  await expect(page).toHaveURL(/chooseRole/)
  prepare()
  await rest(page)
  await page.goBack()
  await expect(button(page, '立即支付')).toBeEnabled()
  await expect(page.locator('.uni-actionsheet_toggle')).toHaveCount(0)
})

test('what was said while the user was away shows once, and pays nothing by itself', async ({ page, backend }) => {
  const card = payAnswer(latestOrder(backend, OrderState.Unpaid).bookCode)
  const { mailbox } = await openAssistant(page, backend)
  await ask(page, '你好')
  await expect(answers(page).getByLabel('重新生成')).toBeVisible()
  const [{ cloudCustomData: custom }] = mailbox.messages.slice(-1)
  await page.goto('/demo/blank')
  await expect.poll(() => mailbox.socket!.readyState).toBe(3)

  mailbox.deliver(ImType.Text, { text: card })
  mailbox.deliver(ImType.Stream, { markdown: '明天有雨', isStreamEnded: true })
  mailbox.deliverCustom({ vchat: 1, kind: 'end', content: '明天有雨' })
  await page.goto('/#/pages/chat/vchat')
  await expect(answers(page)).toHaveText(['明天有雨', /我可以帮您/])
  await expect(button(page, '立即支付')).toHaveCount(1)

  // After a lost connection, the service also sends messages that are known already, and old ones.
  const missed = mailbox.keep('in', ImType.Text, { text: card }, String(custom))
  missed.time! -= 120
  mailbox.socket!.send(JSON.stringify({ event: 'received', messages: [...mailbox.messages] }))
  await expect(button(page, '立即支付')).toHaveCount(2)
  await rest(page)
  await expect(answers(page)).toHaveCount(2)
  expect(await backend.calls('payBook')).toEqual([])
})

test('an order that only the cache calls unpaid is not paid by itself', async ({ page, backend }) => {
  const { bookCode } = latestOrder(backend, OrderState.Unpaid)
  await openAssistant(page, backend)
  await ask(page, `订单${bookCode}`)
  await expect(page.locator('.order-detail')).toContainText('立即支付')
  await backend.trouble({ name: 'findWeChartByBookCode', status: 500 })
  await ask(page, '去支付')
  await page.getByText('知道了').tap()
  await expect(page.locator('.pay-order')).toContainText('立即支付')
  await ask(page, '你好')
  await expect(answers(page).first()).toContainText('转人工')
  expect(await backend.calls('payBook')).toEqual([])
})

test('an order that is paid elsewhere offers no payment any more', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Unpaid)
  const { agent, mailbox } = await openAssistant(page, backend)
  await ask(page, `订单${order.bookCode}`)
  await expect(button(page, '立即支付')).toHaveCount(1)
  agent.script = JSON.stringify({ type: 'orderDetail', data: { bookCode: order.bookCode, state: OrderState.Unpaid, bookPrice: 100 } })
  await ask(page, '看看')
  await expect(button(page, '立即支付')).toHaveCount(2)
  await page.goto('/demo/blank')
  mailbox.deliver(ImType.Text, { text: payAnswer(order.bookCode) }, { conversationId: mailbox.conversationId })
  await page.goto('/#/pages/chat/vchat')
  await expect(button(page, '立即支付')).toHaveCount(3)
  await rest(page)
  const answerLate = await backend.hold('findWeChartByBookCode', 1, { code: 0, data: { bookCode: order.bookCode, state: OrderState.Unpaid } })
  agent.script = payAnswer(order.bookCode)
  await ask(page, '付款')
  await expect(button(page, '立即支付')).toHaveCount(4)

  await page.getByLabel('会话列表').tap()
  await page.getByLabel('切换角色').tap()
  await expect(page).toHaveURL(/chooseRole/)
  order.state = OrderState.ToShip
  await page.goBack()
  answerLate()
  await expect(button(page, '立即支付')).toHaveCount(0)
  expect(await backend.calls('payBook')).toEqual([])

  await backend.trouble({ name: 'findWeChartByBookCode', status: 500, times: Infinity })
  await page.reload()
  await told(page, '查询订单失败')
  await rest(page)
  await expect(button(page, '立即支付')).toHaveCount(0)
})

test('an order that could not be read for its payment is read when the user comes back, who hears no more of a failure', async ({ page, backend }) => {
  const { bookCode } = latestOrder(backend, OrderState.Unpaid)
  const { agent } = await openAssistant(page, backend)
  await backend.trouble({ name: 'findWeChartByBookCode', status: 500, times: 2 })
  agent.script = payAnswer(bookCode)
  await ask(page, '付款')
  await page.getByText('知道了').tap()
  await expect(page.locator('.pay-order')).toContainText('--')
  for (const reads of [2, 3]) {
    await page.getByLabel('会话列表').tap()
    await page.getByLabel('切换角色').tap()
    await expect(page).toHaveURL(/chooseRole/)
    await page.goBack()
    await expect.poll(() => backend.calls('findWeChartByBookCode')).toHaveLength(reads)
    await rest(page)
    await expect(page.getByText('知道了')).toBeHidden()
  }
  await expect(button(page, '立即支付')).toBeVisible()
  expect(await backend.calls('payBook')).toEqual([])
})

test('an answer from before a payment brings it back on no card', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Unpaid)
  await openAssistant(page, backend)
  await ask(page, `订单${order.bookCode}`)
  await expect(button(page, '立即支付')).toHaveCount(1)
  const answerLate = await backend.hold('findWeChartByBookCode', 1, { code: 0, data: { bookCode: order.bookCode, state: OrderState.Unpaid, bookPrice: 100 } })
  await ask(page, `订单${order.bookCode}`)
  await expect(button(page, '立即支付')).toHaveCount(2)
  await ask(page, '去支付')
  await cashier(page, '支付')
  await expect(page.locator('.pay-order')).toContainText('待发货')
  await expect(button(page, '立即支付')).toHaveCount(0)
  answerLate()
  await rest(page)
  await expect(button(page, '立即支付')).toHaveCount(0)
})

test('the codes of picked orders follow what was typed', async ({ page, backend }) => {
  const [first, second] = [OrderState.Unpaid, OrderState.ToShip].map(state => latestOrder(backend, state).bookCode)
  const pick = (bookCode: string) => page.locator('.picked-order').getByText(bookCode).tap()
  await openAssistant(page, backend)
  await page.locator('.input-bar textarea').fill('你好')
  await page.getByLabel('更多').tap()
  await page.locator('.input-bar').getByText('订单', { exact: true }).tap()
  await pick(first)
  await pick(first)
  await button(page, '确定选择').tap()
  await told(page, '请先选择订单')
  await pick(second)
  await pick(first)
  await button(page, '确定选择').tap()
  await expect(page.locator('.input-bar textarea')).toHaveValue(`你好 ${second},${first}`)
})

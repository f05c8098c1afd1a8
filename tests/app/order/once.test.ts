import type { Page } from '@playwright/test'
import type { Trouble } from '../../../demo/server'
import type { Goods } from '../checkout/support'
import type { Backend } from '../support'
import { SMS_CODE } from '../../../demo/areas/account/people'
import { assortment } from '../../../demo/areas/bigB/world'
import { newLine, shelfOf } from '../../../demo/areas/cart/world'
import { cashierOf } from '../../../demo/areas/payment/cashier'
import { goodsAt } from '../../../demo/areas/pickUp/world'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { OrderState } from '../../../src/models/order/order'
import { askForCode, input } from '../account/loginForm'
import { ask, openAssistant } from '../chat/support'
import { buyers, cashier, checkOut, fillCart, placedOrders, settle } from '../checkout/support'
import { agree, button, press, told, topSheet } from '../gestures'
import { expect, isCall, loginAs, requestsOf, rest, test } from '../support'
import { cardOf, latestOrder, SHOP_USER } from './support'

const TOMATOES = { 普罗旺斯西红柿: 12 }
const POINT = 'ZTD001'

const dialog = (page: Page) => page.locator('uni-modal:visible')
const cashierSheet = (page: Page) => page.locator('.uni-actionsheet:visible')

/** Holds the next answer of a call back until the returned function is called. */
async function hold(backend: Backend, name: Trouble['name']) {
  let letGo!: () => void
  await backend.trouble({ name, delay: new Promise<void>(resolve => letGo = resolve) })
  return letGo
}

/** Waits until the first call by this name is under way. `rest` doesn't wait for its answer. */
async function isSent(page: Page, backend: Backend, name: Trouble['name']) {
  await expect.poll(() => backend.calls(name)).toHaveLength(1)
  // The browser may tell of the request later than the backend.
  await expect.poll(() => [...requestsOf(page)].some(request => isCall(request, name))).toBe(true)
  requestsOf(page).clear()
}

interface Buying {
  call: Trouble['name']
  /** Goes to the cart. */
  open: (page: Page, backend: Backend) => Promise<void>
  /** Goes from the cart to the confirm page. */
  settle: (page: Page) => Promise<void>
  submit: (page: Page) => Promise<void>
}

const submit = (page: Page) => button(page, '提交订单').tap()

function bigB(mobile: string, relationCode: string, route: string): Buying {
  return {
    call: 'addOrder',
    async open(page, backend) {
      const goods = assortment(backend.world).find(each => !each.stockSale && !each.productActivityType && each.priceUnitName !== '斤')!
      fillCart(backend, { mobile, roleCode: 2, relationCode }, { [goods.productName]: 2 } as Goods)
      await loginAs(page, mobile)
      await page.goto(`/#/pages/bigBRole/${route}?currentTab=1`)
      await page.locator('.list-line').first().waitFor()
      await page.getByText('全选').tap()
    },
    async settle(page) {
      await rest(page)
      await button(page, '去结算(1)').tap()
      await rest(page)
    },
    async submit(page) {
      await submit(page)
      const notice = topSheet(page, '配送时间提醒')
      if (await notice.or(page.locator('uni-toast')).or(dialog(page)).first().waitFor().then(() => notice.isVisible()))
        await notice.locator('.wd-button').last().tap()
    },
  }
}

const personal = (page: Page, backend: Backend) => checkOut(page, backend, buyers.personal, TOMATOES).then(async () => void await page.goBack())

const settleTomatoes = (page: Page) => settle(page, TOMATOES)

const buyings: Record<string, Buying> = {
  'an ordinary order': { call: 'addOrder', open: personal, settle: settleTomatoes, submit },
  'a stocking order': {
    call: 'addOrder',
    open: personal,
    async settle(page) {
      await settleTomatoes(page)
      await page.getByText('铺货单').tap()
    },
    submit,
  },
  'a big-B order': bigB('13800000021', 'R0008', 'bigBRole'),
  'an order of the special store': bigB('13800000022', 'R0009', 'specialStore'),
  'a pick-up order': {
    call: 'addOrderSelfExtract',
    async open(page, backend) {
      const goods = goodsAt(backend.world, POINT).find(each => !each.stockSale && !each.productActivityType)!
      shelfOf(backend.world, buyers.personal, POINT).lines = [newLine(backend.world, goods, goods.normWeChartVo[0], { amount: 2, userCode: 'U13800000004' })]
      await loginAs(page, buyers.personal.mobile)
      await page.goto('/#/pages/pickUp/storeList')
      await page.locator('.uni-actionsheet').getByText('允许', { exact: true }).tap()
      await press(page.locator('.point:visible', { hasText: '世纪城' }), '选择')
      await page.locator('.product-card').first().tap()
      await page.locator('.entry', { hasText: '购物车' }).tap()
    },
    async settle(page) {
      await rest(page)
      await button(page, '去结算(2)').tap()
      const person = page.getByText('选择收货人', { exact: true })
      if (await person.or(page.getByText('陈晨')).first().waitFor().then(() => person.isVisible())) {
        await person.tap()
        await page.getByText('陈晨').first().tap()
      }
      await expect(page.locator('.order-row:visible').first()).toContainText('陈晨')
    },
    submit,
  },
}

for (const [name, { call, open, settle, submit }] of Object.entries(buyings)) {
  test(`${name}: no other order is sent before its answer, and none with the same goods after it`, async ({ page, backend }) => {
    await open(page, backend)
    await settle(page)
    const answer = await hold(backend, call)
    await submit(page)
    await isSent(page, backend, call)
    await page.goBack()

    await settle(page)
    await submit(page)
    await told(page, '上一笔订单正在提交')
    answer()
    await expect(dialog(page)).toContainText('您刚才提交的订单已生成')
    await agree(page, '知道了')
    await submit(page)
    await expect(dialog(page)).toContainText('这些商品刚才已提交过订单')
    await agree(page, '查看订单')
    await expect(page).not.toHaveURL(/sureOrder/)
    expect(placedOrders(backend)).toHaveLength(1)
    expect(await backend.calls(call)).toHaveLength(1)
  })

  test(`${name}: a lost answer is told as such, and leads to the orders`, async ({ page, backend }) => {
    await open(page, backend)
    await settle(page)
    await backend.trouble({ name: call, lost: true })
    await submit(page)
    await expect(dialog(page)).toContainText('订单可能已生成')
    await agree(page, '查看订单')
    await expect(page).not.toHaveURL(/sureOrder/)
    expect(placedOrders(backend)).toHaveLength(1)
    expect(await backend.calls(call)).toHaveLength(1)
  })
}

test('an order that is answered while its buyer waits in the cart empties the cart; a buyer who leaves before the payment is told of the order too', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.shop, TOMATOES)
  const order = await hold(backend, 'addOrder')
  await submit(page)
  await isSent(page, backend, 'addOrder')
  await page.goBack()
  await expect(page.locator('.line-row')).toHaveCount(1)
  order()
  await expect(dialog(page)).toContainText('您刚才提交的订单已生成')
  await agree(page, '知道了')
  await expect(page.locator('.line-row')).toHaveCount(0)

  fillCart(backend, buyers.shop, TOMATOES)
  await page.goto('/#/pages/mine/mine')
  await page.goto('/#/pages/cart/cart')
  await settleTomatoes(page)
  const payment = await hold(backend, 'payBook')
  await submit(page)
  await isSent(page, backend, 'payBook')
  await page.goBack()
  await expect(dialog(page)).toContainText('您刚才提交的订单已生成')
  payment()
  await rest(page)
  await expect(cashierSheet(page)).toHaveCount(0)
})

test('an order whose answer was missed because of a restart is told once, before the next one is sent', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, TOMATOES)
  const order = await hold(backend, 'addOrder')
  await submit(page)
  await isSent(page, backend, 'addOrder')
  await page.reload()
  await page.goto('/#/pages/cart/cart')
  await settleTomatoes(page)
  await submit(page)
  await expect(dialog(page)).toContainText('订单可能已生成')
  await page.goBack()
  await expect(page).toHaveURL(/cart\/cart/)
  await agree(page, '查看订单')
  await expect(page).toHaveURL(/order\/order/)
  expect(await backend.calls('addOrder')).toHaveLength(1)

  await page.goto('/#/pages/cart/cart')
  await settleTomatoes(page)
  await submit(page)
  await expect(cashierSheet(page)).toBeVisible()
  order()
})

test('after a logout, an order without an answer still holds its own user back, but not the next one', async ({ page, backend }) => {
  test.slow()
  async function changeTo({ mobile }: typeof buyers.shop) {
    await page.goto('/#/pages/minePack/systemSettings')
    await press(page, '退出登录')
    await agree(page)
    await expect(page).not.toHaveURL(/systemSettings/)
    await page.goto('/#/pages/login/login')
    await askForCode(page, mobile)
    await input(page).fill(SMS_CODE)
    await expect(page).not.toHaveURL(/login\/login/)
    await rest(page)
    await page.goto('/#/pages/cart/cart')
    await settleTomatoes(page)
    await submit(page)
  }
  fillCart(backend, buyers.shop, TOMATOES)
  await checkOut(page, backend, buyers.personal, TOMATOES)
  const answer = await hold(backend, 'addOrder')
  await submit(page)
  await isSent(page, backend, 'addOrder')

  await changeTo(buyers.personal)
  await told(page, '上一笔订单正在提交')
  await changeTo(buyers.shop)
  await cashier(page, '支付')
  await expect.poll(() => cashierOf(backend.world).paid).toHaveLength(1)
  answer()
  await rest(page)
  await expect(dialog(page)).toHaveCount(0)
})

interface Paying {
  call: Trouble['name']
  mobile: string
  /** The page from which the user comes. */
  from: string
  /** Goes from that page to the button that pays. */
  open: (page: Page, backend: Backend) => Promise<void>
  tap: (page: Page) => Promise<void>
  leave?: (page: Page) => Promise<unknown>
}

/** Opens a page as the app does: it closes when the user goes back, unlike a page that was opened by its address. */
function push(page: Page, path: string) {
  return page.evaluate((path) => {
    const { $router } = (document.querySelector('#app') as any).__vue_app__.config.globalProperties
    return $router.push({ path, force: true, state: { __id__: Date.now(), __type__: 'navigateTo' } }).then(() => {})
  }, path)
}

const unpaid = (backend: Backend) => latestOrder(backend, OrderState.Unpaid)

const payings: Record<string, Paying> = {
  'the pay page': {
    call: 'payBook',
    mobile: buyers.shop.mobile,
    from: 'order/order',
    open: (page, backend) => press(cardOf(page, unpaid(backend)), '去支付'),
    tap: page => press(page, '立即支付'),
  },
  'a bill': {
    call: 'restaurantAccountPay',
    mobile: '13800000012',
    from: 'mine/mine',
    async open(page) {
      await page.getByText('我的账单').tap()
      await topSheet(page).getByLabel('关闭').click()
    },
    async tap(page) {
      await press(page.locator('.bill').first(), '立即支付')
      await press(topSheet(page), '确定')
    },
  },
  'a recharge': {
    call: 'createRechargeOrder',
    mobile: buyers.shop.mobile,
    from: 'minePack/balance',
    async open(page) {
      await press(page, '充值')
      await page.getByText('1000元', { exact: true }).tap()
    },
    tap: page => press(topSheet(page), '确定充值'),
    leave: page => topSheet(page).getByLabel('关闭').tap(),
  },
  'the member fee': {
    call: 'member_equity_recharge',
    mobile: buyers.personal.mobile,
    from: 'mine/mine',
    async open(page) {
      await push(page, '/pages/memberCenter/memberCenter')
      await page.getByRole('checkbox').tap()
    },
    tap: page => button(page, '99.00元/年').tap(),
  },
  'buying points': {
    call: 'userPointsRecharge',
    mobile: buyers.personal.mobile,
    from: 'points/myPoints/myPoints',
    open: page => press(page, '充值'),
    tap: page => press(page, '确定充值'),
  },
}

for (const [name, { call, mobile, from, open, tap, leave = (page: Page) => page.goBack() }] of Object.entries(payings)) {
  test(`${name}: a late answer opens no payment app once the user has left, a lost one none at all, and the next attempt pays once`, async ({ page, backend }) => {
    await loginAs(page, mobile)
    await page.goto(`/#/pages/${from}`)
    await rest(page)
    await open(page, backend)
    const answer = await hold(backend, call)
    await tap(page)
    await isSent(page, backend, call)
    await leave(page)

    await open(page, backend)
    await backend.trouble({ name: call, lost: true })
    await tap(page)
    await agree(page, '知道了')
    await tap(page)
    await cashier(page, '支付')
    await expect.poll(() => cashierOf(backend.world).paid).toHaveLength(1)
    answer()
    await rest(page)
    await expect(cashierSheet(page)).toHaveCount(0)
    expect(await backend.calls(call)).toHaveLength(3)
  })
}

test('the assistant\'s pay cards: a payment that was prepared for a closed chat opens no payment app, and an order is paid once', async ({ page, backend }) => {
  const { bookCode } = unpaid(backend)
  const { mailbox } = await openAssistant(page, backend, SHOP_USER, { fromTab: true })
  await ask(page, '你好')
  await rest(page)
  const answer = await hold(backend, 'payBook')
  mailbox.deliver(ImType.Text, { text: `<card content-type="json" action="openPay">{"bookCode":"${bookCode}","waitPayPrice":1,"interfaceType":33}</card>` }, { conversationId: mailbox.conversationId })
  await isSent(page, backend, 'payBook')
  await page.goBack()
  await page.getByText('找Orsie').tap()
  await ask(page, `订单${bookCode}`)
  await press(page.locator('.order-detail'), '立即支付')
  await cashier(page, '支付（稍后到账）')
  await expect.poll(() => cashierOf(backend.world).paid).toHaveLength(1)
  answer()
  await rest(page)
  await expect(cashierSheet(page)).toHaveCount(0)
})

test('an order that is answered while its goods list is open still closes the confirm page; going back to that page doesn\'t stop the payment', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.shop, TOMATOES)
  const [order, payment] = [await hold(backend, 'addOrder'), await hold(backend, 'payBook')]
  await button(page, '提交订单').tap()
  await expect.poll(() => backend.calls('addOrder')).toHaveLength(1)
  await page.locator('.goods-strip').tap()
  order()
  await expect.poll(() => backend.calls('payBook')).toHaveLength(1)
  await page.goBack()
  await expect(button(page, '提交订单')).toHaveClass(/is-loading/)
  await page.locator('.goods-strip').tap()
  payment()
  await cashier(page, '支付')
  await expect(page).toHaveURL(/waitPay|order\/order/)
  await expect(page.locator('uni-page[data-page="pages/cartPack/sureOrder"]')).toHaveCount(0)
  expect(await backend.calls('payBook')).toHaveLength(1)
})

import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { newLine, shelfOf } from '../../../demo/areas/cart/world'
import { button } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'

const SHOP_BUYER = '13800000002'
const ENTERPRISE_BUYER = '13800000003'

const lines = (page: Page) => page.locator('.lines .line-row')
const line = (page: Page, name: string) => lines(page).filter({ hasText: name })
const count = (page: Page, name: string) => line(page, name).locator('.count')
const select = (page: Page, name: string) => line(page, name).locator('.check-mark').tap()
const answer = (page: Page, text: '确定' | '取消' | '知道了') => page.locator('uni-modal').getByText(text, { exact: true }).tap()

async function openCart(page: Page, mobile = SHOP_BUYER) {
  await loginAs(page, mobile)
  await page.goto('/#/pages/cart/cart')
}

/** What the user's second unit has asked for in its own words. */
const describedGoods = ({ world }: Backend) => shelfOf(world, { roleCode: 1, relationCode: '102' }).wishes

async function type(page: Page, name: string, text: string) {
  await count(page, name).tap()
  await line(page, name).locator('input').fill(text)
  await line(page, name).locator('input').blur()
}

test('amounts follow each tap, stay within the stock, and are those of the backend when it refuses or its answer is lost', async ({ page, backend }) => {
  await openCart(page)
  await backend.trouble({ name: 'addAmount', delay: 2000 })
  for (let taps = 0; taps < 5; taps++)
    await line(page, '普罗旺斯西红柿').locator('.plus').tap()
  await expect(count(page, '普罗旺斯西红柿')).toHaveText('17')
  await expect.poll(async () => (await backend.calls('addAmount')).map(({ amount }) => amount)).toEqual([13, 17])

  await type(page, '三黄鸡', '300')
  await expect(page.getByText('当前可购买数量:200')).toBeVisible()
  await expect(count(page, '三黄鸡')).toHaveText('200')
  await line(page, '三黄鸡').locator('.plus').tap()
  await expect.poll(() => backend.calls('addLackRecord')).toMatchObject([{ productId: expect.any(Number), stockCount: 200 }])
  await expect.poll(async () => (await backend.calls('addAmount')).at(-1)).toMatchObject({ amount: 201, noTip: true })
  await expect(count(page, '三黄鸡')).toHaveText('200')

  await rest(page)
  await backend.trouble({ name: 'addAmount', lost: true })
  await line(page, '鲜香菇').locator('.plus').tap()
  await answer(page, '知道了')
  await rest(page)
  await expect(count(page, '鲜香菇')).toHaveText('3')
})

test('an amount stays as it is being typed when the one before is refused', async ({ page, backend }) => {
  await openCart(page)
  const goods = line(page, '普罗旺斯西红柿')
  const refuse = await backend.hold('addAmount', 1, { code: 500, desc: '该商品限购' })
  await goods.locator('.plus').tap()
  await goods.locator('.count').tap()
  await goods.locator('input').fill('3')
  refuse()
  await expect(page.getByText('该商品限购')).toBeVisible()
  await rest(page)
  await goods.locator('input').press('5')
  await goods.locator('input').blur()
  await expect(goods.locator('.count')).toHaveText('35')
  expect((await backend.calls('addAmount')).map(({ amount }) => amount)).toEqual([13, 35])
})

test('collected goods count each tap, and leave the list when they are no longer collected', async ({ page }) => {
  await openCart(page)
  await page.getByText('已收藏(8)').tap()
  const goods = page.locator('.product-line')
  await goods.first().getByText('选规格').tap()
  // The first answer takes longer than the second.
  await page.route('**/addCart*', async (route) => {
    const response = await route.fetch()
    await page.waitForTimeout(1500)
    await route.fulfill({ response })
  }, { times: 1 })
  const row = page.locator('.norm-rows .row').first()
  await row.locator('.plus').tap()
  // A further tap counts only after a moment.
  await page.waitForTimeout(800)
  await row.locator('.plus').tap()
  await rest(page)
  await expect(row.locator('.count')).toHaveText('2')

  await goods.locator('.name').first().tap()
  await page.locator('.u-foot-bar:visible').getByText('收藏').tap()
  await expect(page.getByText('取消收藏！')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('已收藏(7)')).toBeVisible()
})

test('a large total stays on one line on a narrow phone', async ({ page, backend }) => {
  shelfOf(backend.world, { roleCode: 2, relationCode: 'R0001' }).lines[1].amount = 4321
  await page.setViewportSize({ width: 320, height: 568 })
  await openCart(page)
  await rest(page)
  await page.getByText('全选', { exact: true }).tap()
  const total = page.locator('.amounts .whole').first()
  await expect(total).toHaveText(/^\d{6}\.\d\d元/)
  expect((await total.boundingBox())!.height).toBeLessThan(25)
})

test('an order holds the amounts that the backend has, not one that it is about to refuse', async ({ page, backend }) => {
  await openCart(page)
  await select(page, '普罗旺斯西红柿')
  await backend.trouble({ name: 'addAmount', delay: 1000, body: { code: 500, desc: '该商品限购' } })
  await line(page, '普罗旺斯西红柿').locator('.plus').tap()
  await button(page, '去结算(13)').tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ wareNum: 12, totalPrice: 3840, wareList: [{ amount: 12 }] })
})

test('an order holds the price of the new amount, also when the lines come late', async ({ page, backend }) => {
  const goods = backend.world.goods.find(({ normWeChartVo: [pack], isNextDayProduct }) => pack.limitAmount && !isNextDayProduct)!
  const [pack] = goods.normWeChartVo
  const buyer = { roleCode: 2, relationCode: 'R0001' }
  shelfOf(backend.world, buyer).lines = [newLine(backend.world, goods, pack, { amount: pack.limitAmount!, userCode: 'U13800000002' })]
  await openCart(page)
  await select(page, goods.productName)
  await rest(page)
  await backend.trouble({ name: 'validPage', delay: 1500 })
  await line(page, goods.productName).locator('.plus').tap()
  await button(page, `去结算(${pack.limitAmount! + 1})`).tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ totalPrice: (pack.limitAmount! + 1) * pack.formerTruePrice! })
})

test('a new price shows in the cart before it goes into an order', async ({ page, backend }) => {
  await openCart(page)
  await select(page, '普罗旺斯西红柿')
  await rest(page)
  backend.world.goods.find(({ productName }) => productName.startsWith('普罗旺斯西红柿'))!.normWeChartVo[0].truePrice = 400
  await button(page, '去结算(12)').tap()
  await expect(page.getByText('商品价格已更新，请核对后再次结算')).toBeVisible()
  await expect(page.locator('.total-bar')).toContainText('48.00')
  // A further tap counts only after a moment.
  await page.waitForTimeout(2000)
  await button(page, '去结算(12)').tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ totalPrice: 4800 })
})

test('a tap that waits for an amount opens nothing once its page was left', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/mine/mine')
  await rest(page)
  await page.goto('/#/pages/cart/cart')
  await select(page, '普罗旺斯西红柿')
  const letGo = await backend.hold('addAmount')
  await line(page, '普罗旺斯西红柿').locator('.plus').tap()
  await button(page, '去结算(13)').tap()
  await page.goBack()
  await expect(page).toHaveURL(/mine\/mine/)
  letGo()
  await rest(page)
  await expect(page).toHaveURL(/mine\/mine/)
})

test('a piece that is still being added on the goods page shows in the cart once the backend has it', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  const { id } = backend.world.goods.find(({ productName }) => productName.startsWith('普罗旺斯西红柿'))!
  await page.goto(`/#/pages/goodsModule/goodsInfo?id=${id}`)
  const letGo = await backend.hold('addCart')
  await page.locator('.plus:visible').last().tap()
  await page.locator('.entry:visible', { hasText: '购物车' }).tap()
  await expect(count(page, '普罗旺斯西红柿')).toHaveText('12')
  letGo()
  await expect(count(page, '普罗旺斯西红柿')).toHaveText('13')
})

test('coupons are those for the present selection; the lines are matched against the chosen one', async ({ page, backend }) => {
  await openCart(page)
  await select(page, '普罗旺斯西红柿')
  await select(page, '三黄鸡')
  const last = async (name: 'validPage' | 'coupons_send_record_list') => (await backend.calls(name)).at(-1).search
  await expect.poll(() => last('coupons_send_record_list')).toMatchObject({ fullPrice: 8460, couponsProductIds: [{ totalMoney: 3840 }, { totalMoney: 4620 }] })
  await expect.poll(() => last('validPage')).toMatchObject({ couponsId: 602 })
  await line(page, '普罗旺斯西红柿').getByText('查看可用券').tap()
  await page.getByText('蔬菜专享券').tap()

  await page.getByText('满150.00元减15.00').tap()
  await expect.poll(() => last('validPage')).not.toHaveProperty('couponsId')
  await expect(page.getByText('查看可用券')).toHaveCount(0)
})

test('lines are removed singly, by selection or all together, and each time the buyer is asked first', async ({ page, backend }) => {
  await openCart(page)
  await type(page, '黄心土豆', '1')
  await line(page, '黄心土豆').locator('.minus').tap()
  await answer(page, '取消')
  await expect(count(page, '黄心土豆')).toHaveText('1')
  await line(page, '黄心土豆').locator('.minus').tap()
  await answer(page, '确定')
  await expect(lines(page)).toHaveCount(3)

  await select(page, '三黄鸡')
  await page.getByText('清空已选商品').tap()
  await answer(page, '确定')
  await expect(lines(page)).toHaveCount(2)
  await page.getByText('清空购物车').tap()
  await expect(page.getByText('确定要清空全部商品吗?')).toBeVisible()
  // An empty cart may be answered with nothing at all.
  await backend.trouble({ name: 'validPage', body: { code: 0, data: null } })
  await answer(page, '确定')
  await expect(page.getByText('购物车里是空的哦~')).toBeVisible()
  expect((await backend.calls('oneClickClearing')).map(({ list }) => list.length)).toEqual([1, 0])
})

test('what is gone when the buyer settles can be left out, and the rest goes on', async ({ page }) => {
  const tomato = { id: 100001, productName: '普罗旺斯西红柿', amount: 12, stockSale: 1, stockCount: 3 }
  // Only the check before an order sends the ids of lines.
  await page.route('**/validPage*', route => route.request().postData()?.includes('shoppingCartIdList')
    ? route.fulfill({ json: { code: 0, data: [tomato] } })
    : route.continue())
  await openCart(page)
  await select(page, '普罗旺斯西红柿')
  await select(page, '黄心土豆')

  await button(page, '去结算(14)').tap()
  await expect(page.locator('.wd-popup:visible')).toHaveText(/缺货商品提醒.*缺货.*普罗旺斯西红柿.*已加:12斤 可买:3斤.*已下架.*黄心土豆/s)
  await button(page, '返回购物车').tap()
  await expect(lines(page)).toHaveCount(4)

  tomato.stockCount = 12
  await page.waitForTimeout(2000)
  await button(page, '去结算').tap()
  await button(page, '移除缺货商品并下单').tap()
  await expect.poll(() => storeState(page)).toMatchObject({ bookProductSource: 2, sureOrderData: { wareNum: 12, wareList: [{ amount: 12 }] } })
})

test('the selection outlasts a restart; nothing of one cart shows in the other', async ({ page, backend }) => {
  await openCart(page)
  await select(page, '黄心土豆')
  expect(await page.evaluate(() => JSON.parse(localStorage.cartList).data.map((line: any) => line.select))).toEqual([false, true, false, false])
  await backend.trouble({ name: 'invalidPage', delay: 3000 })
  await page.reload()
  await expect(button(page, '去结算(2)')).toBeVisible()

  await page.getByText('返回个人购物车').tap()
  await expect(page.getByText('购物车里是空的哦~')).toBeVisible()
  await page.getByText('返回店铺购物车').tap()
  await expect(page.getByText('操作过于频繁，请稍后再试~')).toBeVisible()
  await page.waitForTimeout(3000)
  await expect(page.getByText('以下商品已失效')).toBeHidden()
  await page.getByText('返回店铺购物车').tap()
  await expect(lines(page)).toHaveCount(4)
})

test('the carts of two shops share no selection, also when one of them is empty', async ({ page, backend }) => {
  const putIntoSecond = (n: number) => {
    const goods = backend.world.goods[n]
    shelfOf(backend.world, { roleCode: 2, relationCode: 'R0002' }).lines.push(newLine(backend.world, goods, goods.normWeChartVo[0], { amount: 1 }))
  }
  const openCartOf = async (shop: string) => {
    await page.goto('/#/pages/minePack/chooseRole')
    await page.locator('.role', { hasText: shop }).tap()
    await page.waitForURL(/#\/$/)
    await page.goto('/#/pages/cart/cart')
  }
  await openCart(page)
  await select(page, '黄心土豆')
  await openCartOf('花果园店')
  await expect(page.getByText('购物车里是空的哦~')).toBeVisible()
  await openCartOf('李姐酸汤鱼')
  await expect(button(page, '去结算(2)')).toBeVisible()

  putIntoSecond(3)
  await openCartOf('花果园店')
  await expect(lines(page)).toHaveCount(1)
  await page.getByText('清空购物车').tap()
  await answer(page, '确定')
  await expect(lines(page)).toHaveCount(0)
  putIntoSecond(4)
  await page.reload()
  await expect(button(page, '去结算(1)')).toBeVisible()
  await page.getByText('清空已选商品').tap()
  await answer(page, '确定')
  await expect(lines(page)).toHaveCount(0)
  await openCartOf('李姐酸汤鱼')
  await expect(lines(page)).toHaveCount(4)
  await expect(button(page, '去结算(0)')).toBeVisible()
})

const BUSY = { code: 500, desc: '系统繁忙' }

test('a retry repeats all that failed', async ({ page, backend }) => {
  for (const name of ['validPage', 'discount_info', 'getCartAddOrderTime'])
    await backend.trouble({ name, body: BUSY })
  await openCart(page)
  await button(page, '重新加载').tap()
  await expect(lines(page)).toHaveCount(4)
  await expect(page.locator('.total-bar')).toContainText('首单满150.00减10.00')
  await expect(page.getByText('平台下单时间为00:00-23:00')).toBeVisible()
})

test('settling asks again for a reduction that is missing, and goes on without a delivery text', async ({ page, backend }) => {
  await backend.trouble({ name: 'discount_info', body: BUSY })
  await backend.trouble({ name: 'getDeliveryTypeSetTimeNew', times: 9, body: BUSY })
  await openCart(page)
  await select(page, '普罗旺斯西红柿')
  await type(page, '普罗旺斯西红柿', '100')
  await button(page, '去结算(100)').tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ totalPrice: 32000, reducedPrice: 3000, realPrice: 29000 })
})

test('a unit that returns from the points mall sees its prices; clearing leaves the goods that it described', async ({ page, backend }) => {
  const [goods] = backend.world.goods
  const shelf = shelfOf(backend.world, { roleCode: 1, relationCode: '101' })
  shelf.lines = [newLine(backend.world, goods, goods.normWeChartVo[0], { amount: 1 })]
  shelf.wishes = describedGoods(backend)
  await loginAs(page, ENTERPRISE_BUYER)
  await page.goto('/')
  await expect(page.locator('.product-card').first()).toBeVisible()
  await page.getByText('积分商城').tap()
  await page.locator('.fab').tap()
  await page.getByText('返回店铺购物车').tap()
  await expect(line(page, goods.productName)).toContainText('¥2.80')

  await rest(page)
  await button(page, '确认价格').tap()
  await expect(page.getByText('确认成功')).toBeVisible()
  await select(page, '黑糯玉米粒')
  await page.getByText('清空已选商品').tap()
  await answer(page, '确定')
  await expect(page.getByText('暂无可清空数据！')).toBeVisible()
  await select(page, '黑糯玉米粒')
  await page.getByText('清空购物车').tap()
  await answer(page, '确定')
  await expect(lines(page)).toHaveCount(2)
  expect(await backend.calls('oneClickClearing')).toHaveLength(1)
  expect(shelf.wishes).toHaveLength(2)
})

test('a unit confirms the price of goods that it described, and orders them with others', async ({ page, backend }) => {
  Object.assign(shelfOf(backend.world, { roleCode: 1, relationCode: '101' }), { lines: [], wishes: describedGoods(backend) })
  await loginAs(page, ENTERPRISE_BUYER)
  await page.goto('/')
  await expect(page.locator('.product-card').first()).toBeVisible()
  const unconfirmed = page.waitForResponse(/DefinedProduct/)
  await page.goto('/#/pages/cart/cart')
  await select(page, '黑糯玉米粒')
  await expect(page.getByText('请先确认商品价格')).toBeVisible()
  // An answer from before the confirmation arrives after it.
  await backend.trouble({ name: 'getDefinedProduct', delay: 1000, body: await (await unconfirmed).json() })
  await page.getByText('大樱桃').first().tap()
  await page.goBack()
  await button(page, '确认价格').tap()
  await expect(page.getByText('确认成功')).toBeVisible()
  await rest(page)
  await select(page, '黑糯玉米粒')
  await button(page, '去结算(1)').tap()
  await expect(page.getByText('自定义商品必须搭配普通商品购买！')).toBeVisible()
})

import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { shelfOf } from '../../../demo/areas/cart/world'
import { banners } from '../../../demo/areas/home/entries'
import { MINUTE } from '../../../demo/clock'
import { buyers, cashier, fillCart, payOption, placedOrders } from '../checkout/support'
import { press, told } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'

type Buyer = typeof buyers.shop | typeof buyers.personal

const { personal, shop } = buyers
const rows = (page: Page) => page.locator('.goods-row')
const slot = (page: Page, text: string) => page.locator('.slot', { hasText: text }).first()
const chosenRole = async (page: Page) => (await storeState(page)).chooseRole?.code
const lastCall = async (backend: Backend, name: Parameters<Backend['calls']>[0]) => (await backend.calls(name)).at(-1)

const tap = (selector: string, hasText?: string) => (page: Page) => page.locator(selector, { hasText }).filter({ visible: true }).first().click()
const tapText = (text: string) => (page: Page) => page.getByText(text, { exact: true }).first().click()

/** Taps the banner whose link contains the mark, even if the carousel shows another one. */
function tapBanner(mark: string) {
  return (page: Page) => page.locator('.banner uni-swiper-item').nth(banners.findIndex(({ advert }) => JSON.stringify(advert).includes(mark))).dispatchEvent('click')
}

const addInRow = tap('.goods-row .action:not(.off)')
function addInDetail(open = tap('.goods-cards .product-card:not(:has(.sold-out)) .plus')) {
  return async (page: Page) => {
    await open(page)
    await press(page, '加入购物车')
  }
}

async function openAs(page: Page, { mobile }: Buyer, route: string) {
  await loginAs(page, mobile)
  await page.goto(`/#${route}`)
}

/** Both clocks stand at a minute before the noon slots begin. */
async function nearNoon(page: Page, { world }: Backend) {
  const time = new Date().setHours(11, 59, 0, 0)
  world.setClock(time)
  await page.clock.install({ time })
}

async function passMinutes(page: Page, { world }: Backend, minutes: number) {
  world.setClock(world.now() + minutes * MINUTE)
  await rest(page)
  await page.clock.fastForward(minutes * MINUTE)
}

const cases: [route: string, Buyer, enter: (page: Page) => Promise<void>, add: (page: Page) => Promise<void>, toast: string, lowered?: boolean][] = [
  ['seckill', shop, tap('.flash-goods'), addInRow, '加入购物车成功', true],
  ['activityProduct', shop, tapText('限时促销'), addInRow, '加入购物车成功', true],
  ['midnightSnack', shop, tap('.exclusives .tile'), addInRow, '添加成功'],
  ['popularGoods', shop, tap('.exclusives .tile:last-child'), addInRow, '添加成功'],
  ['moduleList', shop, tap('.modules .tile'), tap('.goods-cards .plus'), '添加成功'],
  ['specialty', shop, tapBanner('specialtyId'), addInRow, '添加成功'],
  ['categoryProduct', shop, tapBanner('parentIds'), addInDetail(), ''],
  ['advanceDish', shop, page => page.locator('.blocks').getByText('查看更多').first().click(), page => press(page, '加入购物车'), '添加成功'],
  ['exclusiveGoods', personal, tap('.exclusives .tile'), addInRow, '添加成功'],
  ['newUser', personal, tapText('查看全部'), addInDetail(), '', true],
  ['advanceProduct', personal, tapBanner('advanceProduct'), addInDetail(), ''],
  ['timeLimit', personal, tapBanner('timeLimit'), addInDetail(addInRow), '', true],
]

for (const [route, buyer, enter, add, toast, lowered] of cases) {
  test(`from the home page through ${route} into the cart`, async ({ page, backend }) => {
    fillCart(backend, buyer, {})
    await openAs(page, buyer, '/')
    await expect(page.locator('.mall-menu')).toBeVisible()
    await expect(page.locator('.blocks .u-shape')).toHaveCount(0)
    await enter(page)
    await expect(page).toHaveURL(new RegExp(`pages/activity/${route}`))
    await add(page)
    await (toast ? told(page, toast) : expect(page.locator('.purchase .stepper')).toBeVisible())

    const [{ goods, pack }] = shelfOf(backend.world, buyer).lines
    expect(!lowered || pack.truePrice < pack.formerTruePrice!).toBe(true)
    await page.goto('/#/pages/cart/cart')
    await expect(page.locator('.line-row')).toContainText(goods.productName)
    await expect(page.locator('.line-row')).toContainText((pack.truePrice / 100).toFixed(2))
  })
}

test('a group purchase is joined in goods detail and paid, as a person', async ({ page, backend }) => {
  await openAs(page, personal, '/')
  await tapBanner('groupBuy')(page)
  await expect(rows(page).locator('.action')).toHaveText(['立即参团', '已满团', '已结束', '已拼过'])
  await addInRow(page)
  await press(page, '立即参加团购')
  await payOption(page, '微信').click()
  await rest(page)
  await press(page, '提交订单')
  await cashier(page, '支付')
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ groupPurcahseId: 1, payTime: expect.any(Number) }])
  await page.goto('/demo/blank')
  await page.goto('/#/pages/activity/groupBuy')
  await expect(rows(page).first()).toContainText(/4\/10 人.*已拼过/)
})

test('a slot ends by itself, also when the reload fails', async ({ page, backend }) => {
  await nearNoon(page, backend)
  await openAs(page, shop, '/pages/activity/timeLimit?id=1')
  await slot(page, '10:00 - 12:00').click()
  await expect(page.locator('.sale-head')).toContainText('本场剩余')
  await expect(rows(page).first()).toContainText('立即抢购')
  expect(await chosenRole(page)).toBe(3)

  await backend.trouble({ name: 'getInstanceDetails', body: { code: 500, desc: '系统繁忙' } })
  await passMinutes(page, backend, 1)
  await expect.poll(() => backend.calls('getInstanceDetails')).toHaveLength(2)
  await expect(page.locator('.sale-head')).toContainText('活动已结束')
  await expect(rows(page).first()).toContainText('已结束')
  await expect(slot(page, '12:00 - 14:00')).toContainText('火热抢购中')

  // A buyer who shops elsewhere by then stays who they are.
  await page.goto('/#/pages/cart/cart')
  await tapText('返回店铺购物车')(page)
  await expect.poll(() => chosenRole(page)).toBe(2)
  await passMinutes(page, backend, 121)
  await expect.poll(() => backend.calls('getInstanceDetails')).toHaveLength(3)
  expect(await chosenRole(page)).toBe(2)
})

test('the flash sale keeps the chosen period through its reloads, which end with the page', async ({ page, backend }) => {
  await nearNoon(page, backend)
  await openAs(page, shop, '/')
  await tap('.flash-goods')(page)
  await slot(page, '12:00').click()
  await rows(page).first().click()
  await expect(rows(page).locator('.action')).toHaveCount(0)
  await expect(page).toHaveURL(/seckill/)

  await passMinutes(page, backend, 1)
  await expect(page.locator('.slot.chosen')).toHaveText(/12:00\s*火热抢购中/)
  await expect(rows(page).first()).toContainText('立即抢购')
  await tapText('展开')(page)
  await tap('.panel .type', '肉禽')(page)
  await expect(page.getByText('暂无限时秒杀商品!')).toBeVisible()

  await page.goBack()
  await expect(page.locator('.sale-head')).toHaveCount(0)
  const asked = (await backend.calls('restaurantActivityDetail')).length
  const askedAtHome = (await backend.calls('getFlashSaleActivity')).length
  await passMinutes(page, backend, 2)
  await expect.poll(async () => (await backend.calls('getFlashSaleActivity')).length).toBeGreaterThan(askedAtHome)
  expect(await backend.calls('restaurantActivityDetail')).toHaveLength(asked)
})

test('a link\'s role is taken only by a user who has it', async ({ page, backend }) => {
  await openAs(page, personal, '/pages/activity/popularGoods?role=2&scene=undefined&exclusiveId=undefined')
  await expect(rows(page).first()).toBeVisible()
  const { search } = await lastCall(backend, 'findExclusiveProductList')
  expect(search).toEqual({ roleCode: 3, relationCode: null, indexType: 2, productName: '', saleCity: '贵州省,贵阳市' })
  expect(await chosenRole(page)).toBe(3)
  expect((await storeState(page)).recommentUserCode).toBeFalsy()

  await openAs(page, shop, '/pages/activity/moduleList?id=33&role=4')
  await expect(page.locator('.product-card').first()).toBeVisible()
  expect(await storeState(page)).toMatchObject({ chooseRole: { code: 3 }, userRole: { id: 'R0001' } })
})

test('a module counts what its product page has added, although that was left before the answer', async ({ page, backend }) => {
  await openAs(page, shop, '/pages/activity/moduleList?id=33')
  const card = page.locator('.product-card:not(:has(.sold-out)):not(:has(.count))').first()
  const name = (await card.locator('.name').textContent())!
  await card.locator('.name').tap()
  const answer = await backend.hold('addCart')
  await press(page, '加入购物车')
  await expect.poll(() => backend.calls('addCart')).toHaveLength(1)
  await page.goBack()
  await expect.poll(() => backend.calls('findWebChartPageIndexNavigationList')).toHaveLength(2)
  answer()
  await expect(page.locator('.product-card', { hasText: name }).locator('.count')).toHaveText('1')
})

test('the popular goods load page by page, and are searched by a suggested name', async ({ page, backend }) => {
  await openAs(page, shop, '/pages/activity/popularGoods?scene=U7')
  const name = (await rows(page).first().locator('.u-two-lines uni-text').textContent())!.trim()
  expect((await storeState(page)).recommentUserCode).toBe('U7')
  await expect.poll(async () => {
    await page.evaluate(() => window.scrollBy(0, 900))
    return (await lastCall(backend, 'findExclusiveProductList')).current
  }).toBeGreaterThan(1)

  await page.locator('input').fill(name.slice(0, 2))
  await tap('.suggestion', name)(page)
  await expect(rows(page)).toHaveCount(1)
  await expect(page.locator('input')).toHaveValue(name)
  await page.locator('.wd-input__clear').click()
  await expect(rows(page).nth(2)).toBeVisible()
  expect(await lastCall(backend, 'findExclusiveProductList')).toMatchObject({ current: 1, search: { productName: '' } })
})

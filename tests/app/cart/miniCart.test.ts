import type { Page } from '@playwright/test'
import { touch } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const button = (page: Page) => page.locator('.fab')
const dialog = (page: Page) => page.locator('.wd-popup')
const line = (page: Page, name: string) => dialog(page).locator('.line', { hasText: name })

async function drag(page: Page, x: number, y: number) {
  await touch(button(page), async (moveTo) => {
    await moveTo(x + 30, y)
    await moveTo(x, y)
  })
}

const openMiniCart = (page: Page) => touch(button(page), () => expect(dialog(page)).toBeVisible())

test('the cart button goes to the nearer side, opens the cart at a tap and shows it at a long press', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await expect(button(page)).toHaveText('19')

  const left = async () => Math.round((await button(page).boundingBox())!.x)
  const start = await left()
  await drag(page, 190, 400)
  await expect.poll(left).toBe(10)
  await drag(page, 200, 300)
  await expect.poll(left).toBe(start)
  await drag(page, 250, 300)
  await expect.poll(left).toBe(start)

  await openMiniCart(page)
  // The finger that opened the dialog must not close it.
  await page.waitForTimeout(400)
  await expect(dialog(page)).toContainText('购物车(4)')
  await expect(page).toHaveURL(/#\/$/)
  await dialog(page).getByLabel('关闭').tap()
  await expect(dialog(page)).toBeHidden()
  await button(page).tap()
  await expect(page).toHaveURL(/cart\/cart/)
})

test('who shops on from the mini cart of the catalogue finds it as before', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/goods/goods')
  await openMiniCart(page)
  await line(page, '黄心土豆').locator('.choose').tap()
  await dialog(page).getByText('去凑单').tap()
  await expect(dialog(page)).toBeHidden()
  await page.locator('.tab-bar').getByText('订单').tap()
  await expect(page).toHaveURL(/order\/order/)
})

test('the mini cart changes amounts one request at a time, and asks before a line goes', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await openMiniCart(page)
  const tomato = line(page, '普罗旺斯西红柿')
  const amounts = async () => (await backend.calls('addAmount')).map(({ amount }) => amount)

  await backend.trouble({ name: 'addAmount', delay: 2000 })
  for (const shown of ['13', '14', '15']) {
    await tomato.locator('.plus').tap()
    await expect(tomato.locator('.count')).toHaveText(shown)
  }
  await expect.poll(amounts).toEqual([13, 15])
  await expect(button(page)).toHaveText('22')

  await backend.trouble({ name: 'addAmount', body: { code: 500, desc: '请稍后再试' } })
  await tomato.locator('.plus').tap()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await expect(tomato.locator('.count')).toHaveText('15')

  const potato = line(page, '黄心土豆')
  await potato.locator('.minus').tap()
  await expect(potato.locator('.count')).toHaveText('1')
  await potato.locator('.minus').tap()
  await page.getByText('取消', { exact: true }).tap()
  await expect(potato.locator('.count')).toHaveText('1')
  await potato.locator('.minus').tap()
  await page.getByText('确定', { exact: true }).tap()
  await expect(page.getByText('移除成功')).toBeVisible()
  await expect(potato).toBeHidden()
  await expect(button(page)).toHaveText('20')
})

test('the cart opens with the amounts and the selection that the mini cart has shown', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await openMiniCart(page)
  await backend.trouble({ name: 'addAmount', delay: 1500, times: 2 })
  for (let taps = 0; taps < 3; taps++)
    await line(page, '普罗旺斯西红柿').locator('.plus').tap()
  await dialog(page).locator('uni-button', { hasText: '去结算' }).tap()
  await expect(page.locator('.line-row', { hasText: '普罗旺斯西红柿' }).locator('.count')).toHaveText('15')
  await expect(page.locator('uni-button:visible', { hasText: '去结算(22)' })).toBeVisible()
})

test('goods that are still being added come into the open mini cart, whose checkout opens nothing once the page was left', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/mine/mine')
  await page.goto('/#/pages/goods/goods')
  const added = await backend.hold('addCart')
  await page.locator('.plus:visible').first().tap()
  await openMiniCart(page)
  await expect(dialog(page)).toContainText('购物车(4)')
  added()
  await expect(dialog(page)).toContainText('购物车(5)')

  const changed = await backend.hold('addAmount')
  await line(page, '普罗旺斯西红柿').locator('.plus').tap()
  await dialog(page).locator('uni-button', { hasText: '去结算' }).tap()
  await page.goBack()
  await expect(page).toHaveURL(/mine\/mine/)
  changed()
  await rest(page)
  await expect(page).toHaveURL(/mine\/mine/)
})

test('the mini cart counts what is selected, and refuses what the stock or the limit does not allow', async ({ page, backend }) => {
  const goods = { productNormId: 1, amount: 2, truePrice: 3000, normAmount: 5 }
  await loginAs(page, '13800000002')
  await page.goto('/')
  await backend.trouble({ name: 'validPage', body: { code: 0, data: [
    { ...goods, id: 1, productName: '大米', stockSale: 1, stockCount: 12 },
    { ...goods, id: 2, productName: '面粉', stockSale: 0, stockCount: 0, amount: 10000, equityType: 1 },
  ] } })
  // The fee is told without the order times too.
  await backend.trouble({ name: 'getCartAddOrderTime', body: { code: 500, desc: '系统繁忙' } })
  await openMiniCart(page)
  await expect(dialog(page)).toContainText(/合计:\s*¥\s*60\s*\.00/)
  await expect(dialog(page)).toContainText('实付金额不满100.00元收8.00元运费，还差40.00元')
  for (const [name, message] of [['大米', '当前可购买数量:2'], ['面粉', '最多只能购买10000件']]) {
    await line(page, name).locator('.plus').tap()
    await expect(page.getByText(message)).toBeVisible()
  }
  expect(await backend.calls('addAmount')).toEqual([])

  await dialog(page).getByText('全选').tap()
  await expect(dialog(page)).toContainText('还差100.00元')
  await dialog(page).locator('uni-button', { hasText: '去结算(0)' }).tap()
  await expect(page.getByText('请先选择商品')).toBeVisible()
  await line(page, '大米').locator('.choose').tap()
  await dialog(page).locator('uni-button', { hasText: '去结算(1)' }).tap()
  await expect(page).toHaveURL(/cart\/cart/)
})

test('the mini cart of a personal user tells a failure from an empty cart', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/')
  await backend.trouble({ name: 'validPage', body: { code: 500, desc: '购物车繁忙' } })
  await openMiniCart(page)
  await dialog(page).locator('uni-button', { hasText: '重新加载' }).tap()
  await expect(dialog(page)).toContainText('购物车是空的~')
  expect((await backend.calls('validPage')).at(-1)).toEqual({ search: { relationCode: '', roleCode: 3, isSelfExtract: 2 } })
})

import type { Page } from '@playwright/test'
import { readFileSync } from 'node:fs'
import { cancelOrder, payOrder, placeOrder } from '../../../demo/areas/order/world'
import { supplierById } from '../../../demo/areas/supplier/world'
import { SupplierState } from '../../../src/models/supplier/supplier'
import { agree, cards, press, told, topSheet } from '../gestures'
import { expect, rest, test } from '../support'
import { openAsSupplier } from './support'

const figure = (page: Page, label: string) => page.locator('.figure', { hasText: label }).locator('.value')
const stored = (page: Page) => page.evaluate(() => localStorage.getItem('supplierInfo'))

// Late in the evening, seeded orders of yesterday would have been cancelled today.
test.beforeEach(({ backend }) => backend.world.setClock(new Date().setHours(12, 0)))

test('a buyer\'s order raises the figures, is reported short and exported; cancelled, it pops up', async ({ page, backend }) => {
  const { world } = backend
  await openAsSupplier(page, backend, '/pages/supplier/index')
  await expect(figure(page, '今日订单')).toHaveText(/\d/)
  const before = Number(await figure(page, '今日订单').textContent())

  const goods = world.goods.find(each => each.supplierId === 501 && !each.stockSale)!
  const order = placeOrder(world, { buyer: { roleCode: 2, relationCode: 'R0001' }, userCode: 'U13800000002', lines: [{ goods, pack: goods.normWeChartVo[0], amount: 5 }] })
  payOrder(world, order)
  await rest(page)
  // A line may have a `dataSource` of its own, which the report must not take over, and no total.
  await page.route(/orderPageList/, async (route) => {
    const reply = await (await route.fetch()).json()
    for (const line of reply.data.records)
      Object.assign(line, { dataSource: 4, amountTotal: null })
    await route.fulfill({ json: reply })
  })
  await page.getByText('订单明细').click()
  const line = cards(page).filter({ hasText: order.bookCode })
  await press(line, '缺货')
  await press(topSheet(page), '确定')
  await told(page, '请输入缺货描述')
  await topSheet(page).locator('.wd-input-number__action').first().click()
  await topSheet(page).locator('textarea').fill('到货不足')
  await press(topSheet(page), '确定')
  await expect(line).toContainText('已缺货上报')
  await expect(line.locator('.wd-button')).toHaveCount(0)
  expect(await backend.calls('supplierDeliveryReply_addSupplierDeliveryReply')).toEqual([{ id: order.lines[0].id, stockAmount: 4, stockReason: '到货不足', performaceState: 2, dataSource: 1 }])
  expect(await backend.calls('findSupplierOrderCountVo')).toHaveLength(1)

  await press(page, '导出')
  const download = page.waitForEvent('download')
  await agree(page, '打开文件')
  expect(readFileSync(await (await download).path(), 'utf8')).toContain(order.bookCode)
  expect(await backend.calls('exportSupplierDeliveryAppList')).toEqual([
    { appId: 'fendraApp', supplierId: '501', bookCode: '', deliveryDate: order.deliveryDate, state: '0', fileName: expect.stringMatching(/^出货单-\d{14}$/) },
  ])

  await page.goBack()
  await expect(figure(page, '今日订单')).toHaveText(String(before + 1))

  order.deliveryDate = '2030-01-01'
  cancelOrder(world, order)
  await page.reload()
  await expect(topSheet(page)).toContainText('今日已取消订单：1单')
  await topSheet(page).getByText(order.bookCode).click()
  await expect(line).toContainText('已缺货上报:4')
})

test('cancelled orders that load late pop up on their own page', async ({ page, backend }) => {
  const { world } = backend
  const goods = world.goods.find(each => each.supplierId === 501 && !each.stockSale)!
  const order = placeOrder(world, { buyer: { roleCode: 2, relationCode: 'R0001' }, userCode: 'U13800000002', lines: [{ goods, pack: goods.normWeChartVo[0], amount: 5 }] })
  payOrder(world, order)
  cancelOrder(world, order)
  const letGo = await backend.hold('getSupplierByUser')
  await openAsSupplier(page, backend, '/pages/supplier/index')
  await expect(page.getByText('应用中心')).toBeVisible()
  await page.goto('/#/pages/minePack/systemSettings')
  await expect(page.getByText('退出登录')).toBeVisible()
  letGo()
  const notice = page.getByText(`订单编号：${order.bookCode}`)
  await expect(notice).toBeAttached()
  await expect(notice).toBeHidden()
  await page.goBack()
  await expect(notice).toBeVisible()
})

test('filters leave out what is empty, and a tab never shows the lines of another', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/orderform', { state: 2 })
  await page.getByLabel('清除').click()
  await page.getByText('直送').click()
  await expect.poll(async () => (await backend.calls('getOrderPageList')).at(-1)).toEqual({ current: 1, search: { supplierId: 501, bookState: 2, deliveryMode: 2 } })
  await expect(cards(page).first()).toContainText('发货时间')

  await backend.trouble({ name: 'getOrderPageList', body: { code: 500, desc: '系统繁忙' } })
  await page.getByText(/^已取消\(/).click()
  await expect(page.getByText('重新加载')).toBeVisible()
  await expect(cards(page)).toHaveCount(0)
})

test('the stored supplier has no password and is never the former one; one that is not admitted opens nothing', async ({ page, backend }) => {
  supplierById(backend.world, 502).loginPassword = 'geheim'
  await openAsSupplier(page, backend, '/pages/supplier/index')
  const switchTo = async (name: string) => {
    await page.locator('.nav-bar .name').click()
    await press(topSheet(page).locator('.entry', { hasText: name }), '使用')
    await expect(page.locator('.nav-bar')).toContainText(name)
  }

  await press(page, '停业')
  await expect(page.locator('.nav-bar')).toContainText('(待审核)')

  await switchTo('南明冷鲜')
  await press(page, '稍后处理')
  expect(await stored(page)).toContain('南明冷鲜')
  expect(await stored(page)).not.toContain('geheim')
  await expect(page.getByText('补采供货')).toHaveCount(0)

  await switchTo('黔生菌菇')
  expect(await stored(page)).toBeNull()
  await page.getByText('Tarsel商城').click()
  await told(page, '还未入驻供应商！')
})

test('the workspace knows its supplier, also one that has closed, and forgets it each time it is left', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/mine/mine')
  for (const state of [SupplierState.Open, SupplierState.ShutDown]) {
    supplierById(backend.world, 501).state = state
    await page.getByText('供应商管理').tap()
    await expect(page.locator('.nav-bar .name')).toContainText(/./)
    await expect.poll(() => stored(page)).not.toBeNull()
    await page.goBack()
    await expect.poll(() => stored(page)).toBeNull()
  }
})

import { ordersOf } from '../../../demo/areas/order/world'
import { isOutletOrder } from '../../../demo/areas/warehouse/world'
import { OrderState } from '../../../src/models/order/order'
import { settle } from '../checkout/support'
import { button, cards, press, told, topSheet } from '../gestures'
import { expect, test } from '../support'
import { firstHolding, openAsStaff, openTool } from './support'

test('consigned goods are in the warehouse once their stocking order is received', async ({ page, backend }) => {
  test.slow()
  const { holding, numbers } = firstHolding(backend)
  await openAsStaff(page)
  const line = page.locator('.consignable', { hasText: holding.goods.productName })
  await press(line, '加入购物车')
  await expect(button(page, '去购物车(1)')).toBeVisible()
  await line.locator('.minus').click()
  await expect(button(page, '去购物车(0)')).toBeVisible()
  await press(line, '加入购物车')
  await backend.trouble({ name: 'addAmount', body: { code: 500, desc: '服务异常' } })
  await expect(button(page, '去购物车(1)')).toBeVisible()
  await line.locator('.plus').click()
  await told(page, '服务异常')
  await expect(line.locator('.count')).toHaveText('1')
  await line.locator('.count').click()
  await line.locator('input').fill('500')
  await line.locator('input').blur()
  await expect(button(page, '去购物车(60)')).toBeVisible()

  await button(page, '去购物车').click()
  await settle(page, { [holding.goods.productName]: 60 })
  await page.getByText('即刻配送', { exact: true }).waitFor()
  await page.getByText('铺货单').click()
  await button(page, '提交订单').click()

  const order = page.locator('.joined .table-row').first()
  await expect(order).toContainText('确认收货')
  expect(numbers()).toEqual([35, 40])
  await press(order, '确认收货')
  await expect(order).toContainText('已完成')
  expect(await backend.calls('findPageListToFrontList')).toHaveLength(1)
  await order.click()
  await expect(page.locator('.joined .table-row:visible')).toHaveText(/60\s*审核通过/)
  await openTool(page, 'warehouseManage')
  await expect(cards(page).first()).toContainText(/可用量：\s*95斤.*当前库存：\s*100斤/s)
})

test('the cart\'s count rises also for goods that have left the list meanwhile', async ({ page, backend }) => {
  const line = page.locator('.consignable', { hasText: firstHolding(backend).holding.goods.productName })
  await openAsStaff(page)
  const answer = await backend.hold('addCart')
  await press(line, '加入购物车')
  await page.getByText('肉禽', { exact: true }).click()
  await expect(line).toBeHidden()
  answer()
  await expect(button(page, '去购物车(1)')).toBeVisible()
})

test('a remark is written in the list, and kept or wiped in the order query', async ({ page, backend }) => {
  const order = ordersOf(backend.world).find(each => isOutletOrder(each) && each.state === OrderState.ToShip)!
  await openAsStaff(page, 'newOrderList')
  const card = cards(page).filter({ hasText: order.bookCode })
  await press(card, '备注')
  const remark = topSheet(page).locator('textarea')
  await remark.fill('  ')
  await press(topSheet(page), '确定')
  await told(page, '请输入备注内容')
  await remark.fill(' 放在前台 ')
  await backend.trouble({ name: 'findStorageBookPageList', delay: 1000 })
  await press(topSheet(page), '确定')
  await expect(remark).toBeHidden()
  await press(card, '备注')
  await expect(remark).toHaveValue('放在前台')
  await press(topSheet(page), '取消')
  await expect(card).toContainText(/运营备注：\s*放在前台/)
  expect(order.systemRemark).toBe('放在前台')
  expect((await backend.calls('findStorageBookPageList'))[0].search).toEqual({ restaurantCode: '', state: 31, relationCode: '', roleCode: 3 })

  await press(page, '订单查验')
  const box = page.locator('.order-search input')
  await backend.trouble({ name: 'findByKeyWord', delay: 1000 })
  const lateAnswer = page.waitForResponse(/findByKeyWord.*keyWord=DD&/)
  for (const keyWord of ['DD', order.bookCode]) {
    await box.fill(keyWord)
    await box.press('Enter')
  }
  await lateAnswer
  await expect(page.locator('.candidate')).toHaveCount(1)
  await page.locator('.candidate').click()
  await press(page, '编辑备注')
  await expect(remark).toHaveValue('放在前台')
  await remark.fill('')
  await press(topSheet(page), '确定')
  await expect(cards(page)).not.toContainText('放在前台')

  // It would go to the order that is still to come.
  await backend.hold('findWeChartByBookCode')
  await box.fill('DD')
  await box.press('Enter')
  await page.locator('.candidate').last().click()
  await expect(button(page, '编辑备注')).toBeHidden()
})

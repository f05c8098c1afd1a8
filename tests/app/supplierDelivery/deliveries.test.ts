import { agree, cards, pickDay, press, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, test } from '../support'

test('a supplier adds a driver, switches one off with a double tap, and deletes one', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/driverManage/driverManage')
  await press(page, '新增配送员')
  await page.getByText('请选择配送员').click()
  await topSheet(page, '陈小兵').getByText('陈小兵').click()
  await topSheet(page, '配送方式').getByText('直送').click()
  await press(topSheet(page, '配送方式'), '确定')
  await told(page, '请选择配送员')
  await topSheet(page, '配送方式').getByText('请选择配送员').click()
  await topSheet(page, '周明').locator('input').fill('159')
  await expect(page.getByText('周明')).toBeHidden()
  await page.getByText('何金贵(15900000423)').click()
  await press(topSheet(page, '配送方式'), '确定')
  await expect(cards(page).last()).toContainText(/何金贵.*直送/s)

  await backend.trouble({ name: 'supplierDriverInfo_changeIsEnable', delay: 1000 })
  await cards(page).first().locator('.wd-switch').dblclick()
  await told(page, '修改成功')
  await expect(cards(page).first().locator('.wd-switch')).not.toHaveClass(/is-checked/)
  expect(await backend.calls('supplierDriverInfo_changeIsEnable')).toHaveLength(1)

  await press(cards(page).first(), '删除')
  await agree(page)
  await expect(cards(page)).toHaveCount(2)
})

test('the schedule counts first, also on a retry, and a new filter opens the first tab', async ({ page, backend }) => {
  const lastAsked = async () => (await backend.calls('deliveryFindPageList')).at(-1)
  await backend.trouble({ name: 'deliveryFindCount', body: { code: 500, desc: '系统繁忙' } })
  await openAsSupplier(page, backend, '/pages/supplier/deliverySchedule')
  await press(page, '重新加载')
  await page.getByText(/^未交货\(\d+\)/).click()
  await expect.poll(lastAsked).toMatchObject({ type: 'open', deliveryMode: '1' })
  await expect(page.getByText('请于04:30前完成扫码交货')).toBeVisible()
  await page.getByText('直送').click()
  await expect.poll(lastAsked).toMatchObject({ type: 'must', deliveryMode: '2' })
  expect(await backend.calls('deliveryFindCount')).toHaveLength(3)
})

test('the shipping page counts all its tabs at once', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/deliver')
  await expect(cards(page).first()).toContainText('未打印')
  await expect(page.getByText(/^已入库\([1-9]\d*\)/)).toBeVisible()
  await page.getByText(/^已发货\([1-9]\d*\)/).click()
  await expect(cards(page).first()).toContainText('等待确认')
})

test('the partner channel marks its days, and loads the chosen one', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/kivanelOrder')
  await expect(cards(page).first()).toContainText('待配送')
  await page.locator('.filter').click()
  await pickDay(page, page.locator('.wd-month__day', { hasText: '已配送' }).last())
  await expect(cards(page).first()).toContainText('已配送')
})

test('depot returns count down in hours, and their type can be cleared', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/depotBackInfo')
  await expect(cards(page).first()).toContainText(/提货倒计时：\s*49:5\d:\d\d/)
  await page.getByText('退货单类型').click()
  await topSheet(page).getByText('报损带回').click()
  await expect(cards(page)).toHaveText([/报损带回/])
  await page.getByLabel('清除').click()
  await expect(cards(page)).toHaveCount(3)
})

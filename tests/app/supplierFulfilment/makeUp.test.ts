import { getDay } from '../../../src/models/common/dates'
import { addPicture, agree, cards, field, press, told, topSheet } from '../gestures'
import { connectPrinter, printedLabels } from '../print/support'
import { openAsSupplier } from '../supplier/support'
import { expect, rest, test } from '../support'

test('a task is accepted, its amount reported with a voucher and its labels printed', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/supplementary')
  const task = cards(page).first()
  await expect(page.getByText('需要供货方在3:00前')).toBeVisible()
  await press(task, '接单')
  await expect(page.locator('uni-modal')).toContainText('需要在3:00前将货物送达Tarsel进货仓库')
  await agree(page)

  await press(task, '填写补采金额')
  await field(page, '补采商品重量').fill('2..5')
  await expect(field(page, '补采商品重量')).toHaveValue('2.5')
  await field(page, '补采单价').fill('3')
  await backend.trouble({ name: 'imgupload', status: 413 })
  await addPicture(page)
  await expect(topSheet(page)).toContainText('上传失败')
  await press(page, '确 认')
  await told(page, '请上传补采凭证')
  await page.locator('.wd-upload__close').click()
  await addPicture(page)
  await expect(page.locator('.wd-upload__picture')).toHaveCount(1)
  await expect.poll(() => backend.calls('imgupload')).toHaveLength(2)
  await press(page, '确 认')
  await press(task, '补采金额详情')
  // The form, which may still be leaving, shows the amount too.
  const details = topSheet(page, '录入人')
  await expect(details).toContainText('7.50元')
  expect(await backend.calls('procInstance_supplyRemark')).toEqual([
    { id: expect.any(Number), weight: '2.5', unitPrice: '3', totalAmount: '7.50', voucher: expect.stringMatching(/^[^,]+$/), specialRemark: '', exceptionRemark: '' },
  ])
  await details.getByLabel('关闭').click()
  await expect(details).toBeHidden()

  await connectPrinter(page)
  await task.getByLabel('选择').click()
  await expect(page.getByText('已选 1 项')).toBeVisible()
  await press(page, '批量打印标签')
  await expect(page.getByText('已选 1 项')).toBeHidden({ timeout: 20_000 })
  await expect(task).toContainText('已打印')
  expect((await printedLabels(page)).length).toBeGreaterThan(0)
})

test('a refusal is told only when it was taken, and a task that runs out can no longer be answered', async ({ page, backend }) => {
  await page.clock.install()
  await openAsSupplier(page, backend, '/pages/supplier/supplementary')
  await backend.trouble({ name: 'procInstanceOperate', body: { code: 500, desc: '系统繁忙' } })
  await press(cards(page).first(), '缺货拒单')
  await agree(page)
  await told(page, '系统繁忙')
  await press(cards(page).first(), '缺货拒单')
  await agree(page)
  await told(page, '订单拒绝成功')
  await expect(cards(page)).toHaveCount(3)

  await rest(page)
  await page.clock.fastForward('06:00')
  await expect(cards(page).first()).toContainText('已超时')
  await press(cards(page).first(), '接单')
  await told(page, '接单时间已超时，无法继续操作')
  expect(await backend.calls('procInstanceOperate')).toHaveLength(2)

  await page.getByText('已完成', { exact: true }).click()
  await expect(cards(page).first()).toContainText('已拒绝')
  await expect(cards(page).locator('.wd-button')).toHaveCount(0)
})

test('the tasks are those of the last week; a chosen day before it has all its tasks', async ({ page, backend }) => {
  const lastSearch = async () => (await backend.calls('findOrderByRepurchase')).at(-1).search
  const day = expect.stringMatching(/^\d{4}-\d\d-\d\d$/)
  const search = { state: 1, productName: '', supplierId: 501 }
  await openAsSupplier(page, backend, '/pages/supplier/supplementary')
  await expect(cards(page)).toHaveCount(4)
  expect(await lastSearch()).toEqual({ ...search, deliveryDate: day, startDate: day, endDate: day })
  await page.getByLabel('清除').click()
  await expect.poll(lastSearch).toEqual({ ...search, startDate: day, endDate: day })
  await openAsSupplier(page, backend, '/pages/supplier/supplementary', { startDate: getDay(1) })
  await expect.poll(lastSearch).toEqual({ ...search, deliveryDate: day })
})

test('a task shows as accepted when only the answer was lost', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/supplementary')
  await backend.trouble({ name: 'procInstanceOperate', lost: true })
  await press(cards(page).first(), '接单')
  await agree(page)
  await expect(page.locator('uni-modal')).toContainText('请先核对')
  await agree(page, '知道了')
  await expect(cards(page).first()).toContainText('填写补采金额')
})

test('a replenishment order is accepted for a fee and handed to the courier', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/replenishment', { supplierId: 501 })
  const order = cards(page).first()
  await expect(page.getByText('待处理(3)')).toBeVisible()
  await press(order, '接 单')
  await field(page, '补采费用').fill('12.5')
  await press(page, '立即接单')
  await agree(page)
  await expect(order).toContainText('罗文斌(137****8216)')
  expect(await backend.calls('supplierCheckBucai')).toMatchObject([{ supplierCheckStatus: '1', supplierQuotation: '1250' }])

  await press(order, '确定交货')
  await expect(page.locator('uni-modal')).toContainText('费用：12.5元，交付配送员。')
  await agree(page)
  await expect(page.getByText('待处理(2)')).toBeVisible()
})

test('the tasks before the warehouse keep their ticks over tabs and kinds, and take an exception report', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/replenishment', { supplierId: 501 })
  await page.getByText('仓前补采', { exact: true }).click()
  await expect(page.getByText('待处理(4)')).toBeVisible()
  await rest(page)
  await page.getByText('全选').click()

  await page.getByText('已完成', { exact: true }).click()
  await press(cards(page).first(), '异常反馈')
  await topSheet(page).getByText('延迟送达').click()
  await press(page, '确 认')
  await expect(cards(page).first()).toContainText('异常反馈详情')
  expect(await backend.calls('procInstance_supplyExceptionFeedback')).toEqual([{ id: expect.any(Number), type: '2', exceptionRemark: '' }])
  expect((await backend.calls('findOrderByRepurchase')).at(-1).search).toEqual({ state: 2, supplierId: 501, deliveryDate: '' })

  await page.getByText('仓后补采', { exact: true }).click()
  await expect(page.getByText('待处理(3)')).toBeVisible()
  await page.getByText('仓前补采', { exact: true }).click()
  await expect(page.getByText('已选 2 项')).toBeVisible()
})

import type { Page } from '@playwright/test'
import type { PrintCountEntry } from '../../../src/models/print/result'
import type { Backend } from '../support'
import process from 'node:process'
import { cancelOrder } from '../../../demo/areas/order/world'
import { isWeighed, printerStateOf, vouchersOf } from '../../../demo/areas/supplierLabels/world'
import { repliesOf } from '../../../demo/areas/supplierOrders/world'
import { LabelSide } from '../../../src/models/supplier/printing/labelFilter'
import { PrinterState } from '../../../src/models/supplier/printing/printList'
import { agree, button } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, rest, test } from '../support'
import { connectPrinter, dropLink, FETCH, lineOf, loadPaper, printedLabels, PRINTING, search, startBatch } from './support'

const LIST = 'carDSCNewPrint_findNewPrinterProductListPage'
const REPORT = 'carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds'

test.describe.configure({ timeout: 120_000 })

const open = (page: Page, backend: Backend) => openAsSupplier(page, backend, '/pages/supplier/newPrintTag')
const lastSearch = async (backend: Backend) => (await backend.calls(LIST)).at(-1)?.search
const toast = (page: Page) => page.locator('uni-toast')

/** Lines of loose mushrooms that wait for two copies each. */
function mushrooms({ world }: Backend) {
  return vouchersOf(world, 501).filter(voucher => voucher.line.goods.productName!.startsWith('鲜香菇') && voucher.copies === 2 && printerStateOf(voucher) === PrinterState.ToPrint)
}

/** Shows these lines to a supplier who has a printer and has confirmed the delivery day, and ticks some of them. */
async function openMushrooms(page: Page, backend: Backend, ...ticked: ReturnType<typeof mushrooms>) {
  repliesOf(backend.world).fulfilments.push({ supplierId: 501, createTime: 0 })
  await open(page, backend)
  await connectPrinter(page)
  await search(page, '鲜香菇')
  await page.getByText('展开所有订单').tap()
  for (const { order } of ticked)
    await lineOf(page, order.bookCode).getByText('订单序号').tap()
}

/** The labels of each report: the voucher's id, with "+" for an attribute label. */
async function reports(backend: Backend): Promise<string[][]> {
  const sent: { printCountList: PrintCountEntry[] }[] = await backend.calls(REPORT)
  return sent.map(({ printCountList }) => printCountList.map(({ voucherId, isScatteredRecord }) => `${voucherId}${isScatteredRecord === 1 ? '+' : ''}`))
}

const copy = ({ line }: { line: { id: number } }) => [`${line.id}`, `${line.id}+`]

test('a confirmed delivery day stays confirmed when the backend\'s time zone has another date', async ({ page, backend }) => {
  process.env.TZ = new Date().getHours() < 19 ? 'Etc/GMT+12' : 'Pacific/Kiritimati'
  await open(page, backend)
  await page.getByText('全选').tap()
  await button(page, '批量打印').tap()
  await button(page, '正常履约').tap()
  await expect(toast(page)).toContainText('履约成功！')
  await rest(page)
  await button(page, '批量打印').tap()
  await expect(toast(page)).toContainText('请先连接蓝牙打印机')
})

test('who prints right after the confirmation isn\'t asked for it again', async ({ page, backend }) => {
  await open(page, backend)
  await page.getByText('全选').tap()
  await button(page, '批量打印').tap()
  const answer = await backend.hold('supplierReply_findInfoByParam')
  await button(page, '正常履约').tap()
  await expect(toast(page)).toContainText('履约成功！')
  await button(page, '批量打印').tap()
  await expect(toast(page)).toContainText('请先连接蓝牙打印机')
  answer()
})

test('a batch waits until the delivery day is confirmed, then prints every copy with its attribute label', async ({ page, backend }) => {
  const [first, second] = mushrooms(backend)
  await open(page, backend)
  await search(page, '鲜香菇')
  await page.getByText('展开所有订单').tap()
  for (const { order } of [first, second])
    await lineOf(page, order.bookCode).getByText('订单序号').tap()
  await expect(page.locator('.u-foot-bar')).toContainText(/共1种商品\s*共计4份/)

  await button(page, '批量打印').tap()
  await button(page, '正常履约').tap()
  await expect(toast(page)).toContainText('履约成功！')
  expect(await backend.calls(FETCH)).toEqual([])

  await connectPrinter(page)
  await startBatch(page, backend)
  await expect.poll(() => reports(backend), PRINTING).toEqual([[first, first, second, second].flatMap(copy)])
  const labels = (await printedLabels(page)).map(text => text.includes('生产商') ? '+' : text.match(/DD\d+/)?.[0])
  expect(labels).toEqual([first, first, second, second].flatMap(({ order }) => [order.bookCode, '+']))
  await expect(page.locator('.u-foot-bar')).toContainText('共计0份')

  await page.locator('.state-tabs').getByText('已打印').tap()
  await page.getByText('展开所有订单').tap()
  await expect(lineOf(page, first.order.bookCode)).toContainText('打印份数:2')

  await button(page, '重置打印').tap()
  await page.locator('uni-modal').getByText('确定', { exact: true }).tap()
  await expect(lineOf(page, first.order.bookCode)).toHaveCount(0)
  expect(mushrooms(backend).map(({ line }) => line.id)).toContain(first.line.id)
})

test('paper ends half-way: just the printed labels are reported, and the rest follows once a dropped link is back', async ({ page, backend }) => {
  const [first, second] = mushrooms(backend)
  await openMushrooms(page, backend, first, second)

  await loadPaper(page, 6)
  await startBatch(page, backend)
  await expect.poll(() => reports(backend), PRINTING).toEqual([[first, first, second].flatMap(copy)])
  expect(await printedLabels(page)).toHaveLength(6)
  const progress = page.locator('.wd-popup', { hasText: '标签打印中' })
  await expect(progress).toContainText('打印机缺纸')
  await page.locator('uni-modal .uni-modal__btn').last().tap()
  await progress.getByLabel('关闭').tap()

  await loadPaper(page)
  await dropLink(page)
  await expect(lineOf(page, first.order.bookCode)).toHaveCount(0)
  await expect(lineOf(page, second.order.bookCode)).toContainText('打印份数:1')
  await expect(page.locator('.demo-tab')).toBeVisible(PRINTING)
  await startBatch(page, backend)
  await expect.poll(async () => (await reports(backend)).slice(1), PRINTING).toEqual([copy(second)])
  expect(await printedLabels(page)).toHaveLength(8)
})

test('a printed line leaves the others as they are, also when the list can\'t be read again', async ({ page, backend }) => {
  const [first, second] = mushrooms(backend)
  await openMushrooms(page, backend)
  await backend.trouble({ name: LIST, body: { code: 500, desc: '系统繁忙' } })
  await button(lineOf(page, first.order.bookCode), '打印标签').tap()
  await button(page, '关闭弹窗').tap(PRINTING)
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(lineOf(page, first.order.bookCode)).toHaveCount(0)
  await expect(lineOf(page, second.order.bookCode)).toBeVisible()
})

test('while a report is slow, its line is not offered again, new ticks stay, and the printed tab catches up', async ({ page, backend }) => {
  const [first, second] = mushrooms(backend)
  const tabs = page.locator('.state-tabs')
  await openMushrooms(page, backend)
  const answers = [await backend.hold(REPORT, 1), await backend.hold(REPORT, 1)]
  await button(lineOf(page, first.order.bookCode), '打印标签').tap()
  await button(page, '关闭弹窗').tap(PRINTING)
  await tabs.getByText('已打印').tap()
  await tabs.getByText('待打印').tap()
  await page.getByText('展开所有订单').tap()
  await lineOf(page, second.order.bookCode).getByText('订单序号').tap()
  await expect(lineOf(page, first.order.bookCode)).toHaveCount(0)
  answers[0]()
  await rest(page)
  await expect(page.locator('.u-foot-bar')).toContainText('共计2份')

  await startBatch(page, backend)
  await page.locator('.wd-popup', { hasText: '标签打印中' }).getByLabel('关闭').tap()
  await tabs.getByText('已打印').tap()
  await page.getByText('展开所有订单').tap()
  await expect(lineOf(page, first.order.bookCode)).toBeVisible()
  answers[1]()
  await expect(lineOf(page, second.order.bookCode)).toBeVisible(PRINTING)
})

for (const { answer, trouble, message } of [
  { answer: 'is lost', trouble: { lost: true }, message: '请先核对' },
  { answer: 'is a refusal', trouble: { body: { code: 500, desc: '系统繁忙' } }, message: '已打印的标签未能登记' },
]) {
  test(`printed lines are not offered once more when the answer to their report ${answer}`, async ({ page, backend }) => {
    const [first, second] = mushrooms(backend)
    await openMushrooms(page, backend, first, second)
    await backend.trouble({ name: REPORT, ...trouble })
    // It ends among the copies of the second line.
    await loadPaper(page, 6)
    await startBatch(page, backend)
    for (const told of ['打印机缺纸', message]) {
      await expect(page.locator('uni-modal')).toContainText(told, PRINTING)
      await agree(page, '知道了')
    }
    await page.locator('.wd-popup', { hasText: '标签打印中' }).getByLabel('关闭').tap()
    await search(page, '鲜香菇')
    await rest(page)
    await expect(page.locator('.u-foot-bar')).toContainText('共计0份')
  })
}

test('after a print, the products below stay unfolded, with the ticks that were set meanwhile', async ({ page, backend }) => {
  const waiting = vouchersOf(backend.world, 501).filter(voucher => voucher.side === LabelSide.Shops && !isWeighed(voucher.line) && printerStateOf(voucher) === PrinterState.ToPrint)
  const { order } = waiting.find((voucher, n) => voucher.order === waiting[n + 1]?.order)!
  const products = page.locator('.print-card')
  await open(page, backend)
  await connectPrinter(page)
  await page.locator('.search-field input').fill(order.bookCode)
  await page.locator('.search-field input').press('Enter')
  const count = waiting.filter(voucher => voucher.order === order).length
  await expect(products).toHaveCount(count)
  for (const n of [0, 1])
    await products.nth(n).getByText('展开所有订单').tap()
  const records = await backend.hold(FETCH, 1)
  await button(products.first(), '打印标签').tap()
  await products.nth(1).getByText('订单序号').tap()
  records()
  await expect(products).toHaveCount(count - 1, PRINTING)
  await expect(products.first().getByText('订单序号')).toBeVisible()
  await expect(page.locator('.u-foot-bar')).toContainText('共1种商品')
})

test('a line whose report is late reaches the printed tab, also when another one was reprinted there', async ({ page, backend }) => {
  const [line, earlier] = mushrooms(backend)
  earlier.labelling.printed = earlier.copies
  await openMushrooms(page, backend)
  const answer = await backend.hold(REPORT, 1)
  await button(lineOf(page, line.order.bookCode), '打印标签').tap()
  await button(page, '关闭弹窗').tap(PRINTING)
  await page.locator('.state-tabs').getByText('已打印').tap()
  await page.getByText('展开所有订单').tap()
  await button(lineOf(page, earlier.order.bookCode), '补打标签').tap()
  await button(page, '关闭弹窗').tap(PRINTING)
  answer()
  await expect(lineOf(page, line.order.bookCode)).toBeVisible()
})

test('a batch whose page is left goes on, in sight of the page when it is opened again', async ({ page, backend }) => {
  const [first, second] = mushrooms(backend)
  repliesOf(backend.world).fulfilments.push({ supplierId: 501, createTime: 0 })
  await openAsSupplier(page, backend, '/pages/supplier/index')
  const openLabels = () => page.getByText('新打印标签').tap()
  await openLabels()
  await connectPrinter(page)
  await search(page, '鲜香菇')
  await page.getByText('展开所有订单').tap()
  for (const { order } of [first, second])
    await lineOf(page, order.bookCode).getByText('订单序号').tap()
  await startBatch(page, backend)
  await expect.poll(() => printedLabels(page), PRINTING).not.toEqual([])
  await page.goBack()
  await expect(page.locator('.connector')).toHaveCount(0)

  await openLabels()
  const progress = page.locator('.wd-popup', { hasText: '标签打印中' })
  await expect(progress).toContainText('总商品数：2')
  await expect(lineOf(page, first.order.bookCode)).toHaveCount(0, PRINTING)
  await expect(progress).toBeHidden()
  expect(await reports(backend)).toEqual([[first, first, second, second].flatMap(copy)])
  expect(await printedLabels(page)).toHaveLength(8)
})

test('a batch takes no line that a filter hides, and tells why its labels are refused', async ({ page, backend }) => {
  const [line] = mushrooms(backend)
  await openMushrooms(page, backend, line)
  await search(page, '芦笋')
  await startBatch(page, backend)
  await expect(toast(page)).toContainText('请选择需要打印的数据！')

  await page.getByText('全选').tap()
  await search(page, '鲜香菇')
  cancelOrder(backend.world, line.order)
  await startBatch(page, backend)
  await expect(page.locator('uni-modal')).toContainText(`订单${line.order.bookCode}已取消`)
  expect(await printedLabels(page)).toEqual([])
})

test('header and list follow the label side, the route and the norm', async ({ page, backend }) => {
  const sheet = page.locator('.wd-popup:visible')
  await open(page, backend)
  await expect(page.getByText('请于04:30前')).toBeVisible()
  await page.getByText('区域-全部').tap()
  await sheet.getByText('南明', { exact: true }).tap()
  await page.getByText('线路-全部').tap()
  await sheet.getByText('云岩-3号线').tap()
  await expect(toast(page)).toContainText('当前线路可能不属于所选区域')

  await page.locator('.filter', { hasText: '商家端' }).tap()
  await sheet.getByText('客户端').tap()
  await expect(page.locator('.wave.chosen')).toHaveText('凌晨送')
  await expect(page.getByText('请于01:30前')).toBeVisible()
  await expect.poll(() => lastSearch(backend)).toEqual({ roleName: '客户端', roleCode: 3, restGroupDeliveryType: 3, keyWord: '', endPayTime: '', deliveryDate: '', printerState: 1, supplierId: 501 })
  expect(await backend.calls('getRouteAll')).toHaveLength(1)

  await page.getByText('请选择商品规格').tap()
  await button(sheet, '确定').tap()
  await expect(toast(page)).toContainText('请选择规格')
  await sheet.getByText('规格：散装 1斤').tap()
  await sheet.locator('input').fill('没有')
  await expect(sheet.getByText('规格：')).toHaveCount(0)
  await button(sheet, '确定').tap()
  await expect.poll(() => lastSearch(backend)).toMatchObject({ skuValue: '散装 1斤' })
})

test('a line is found by its serial and printed from there', async ({ page, backend }) => {
  const voucher = mushrooms(backend).at(-1)!
  const sheet = page.locator('.wd-popup', { hasText: '序号状态' })
  await open(page, backend)
  await connectPrinter(page)
  await button(page, '序号校验').tap()
  for (const field of [0, 1].map(n => sheet.locator('.serial input').nth(n))) {
    await field.fill(`${voucher.serial}a`)
    await expect(field).toHaveValue(String(voucher.serial))
  }
  await button(sheet, '查询').tap()
  await expect(sheet.getByText(/打印序号/).filter({ hasNotText: new RegExp(` ${voucher.serial}\\s*$`) })).toHaveCount(0)
  const line = sheet.locator('.print-line', { hasText: voucher.order.bookCode })
  await button(line, '打印标签').tap()
  await button(page, '关闭弹窗').tap(PRINTING)
  await expect.poll(() => reports(backend)).toEqual([[voucher, voucher].flatMap(copy)])
  await expect(line).toHaveCount(0)

  await sheet.getByText('序号状态').tap()
  // How far down the row stands depends on the time of day.
  await expect(async () => {
    await sheet.locator('.serial-row').last().scrollIntoViewIfNeeded()
    await expect(sheet.locator('.serial-row', { hasText: new RegExp(`^${voucher.serial}已打印`) })).toBeVisible({ timeout: 1000 })
  }).toPass({ timeout: 20_000 })
})

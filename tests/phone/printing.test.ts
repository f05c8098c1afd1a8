import type { APIRequestContext } from '@playwright/test'
import type { Backend } from '../app/support'
import type { Phone } from './shell'
import { supplierById, suppliersOf } from '../../demo/areas/supplier/world'
import { printerStateOf, vouchersOf } from '../../demo/areas/supplierLabels/world'
import { repliesOf } from '../../demo/areas/supplierOrders/world'
import { PrinterState } from '../../src/models/supplier/printing/printList'
import { button } from '../app/gestures'
import { connectPrinter, lineOf, PRINTING, search } from '../app/print/support'
import { SUPPLIER_MOBILE } from '../app/supplier/support'
import { expect, sessionOf, test } from './support'

const SUPPLIER = 501
const GPRINTER = '佳博打印机'

async function openLabelPage(phone: Phone, { world }: Backend, request: APIRequestContext) {
  const { loginPassword: _, ...supplier } = supplierById(world, SUPPLIER)
  suppliersOf(world).inUse.set(SUPPLIER_MOBILE, SUPPLIER)
  phone.choose = texts => texts[0].startsWith('android.permission') ? 0 : texts.includes(GPRINTER) ? texts.indexOf(GPRINTER) : undefined
  await phone.start({ lifeData: await sessionOf(request, SUPPLIER_MOBILE), supplierInfo: supplier })
  await phone.rest()
  await phone.run(`uni.navigateTo({ url: '/pages/supplier/newPrintTag?id=${SUPPLIER}&areaCode=${supplier.areaCode}' })`)
  await expect.poll(() => phone.route).toBe('/pages/supplier/newPrintTag')
  return phone.view()
}

test('a batch over Bluetooth comes out whole and once, though the printer is switched off in the middle of a label', async ({ phone, backend, request }) => {
  test.slow()
  const { printer } = phone.bluetooth
  const voucher = vouchersOf(backend.world, SUPPLIER).find(each => each.line.goods.productName!.startsWith('鲜香菇') && each.copies === 2 && printerStateOf(each) === PrinterState.ToPrint)!
  repliesOf(backend.world).fulfilments.push({ supplierId: SUPPLIER, createTime: 0 })
  // In small pieces a label takes longer than the phone needs to notice the loss.
  phone.bluetooth.largestMtu = 0

  const page = await openLabelPage(phone, backend, request)
  await connectPrinter(page)
  await search(page, '鲜香菇')
  await page.getByText('展开所有订单').tap()
  await lineOf(page, voucher.order.bookCode).getByText('订单序号').tap()
  await button(page, '批量打印').tap()

  const { take } = printer
  printer.take = (bytes) => {
    take(bytes)
    if (printer.printed.length !== 2 || bytes.length < 20)
      return
    printer.take = take
    printer.power(false)
    setTimeout(printer.power, 2000, true)
  }
  await expect.poll(() => backend.calls('carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds'), { timeout: 90_000 }).toMatchObject([{ printCountList: { length: 4 } }])
  const [first, firstAttributes, ...second] = printer.printed.map(({ marks }) => marks.filter(mark => !JSON.stringify(mark).includes('打印：')))
  expect(second).toEqual([first, firstAttributes])
  expect(printer.on).toBe(true)
})

test('the bar tells whether a printer of Gprinter\'s plug-in can be reached, and asks only while it is seen', async ({ phone, backend, request }) => {
  test.slow()
  const { printer } = phone.bluetooth
  const page = await openLabelPage(phone, backend, request)
  const bar = page.locator('.connector')
  const sheet = page.locator('.wd-popup', { hasText: '搜索蓝牙设备' })
  await bar.getByText('其他打印机').tap()
  await expect(bar).toContainText(GPRINTER)
  await bar.getByText('配置蓝牙').tap()
  await sheet.locator('uni-button', { hasText: '搜索蓝牙设备' }).tap()
  await sheet.getByText('GP-3120', { exact: true }).tap()
  await expect(bar).toContainText('已连接')

  let queries = 0
  const { take } = printer
  printer.take = (bytes) => {
    queries++
    take(bytes)
  }
  await expect.poll(() => queries, PRINTING).toBe(2)
  phone.emit('pause', {})
  await page.waitForTimeout(11_000)
  expect(queries).toBe(2)
  phone.emit('resume', {})
  printer.power(false)
  await expect(bar).toContainText('未连接到打印机', PRINTING)
  printer.power(true)
  await bar.getByText('配置蓝牙').tap()
  await sheet.locator('uni-button', { hasText: '确定' }).tap()
  await expect(bar).toContainText('已连接')
  await bar.getByText('打印测试').tap()
  await expect.poll(() => printer.printed, PRINTING).toHaveLength(2)
})

import { supplierById, suppliersOf } from '../../demo/areas/supplier/world'
import { printerStateOf, vouchersOf } from '../../demo/areas/supplierLabels/world'
import { repliesOf } from '../../demo/areas/supplierOrders/world'
import { PrinterState } from '../../src/models/supplier/printing/printList'
import { button } from '../app/gestures'
import { connectPrinter, lineOf, search } from '../app/print/support'
import { SUPPLIER_MOBILE } from '../app/supplier/support'
import { expect, sessionOf, test } from './support'

test('a batch over Bluetooth comes out whole and once, though the printer is switched off in the middle of a label', async ({ phone, backend, request }) => {
  test.slow()
  const { printer } = phone.bluetooth
  const voucher = vouchersOf(backend.world, 501).find(each => each.line.goods.productName!.startsWith('鲜香菇') && each.copies === 2 && printerStateOf(each) === PrinterState.ToPrint)!
  const { loginPassword: _, ...supplier } = supplierById(backend.world, 501)
  suppliersOf(backend.world).inUse.set(SUPPLIER_MOBILE, supplier.id)
  repliesOf(backend.world).fulfilments.push({ supplierId: supplier.id, createTime: 0 })
  phone.choose = ([name]) => name.startsWith('android.permission') ? 0 : undefined
  // In small pieces a label takes longer than the phone needs to notice the loss.
  phone.bluetooth.largestMtu = 0

  await phone.start({ lifeData: await sessionOf(request, SUPPLIER_MOBILE), supplierInfo: supplier })
  await phone.rest()
  await phone.run(`uni.navigateTo({ url: '/pages/supplier/newPrintTag?id=${supplier.id}&areaCode=${supplier.areaCode}' })`)
  await expect.poll(() => phone.route).toBe('/pages/supplier/newPrintTag')
  const page = await phone.view()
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

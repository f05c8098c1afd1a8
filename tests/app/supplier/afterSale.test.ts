import { openCase } from '../../../demo/areas/afterSale/world'
import { salesOf } from '../../../demo/areas/supplierOrders/world'
import { addPicture, agree, button, cards, press, told, topSheet } from '../gestures'
import { expect, rest, test } from '../support'
import { openAsSupplier } from './support'

test('a supplier decides the cases of its buyers', async ({ page, backend }) => {
  const [missing, spoilt] = salesOf(backend.world, 501).filter(({ order }) => order.finishTime)
  const application = { afterSaleTypeChildren: '', wantHandle: '1', productFullPic: '', productLabelPic: '', descriptionPic: '' }
  const first = openCase(backend.world, missing.order, missing.line, { ...application, afterSaleTypeParent: '3', description: '少送了一样' })
  const second = openCase(backend.world, spoilt.order, spoilt.line, { ...application, afterSaleTypeParent: '1', description: '已经发霉' })
  await openAsSupplier(page, backend, '/pages/supplier/aftersale')

  const stockOut = cards(page).filter({ hasText: '少送了一样' })
  await press(stockOut, '自己处理')
  await expect(stockOut).toContainText('处理中')
  await press(cards(page).filter({ hasText: '已经发霉' }), '平台自行处理')
  await agree(page)
  await told(page, '数据提交成功')
  expect([first.supplierHandleWay, second.supplierHandleWay]).toEqual(['1', '5'])

  await stockOut.getByText('处理进度').click()
  await expect(topSheet(page)).toContainText('由供应商处理')
})

test('a case whose time runs out on the screen can no longer be decided', async ({ page, backend }) => {
  const [{ order, line }] = salesOf(backend.world, 501).filter(({ order }) => order.finishTime)
  openCase(backend.world, order, line, { afterSaleTypeParent: '3', afterSaleTypeChildren: '', wantHandle: '1', productFullPic: '', productLabelPic: '', descriptionPic: '', description: '少送了一样' })
  await page.clock.install()
  await openAsSupplier(page, backend, '/pages/supplier/aftersale')
  const stockOut = cards(page).filter({ hasText: '少送了一样' })
  await expect(button(stockOut, '自己处理')).toBeVisible()
  await rest(page)
  await page.clock.fastForward('31:00')
  await expect(stockOut).toContainText('已超时')
})

test('an appeal needs a picture that was uploaded; a duty can be admitted', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/aftersale')
  await page.getByText('责任管理').click()
  await press(page, '立即申诉')
  await page.getByText('请选择申诉原因').click()
  await page.getByText('配送途中损坏', { exact: true }).click()
  await page.locator('textarea').fill('装车时完好，有照片')

  await backend.trouble({ name: 'imgupload', status: 500 })
  await addPicture(page)
  await expect(topSheet(page)).toContainText('上传失败')
  await press(page, '确定提交')
  await told(page, '请选上传凭证')

  await page.locator('.wd-upload__close').click()
  await addPicture(page)
  await expect(page.locator('.wd-upload__preview')).toHaveCount(1)
  await expect(page.locator('.wd-upload__mask')).toHaveCount(0)
  await press(page, '确定提交')
  await expect(cards(page).first()).toContainText('待审核')
  expect(await backend.calls('appealComplainting')).toEqual([
    { id: expect.any(Number), complaintReason: '2', complaintDescription: '装车时完好，有照片', complaintCertificate: expect.stringMatching(/^upload\/\d+\.\w+$/) },
  ])

  await press(cards(page).first(), '认 责')
  await agree(page)
  await expect(cards(page).first()).toContainText('已处理')
})

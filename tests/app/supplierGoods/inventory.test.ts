import type { Backend } from '../support'
import { linesOfSupplier } from '../../../demo/areas/order/world'
import { listingsOf } from '../../../demo/areas/supplierGoods/world'
import { getDay } from '../../../src/models/common/dates'
import { agree, button, field, formRow, hammer, takeCall, told, topSheet, touch } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, rest, test } from '../support'
import { productRow } from './support'

const firstOnSale = ({ world }: Backend) => listingsOf(world, 501).find(({ goods }) => !goods.withdrawn)!

test('prices are typed key by key, a jump has to be confirmed, and an abandoned shelf state does not go out with them', async ({ page, backend }) => {
  const { productName, norms } = firstOnSale(backend)
  Object.assign(norms[0], { unitCount: 2, priceUnitName: '斤', notePackageUnitName: '袋', unitPrice: 1200, truePrice: 2400 })
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, productName).getByText('下架').click()
  await topSheet(page, '修改上下架状态').getByText('下架', { exact: true }).first().click()
  await topSheet(page, '修改上下架状态').getByLabel('关闭').click()

  await productRow(page, productName).getByText('改价格').click()
  const prices = topSheet(page, '规格-1')
  const [unitPrice, salePrice] = [field(prices, '商品单价').first(), field(prices, '商品售价').first()]
  await unitPrice.fill('0')
  await unitPrice.blur()
  await told(page, '请输入正确的单价(保留两位小数)')
  for (const [typed, computed] of [['0.5', '1.00'], ['15.5', '31.00']]) {
    await unitPrice.clear()
    await unitPrice.pressSequentially(typed, { delay: 150 })
    await expect(salePrice).toHaveValue(computed)
    await expect(unitPrice).toHaveValue(typed)
  }
  await button(prices, '确定').click()
  await expect(topSheet(page, '价格过高提醒')).toContainText(/原价:\s*24.00\s*现价:\s*31.00/)
  await button(page, '确认修改').click()
  await told(page, '修改价格成功')
  const [{ norms: [sent] }] = await backend.calls('productUpdateSupplierById')
  expect(sent).toMatchObject({ unitPrice: 1550, truePrice: 3100, normState: 1 })
})

test('a form opened from a row that has just been changed holds the new values', async ({ page, backend }) => {
  const { productName } = firstOnSale(backend)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, productName).getByText('改价格').click()
  await backend.trouble({ name: 'getSupplierProductPageListV2', status: 500 })
  await field(topSheet(page, '规格-1'), '商品售价').first().fill('45.01')
  await button(topSheet(page, '规格-1'), '确定').click()
  await button(page, '确认').click()
  await agree(page, '知道了')

  await productRow(page, productName).getByText('编辑').click()
  await field(page, '商品名称').fill('好菜')
  await button(page, '保存').click()
  await told(page, '修改成功')
  expect((await backend.calls('productUpdateSupplierById')).at(-1).norms[0]).toMatchObject({ truePrice: 4501 })
})

test('a row whose price is still being changed can\'t be edited', async ({ page, backend }) => {
  const { productName } = firstOnSale(backend)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, productName).getByText('改价格').click()
  await field(topSheet(page, '规格-1'), '商品售价').first().fill('45.01')
  await button(topSheet(page, '规格-1'), '确定').click()
  const answer = await backend.hold('productUpdateSupplierById')
  const tapped = hammer(button(page, '确认'))
  await expect.poll(() => backend.calls('productUpdateSupplierById')).toHaveLength(1)
  await button(topSheet(page, '规格-1'), '取消').click()
  await told(page, '正在提交，请稍候')
  answer()
  await tapped
  await expect(productRow(page, productName)).toContainText('￥45.01元')
  expect(await backend.calls('productUpdateSupplierById')).toHaveLength(1)
})

test('a save whose page was left shows in the list once it is answered', async ({ page, backend }) => {
  const { productName } = firstOnSale(backend)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, productName).getByText('编辑').click()
  await field(page, '商品名称').fill('好菜')
  const answer = await backend.hold('productUpdateSupplierById')
  await button(page, '保存').click()
  await expect.poll(() => backend.calls('productUpdateSupplierById')).toHaveLength(1)
  await page.goBack()
  await expect.poll(() => backend.calls('getSupplierProductPageListV2')).toHaveLength(2)
  await expect(productRow(page, productName)).toBeVisible()
  answer()
  await expect(productRow(page, '好菜')).toBeVisible()
})

test('a row whose save was left under way is edited with its new values', async ({ page, backend }) => {
  const { productName } = firstOnSale(backend)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, productName).getByText('编辑').click()
  await field(page.locator('.norm'), '商品售价').first().fill('45.01')
  const answer = await backend.hold('productUpdateSupplierById')
  await button(page, '保存').click()
  await button(page, '确认价格无误').click()
  await expect.poll(() => backend.calls('productUpdateSupplierById')).toHaveLength(1)
  await page.goBack()
  await expect.poll(() => backend.calls('getSupplierProductPageListV2')).toHaveLength(2)
  await productRow(page, productName).getByText('编辑').click()
  answer()
  await field(page, '商品名称').fill('好菜')
  await button(page, '保存').click()
  await told(page, '修改成功')
  expect((await backend.calls('productUpdateSupplierById')).at(-1).norms[0]).toMatchObject({ truePrice: 4501 })
})

test('a shelf state whose answer is lost shows in the list', async ({ page, backend }) => {
  const { productName } = firstOnSale(backend)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, productName).getByText('下架').click()
  await topSheet(page, '修改上下架状态').getByText('下架', { exact: true }).click()
  await backend.trouble({ name: 'product_norm_updateNormState', lost: true })
  await button(topSheet(page), '确定').click()
  await agree(page, '知道了')
  await expect(productRow(page, productName)).toHaveCount(0)
})

test('a list that is pulled down is asked anew', async ({ page, backend }) => {
  const asked = async () => (await backend.calls('getSupplierProductPageListV2')).length
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await expect(productRow(page, firstOnSale(backend).productName)).toBeVisible()
  const before = await asked()
  await touch(productRow(page, firstOnSale(backend).productName), async (moveTo) => {
    for (let y = 500; y < 800; y += 30)
      await moveTo(195, y)
  })
  await expect.poll(asked).toBe(before + 1)
})

test('a product gets a barcode, is taken off the shelf and deleted', async ({ page, backend }) => {
  const product = firstOnSale(backend)
  const row = productRow(page, product.productName)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await row.locator('.opener').click()
  await row.getByText('设置条码').click()
  await field(topSheet(page, '条码'), '条码').fill(' 6901234 ')
  await topSheet(page, '条码').getByText('否', { exact: true }).click()
  await button(topSheet(page, '条码'), '确定').click()
  await told(page, '操作成功')
  expect(product.barCode).toBe('6901234')

  await row.getByText('下架').click()
  await expect(topSheet(page, '修改上下架状态')).toBeVisible()
  for (const choice of await topSheet(page, '修改上下架状态').getByText('下架', { exact: true }).all())
    await choice.click()
  await button(topSheet(page, '修改上下架状态'), '确定').click()
  await page.getByText('未上架(4)').click()
  await row.locator('.opener').click()
  await row.getByText('删除').click()
  await page.locator('uni-modal').getByText('确定', { exact: true }).click()
  await expect(page.getByText('未上架(3)')).toBeVisible()
  expect(product.goods.withdrawn).toBe(true)
})

test('low stock has a row for each norm; resetting the filters keeps the search', async ({ page, backend }) => {
  const { productName, norms } = listingsOf(backend.world, 501).find(({ goods, norms }) => !goods.withdrawn && norms.length > 1)!
  norms.forEach(norm => norm.stockCount = 1)
  await openAsSupplier(page, backend, '/pages/supplier/inventory', { orderCurrent: 2 })
  await expect(productRow(page, productName)).toHaveCount(norms.length)

  await page.getByText('销售中').click()
  await page.locator('.search-field input').fill(productName)
  await page.getByText('库存告警').click()
  // The text in the search field counts, even before a search for it.
  await expect.poll(async () => (await backend.calls('getSupplierProductPageListV2')).at(-1).search).toMatchObject({ productName, isWarning: 1 })
  await page.getByText('搜索', { exact: true }).click()
  await page.getByLabel('筛选').click()
  await formRow(topSheet(page, '审核状态'), '审核状态').getByText('待审核').click()
  await button(topSheet(page, '审核状态'), '确定').click()
  await expect(page.getByText('这里空空如也,快增加些商品吧!')).toBeVisible()
  await page.getByLabel('筛选').click()
  await button(page, '重置').click()
  await expect(page.locator('.product')).toHaveCount(1)
  expect((await backend.calls('getSupplierProductPageListV2')).at(-1).search).toEqual({ supplierId: 501, state: 1, productName, isWarning: 1 })
})

test('a filter that was not confirmed doesn\'t empty the list later', async ({ page, backend }) => {
  const { productName } = firstOnSale(backend)
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await page.getByLabel('筛选').click()
  await formRow(topSheet(page, '审核状态'), '审核状态').getByText('待审核').click()
  await topSheet(page, '审核状态').getByLabel('关闭').click()
  await productRow(page, productName).locator('.name').click()
  await expect(page.getByText('商品详情')).toBeVisible()
  await page.goBack()
  await expect.poll(() => backend.calls('getSupplierProductPageListV2')).toHaveLength(2)
  await rest(page)
  await expect(productRow(page, productName)).toBeVisible()
})

test('a long inventory keeps only the rows near the screen', async ({ page, backend }) => {
  const { goods } = firstOnSale(backend)
  backend.world.goods.push(...Array.from({ length: 1000 }, (_, n) => ({ ...goods, id: 50_000 + n, productName: `第${1000 - n}号` })))
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await expect(async () => {
    await page.mouse.wheel(0, 1500)
    expect((await backend.calls('getSupplierProductPageListV2')).length).toBeGreaterThan(6)
  }).toPass({ intervals: [100] })
  await expect(productRow(page, '第11号')).toHaveCount(0)
  await expect.poll(() => page.locator('.product').count()).toBeLessThan(20)
})

test('the stocking reference starts at tomorrow; the export leaves the payment deadline out', async ({ page, backend }) => {
  const { order, line } = linesOfSupplier(backend.world, 501).find(({ order }) => order.payTime && !order.cancelTime && order.buyer.roleCode === 2)!
  order.deliveryDate = getDay(1)
  await openAsSupplier(page, backend, '/pages/supplier/stockReference')
  await expect(page.getByText(line.goods.productName).first()).toBeVisible()
  await page.getByText('支付截止时间').click()
  await button(topSheet(page, '选择时间'), '确定').click()
  await expect.poll(async () => (await backend.calls('supplier_findFrontTotalCount')).at(-1).payEndTime).toBe(`${getDay(0)} 00:00:00`)
  await button(page, '导出').click()
  await expect.poll(() => backend.calls('exportProductStaCommon')).toEqual([expect.not.objectContaining({ payEndTime: expect.anything() })])
})

test('a stocking reference that stays open overnight shows the new tomorrow, in the list as in the totals', async ({ page, backend }) => {
  await page.clock.install()
  await openAsSupplier(page, backend, '/pages/supplier/stockReference')
  await expect(page.getByText('商品数：')).toBeVisible()
  await page.clock.fastForward('24:00:00')
  await takeCall(page)
  await expect.poll(async () => (await backend.calls('supplier_productPageList')).at(-1)).toMatchObject({ current: 1, search: { currentDate: getDay(2) } })
  await expect.poll(async () => (await backend.calls('supplier_findFrontTotalCount')).at(-1).currentDate).toBe(getDay(2))
})

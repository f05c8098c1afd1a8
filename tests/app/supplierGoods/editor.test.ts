import type { Locator, Request } from '@playwright/test'
import { REVIEW_TIME } from '../../../demo/areas/supplierGoods/editing'
import { listingsOf } from '../../../demo/areas/supplierGoods/world'
import { agree, button, field, formRow, pickFiles, picture, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, loginAs, rest, test } from '../support'
import { COVERED, productRow, reuseTemplate } from './support'

const NAME = '黔味上海青'

/** Taps the entry that stands so many rows from a wheel's middle. */
async function turn(wheel: Locator, rows: number) {
  const { width, height } = (await wheel.boundingBox())!
  await wheel.click({ position: { x: width / 2, y: height / 2 + rows * 44 } })
}

test('a product made from a template reaches the buyer at its price, and sells out', async ({ page, backend, browser }) => {
  test.slow()
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await button(page, '新增商品').click()
  await reuseTemplate(page, '上海青')
  await field(page, '商品名称').fill(NAME)
  await formRow(page, '等级').getByText('普通').click()

  // The template's own norm is not deleted with its copy.
  await page.locator('.norm').first().getByText('删除').click()
  await page.locator('uni-modal').getByText('确定').click()
  await page.getByText('添加商品规格').click()
  const [bag, , added] = await page.locator('.norm').all()
  await field(bag, '商品单价').fill('2.5')
  await field(added, '商品包规').fill('3')
  await field(added, '商品售价').fill('9.6')
  await button(page, '保存').click()
  await told(page, '请填写规格3规格体积')
  await field(added, '体积').fill('0.01')
  await button(page, '保存').click()
  await expect(topSheet(page, '商品售价确认')).toContainText('25.00元/袋')
  await button(page, '确认价格无误').click()
  await told(page, '新增成功')
  await expect(formRow(page, '商品分类')).toContainText('请选择')

  const [records] = await backend.calls('addSupplierProductList')
  expect(records).toMatchObject([{ truePrice: 2500, unitPrice: 250, estimateTruePrice: 2125 }, { productName: NAME }, { truePrice: 960, unitPrice: 320, weight: '1.50', volume: 0.01 }])
  expect(records[0].proList).toEqual(expect.arrayContaining([expect.objectContaining({ extPro: '5%以内' }), expect.objectContaining({ propertiesId: 39, extPro: '黔味农产品有限公司' })]))
  expect(await backend.calls('deleteProductNormById')).toEqual([])

  await page.goBack()
  await page.getByText('未上架(4)').click()
  await productRow(page, NAME).getByText('待审核').click()
  await expect(page.getByText('25.00元/袋').first()).toBeVisible()
  await page.goBack()

  backend.world.setClock(backend.world.now() + REVIEW_TIME)
  const buyer = await (await browser.newContext({ baseURL: backend.url })).newPage()
  await loginAs(buyer, '13800000002')
  await buyer.goto(`/#/pages/goodsModule/goodsInfo?id=${listingsOf(backend.world, 501)[0].goods.id}`)
  await expect(buyer.locator('.summary')).toContainText('¥25.00/袋')

  await page.getByText('销售中').click()
  await productRow(page, NAME).getByText('改价格').click()
  await field(topSheet(page, '规格-1'), '商品售价').first().fill('30.01')
  await button(topSheet(page, '规格-1'), '确定').click()
  await expect(topSheet(page, '价格过高提醒')).toContainText(/规格1\s*原价:\s*25.00\s*现价:\s*30.01/)
  await button(page, '确认修改').click()
  await expect(productRow(page, NAME)).toContainText('￥30.01元')

  await productRow(page, NAME).getByText('改库存').click()
  await expect(topSheet(page, '修改可用量')).toBeVisible()
  for (const norm of await topSheet(page, '修改可用量').locator('.form-card').all()) {
    await norm.getByText('减少', { exact: true }).click()
    await norm.locator('input').fill('100')
  }
  await button(topSheet(page, '修改可用量'), '确定').click()
  await button(topSheet(page, '避免超卖'), '确定').click()
  await expect(productRow(page, NAME)).toContainText('剩余可用量：0')
  await buyer.reload()
  await expect(buyer.locator('.sold-out')).toHaveText('缺货')
  await buyer.context().close()
})

test('a template that comes late leaves alone what is typed by hand', async ({ page, backend }) => {
  await page.clock.install()
  await openAsSupplier(page, backend, '/pages/supplier/addInventory')
  await page.getByText('按模板建品').click()
  await page.locator('.search-field input').fill('上海')
  await page.locator('.entry', { hasText: '上海青' }).first().click()
  const answer = await backend.hold('findProductTempleteDetail')
  await button(page, '修改复用').click()
  await expect.poll(() => backend.calls('findProductTempleteDetail')).toHaveLength(1)
  await page.clock.fastForward(COVERED)
  await page.getByText('手动建品').click()
  await field(page, '商品名称').fill(NAME)
  answer()
  await rest(page)
  await expect(field(page, '商品名称')).toHaveValue(NAME)
})

test('a product is not saved without a picture that is still being uploaded', async ({ page, backend }) => {
  await page.clock.install()
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await page.getByText('编辑').first().click()
  const pictures = formRow(page, '上传商品详情图')
  await expect(formRow(page, '产地')).toBeVisible()
  const answer = await backend.hold('imgupload')
  await pickFiles([pictures.locator('.wd-upload__evoke')], picture())
  await expect.poll(() => backend.calls('imgupload')).toHaveLength(1)
  await page.clock.fastForward(COVERED)
  await pictures.locator('.wd-upload__close').click()
  await button(page, '保存').click()
  await told(page, '图片上传中...')
  answer()
  await expect(pictures.locator('.wd-upload__preview')).toHaveCount(1)
  await button(page, '保存').click()
  await told(page, '修改成功')
  const [{ picList }] = await backend.calls('productUpdateSupplierById')
  expect(picList).toMatchObject([{ thumbnailType: 1 }, { thumbnailType: 4 }])
})

test('the norms that stay keep their fields when one is deleted', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await button(page, '新增商品').click()
  await reuseTemplate(page, '上海青')
  const [first, ...others] = await page.locator('.norm').all()
  const weights = await Promise.all(others.map(norm => field(norm, '重量').inputValue()))
  await first.getByText('删除').click()
  // Reads the fields in the moment in which the card goes, because a supplier may type at once.
  const left = page.evaluate(count => new Promise(resolve => new MutationObserver(() => {
    const cards = [...document.querySelectorAll('.norm')]
    if (cards.length === count)
      resolve(cards.map(card => [...card.querySelectorAll('input')].at(-2)!.value))
  }).observe(document.body, { childList: true, subtree: true })), others.length)
  await agree(page)
  expect(await left).toEqual(weights)
})

test('norms are as they were typed after a look at the other channel', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/addInventory')
  await page.getByText('添加商品规格').click()
  const norms = page.locator('.norm')
  for (const norm of await norms.all()) {
    await field(norm, '商品包规').fill('3')
    await field(norm, '商品售价').fill('10')
  }
  await page.getByText('客户端', { exact: true }).click()
  await expect(norms).toHaveCount(1)
  await expect(field(norms, '商品售价')).toHaveValue('3.33')
  await page.getByText('商务端', { exact: true }).click()
  await expect(norms).toHaveCount(2)
  for (const norm of await norms.all())
    await expect(field(norm, '商品售价')).toHaveValue('10')
})

test('a category chosen by hand brings its properties, its units and the need for a report', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/addInventory')
  await formRow(page, '商品分类').click()
  const [first, second] = [0, 1].map(n => topSheet(page, '商品分类').locator('uni-picker-view-column').nth(n))
  await expect(second).toContainText('叶菜类')
  const [, , fish] = backend.world.categories.filter(({ parentId }) => !parentId)

  // The answer for a category that was only scrolled past comes last.
  await backend.trouble({ name: 'findListToSupplier', delay: 1500 })
  const asksForFish = (request: Request) => request.url().includes('findListToSupplier') && request.postDataJSON().parentId === fish.id
  const [asked, answered] = [page.waitForRequest(asksForFish), page.waitForEvent('requestfinished', asksForFish)]
  await turn(first, 2)
  await asked
  await turn(first, -1)
  await answered
  await expect(topSheet(page, '商品分类').locator('.is-loading')).toHaveCount(0)
  await button(topSheet(page, '商品分类'), '确定').click()

  await expect(formRow(page, '分割方式')).toBeVisible()
  await button(page, '保存').click()
  await told(page, '请选择质检报告')
  await expect(formRow(page, '上传商品图片')).toContainText('请至少上传1张图片')
  await formRow(page, '商品分类').click()
  await expect(second).toContainText('猪肉')
  await button(topSheet(page, '商品分类'), '取消').click()
  await formRow(page, '质检报告').click()
  await topSheet(page, '选择质检报告').getByText('检疫合格证').click()
  await button(topSheet(page, '选择质检报告'), '确定').click()
  await expect(formRow(page, '质检报告')).toContainText('已选2张')
  await page.getByText('元/每(斤)').click()
  await expect(topSheet(page, '选择单位').locator('.option')).toHaveText(['斤'])
})

test('a stored product is not saved without its properties; unchanged norms need no confirmation', async ({ page, backend }) => {
  const product = listingsOf(backend.world, 501).find(({ goods }) => !goods.withdrawn)!
  Object.assign(product.norms[0], { isPromotional: 1, restrictedQuantity: 2, promotionalCondition: 2 })
  product.norms.splice(1)
  await backend.trouble({ name: 'productPropertiesList', body: { code: 500, desc: '繁忙' } })
  await openAsSupplier(page, backend, '/pages/supplier/inventory')
  await productRow(page, product.productName).getByText('编辑').click()
  await expect(button(page, '重新加载')).toBeVisible()
  await button(page, '保存').click()
  await told(page, '数据尚未加载')
  await button(page, '重新加载').click()
  await expect(formRow(page, '产地')).toBeVisible()

  await formRow(page, '商品分类').click()
  await told(page, '审核通过的商品不能修改分类')
  await button(page, '选择商品').click()
  await topSheet(page, '关联商品').locator('.product').nth(1).click()
  await button(topSheet(page, '关联商品'), '确定').click()
  await field(page, '商品名称').fill('改过的名字')
  await button(page, '保存').click()
  await expect(productRow(page, '改过的名字')).toBeVisible()
  expect(await backend.calls('productUpdateSupplierById')).toMatchObject([{ sourceType: 1, norms: [{ normId: product.norms[0].normId, productRelationIds: expect.stringMatching(/^\d+$/) }] }])
  expect(await page.evaluate(() => localStorage.getItem('inventoryItem'))).toBeNull()
})

import type { Page } from '@playwright/test'
import { barCodeOf, holdingsOf } from '../../../demo/areas/warehouse/world'
import { agree, button, cards, field, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'
import { addPhotos, firstHolding, openAsStaff, openTool, photos, scan } from './support'

test('a scanned product gets 3 more, once, and the operation stays for the next', async ({ page, backend }) => {
  const { barCode, numbers } = firstHolding(backend)
  await openAsStaff(page, 'warehouseManage')
  await press(page, '扫码找商品')
  await scan(page, '123')
  await told(page, '暂无商品信息')
  await press(page, '扫码找商品')
  await scan(page, barCode)
  await field(topSheet(page), '操作数量').fill('3')
  await backend.trouble({ name: 'bankStorageProduct_editsStock', delay: 300 })
  await button(topSheet(page), '确定').dblclick()
  await expect(cards(page).first()).toContainText(/可用量：\s*38斤/)
  expect(await backend.calls('bankStorageProduct_editsStock')).toMatchObject([{ num: '+3', storageCode: 'PH0001' }])

  for (const [operation, left] of [['-可用量', 37], [undefined, 36]] as const) {
    await expect(topSheet(page)).toBeHidden()
    await press(cards(page).first(), '修改可用量')
    if (operation)
      await topSheet(page).getByText(operation).click()
    await press(topSheet(page), '确定')
    await expect.poll(numbers).toEqual([left, 40])
  }
})

test('a fraction of a 斤 is sent as it was typed, on any keyboard; boxes stay whole', async ({ page, backend }) => {
  const boxed = holdingsOf(backend.world).find(({ goods }) => goods.priceUnitName === '盒')!
  await openAsStaff(page, 'warehouseManage')
  for (const [product, typed, sent] of [[firstHolding(backend).holding, '.5', '+0.5'], [firstHolding(backend).holding, '1,5', '+1.5'], [boxed, '2.5', '+2']] as const) {
    await press(cards(page).filter({ hasText: product.goods.productName }), '修改可用量')
    await field(topSheet(page), '操作数量').fill('')
    await field(topSheet(page), '操作数量').pressSequentially(typed, { delay: 150 })
    await press(topSheet(page), '确定')
    await expect(topSheet(page)).toBeHidden()
    expect((await backend.calls('bankStorageProduct_editsStock')).at(-1)).toMatchObject({ num: sent })
  }
})

test('a waiting count on three racks is stored as it was confirmed', async ({ page, backend }) => {
  const { holding, numbers } = firstHolding(backend)
  await openAsStaff(page, 'takeStock')
  await page.reload()
  await expect(cards(page)).toHaveCount(2)
  expect((await backend.calls('productStocktaking_list'))[0]).not.toHaveProperty('barCode')
  await press(cards(page).first(), '盘定改库存')
  const boxes = field(topSheet(page), '盘点实际库存')
  await expect.poll(() => boxes.evaluateAll(all => all.map(box => (box as HTMLInputElement).value))).toEqual(['18.00', '0.00', '8.00'])
  await boxes.last().fill('9.5')
  await press(topSheet(page), '确定改库存')
  await expect(cards(page)).toHaveCount(1)
  expect(await backend.calls('productStocktaking_stocktaking')).toMatchObject([{ stocktakingState: 2, storeCode: 'PH0001', bookInventory: 40 }])
  expect(holding.racks.map(({ held }) => held)).toEqual([18, 0, 9.5])
  expect(numbers()).toEqual([22.5, 27.5])

  await page.getByText('盘点记录', { exact: true }).click()
  await press(cards(page).filter({ hasText: holding.goods.productName }), '盘点详情')
  await expect(topSheet(page).locator('.count')).toContainText([/今天.*账面数量：40斤，盘点数量：27.5斤，盘亏 ：12.5斤/s, '3天前'])
})

test('a buyer\'s return is received with photos, and is for sale again', async ({ page, backend }) => {
  await openAsStaff(page, 'afterSaleManage')
  const barCode = /\d{13}/.exec((await cards(page).first().textContent())!)![0]
  const available = () => holdingsOf(backend.world).find(({ goods }) => barCodeOf(goods) === barCode)?.available ?? 0
  const before = available()
  await press(page, '扫码收货')
  await page.getByText('退货：').first().click()
  await addPhotos(page, 4)
  await expect(photos(page)).toHaveCount(4)
  await expect(page.getByText('选择图片')).toBeHidden()
  await photos(page).first().locator('.wd-upload__close').click()
  await agree(page)
  await expect(photos(page)).toHaveCount(3)
  await backend.trouble({ name: 'storageAfterSales_storageEnterTake', delay: 300 })
  await button(topSheet(page), '确定入库售卖').dblclick()
  await told(page, '操作成功！')
  expect(await backend.calls('storageAfterSales_storageEnterTake')).toMatchObject([{ barCode, storageHandleAmount: 1 }])
  expect(available()).toBe(before + 1)

  await page.getByText('已处理').click()
  await press(cards(page).filter({ hasText: barCode }), '处理详情')
  await expect(topSheet(page)).toContainText(/实收货：\s*1/)
  await expect(topSheet(page).locator('img')).toHaveCount(3)
})

test('breakage leaves the stock when it is reported, and comes back when it is withdrawn', async ({ page, backend }) => {
  test.slow()
  const { barCode, numbers } = firstHolding(backend)
  await openAsStaff(page, 'breakageManage')
  async function startReport() {
    await page.getByLabel('报损', { exact: true }).click()
    await page.locator('.report').click()
    await scan(page, barCode)
  }
  await startReport()
  await field(topSheet(page), '报损数量').fill('4')
  await press(topSheet(page), '确定')
  await expect(topSheet(page)).toContainText('请至少上传1张图片')
  await field(topSheet(page), '报损原因').fill('压坏了')
  await addPhotos(page, 7)
  await expect(photos(page)).toHaveCount(6)
  await press(topSheet(page), '确定')
  await told(page, '请选择处理类型！')
  await topSheet(page).getByText('平台报废').click()
  await backend.trouble({ name: 'productSendDamage_newAdd', body: { code: 500, desc: '服务异常' } })
  await press(topSheet(page), '确定')
  await told(page, '操作失败，服务异常！')
  await backend.trouble({ name: 'productSendDamage_newAdd', status: 401 })
  await press(topSheet(page), '确定')
  await agree(page, '取消')
  await press(topSheet(page), '确定')
  await expect(cards(page).first()).toContainText('压坏了')
  expect((await backend.calls('productSendDamage_newAdd')).at(-1)).toMatchObject({ damageAmount: 4, handleWay: 1, productRemoval: '2', roleCode: 3, imgUrl: { length: 6 } })
  expect(numbers()).toEqual([31, 36])

  await startReport()
  await expect(topSheet(page, '当天已报损记录')).toContainText(/供应商：\s*Tarsel进货.*压坏了/s)
  await press(topSheet(page, '当天已报损记录'), '确定报损')
  await expect(field(topSheet(page, '处理方式'), '报损数量')).toHaveValue('1.00')
  await press(topSheet(page, '处理方式'), '取消')

  await press(cards(page).first(), '撤回')
  await agree(page)
  await expect(cards(page).first()).toContainText('已撤回')
  expect(numbers()).toEqual([35, 40])
})

const writes = {
  storageAfterSales_storageEnterTake: ['afterSaleManage', '确认收货', page => press(topSheet(page), '确定入库售卖')],
  productStocktaking_stocktaking: ['takeStock', '盘定改库存', page => press(topSheet(page), '确定改库存')],
  productSendDamage_revocation: ['breakageManage', '撤回', agree],
} satisfies Record<string, [tool: string, button: string, confirm: (page: Page) => Promise<void>]>

for (const [name, [tool, text, confirm]] of Object.entries(writes)) {
  test(`${text}: what took effect shows as done, although its answer is lost`, async ({ page, backend }) => {
    await openAsStaff(page, tool)
    const open = button(page, text)
    await expect(open.first()).toBeVisible()
    const before = await open.count()
    await backend.trouble({ name, lost: true })
    await open.first().click()
    await confirm(page)
    await expect(page.locator('uni-modal')).toContainText('暂时无法确认操作是否成功')
    await agree(page, '知道了')
    await expect(open).toHaveCount(before - 1)
    await expect(page.getByText('操作失败')).toBeHidden()
  })
}

test('staff who buy for a shop go on as that shop on a page that they have reloaded', async ({ page, backend }) => {
  await backend.trouble({ name: 'checkPuhuoUser', body: { code: 0, data: 'PH0001' } })
  await loginAs(page, '13800000002')
  const checked = page.waitForResponse(/checkPuhuoUser/)
  await page.goto('/#/pages/cart/cart')
  await checked
  await rest(page)
  expect(await storeState(page)).toMatchObject({ isDistributor: 'PH0001', chooseRole: { id: 'R0001' } })
  await expect(page).toHaveURL(/cart\/cart/)
})

test('a user without a warehouse is told so, and nothing is asked', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  for (const tool of ['warehouseManage', 'takeStock', 'breakageManage', 'orderManage', 'afterSaleManage']) {
    await openTool(page, tool)
    await expect(page.getByText('当前账号未分配铺货仓库')).toBeVisible({ timeout: 40_000 })
  }
  await press(page, '扫码收货')
  await told(page, '当前账号未分配铺货仓库')
  expect((await backend.log()).filter(({ data }) => data && ('storeCode' in data || 'storageHandleStatus' in data))).toEqual([])
  expect([await backend.calls('bankStorageProduct_findbsp'), await backend.calls('productSendDamage_pageList')]).toEqual([[], []])
})

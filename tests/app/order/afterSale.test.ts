import type { Backend } from '../support'
import { casesOf } from '../../../demo/areas/afterSale/world'
import { OrderState } from '../../../src/models/order/order'
import { agree, press, told, topSheet } from '../gestures'
import { expect, loginAs, test } from '../support'
import { addPhoto, cardOf, fillClaim, latestOrder, openOrders, SHOP_USER } from './support'

const finishedOrder = (backend: Backend) => latestOrder(backend, OrderState.Finished)

test('a buyer claims two lines, finds the case and adds proof', async ({ page, backend }) => {
  const order = finishedOrder(backend)
  await openOrders(page, OrderState.Finished)
  await press(cardOf(page, order), '申请售后')
  const claims = page.locator('.claim')
  for (const n of [0, 1]) {
    await claims.nth(n).locator('.check-mark').click()
    await fillClaim(page, claims.nth(n), { missing: n === 1 })
  }

  await backend.trouble({ name: 'clienteleAfterSale', status: 503 })
  await press(page, '提交')
  await agree(page, '知道了')
  await backend.trouble({ name: 'clienteleAfterSale', times: 2, status: 401 })
  await press(page, '提交')
  await told(page, '请先登录')
  await page.route('**/clienteleAfterSale*', route => route.abort(), { times: 1 })
  await press(page, '提交')
  await page.getByText('知道了').click()
  await expect(claims.first()).toContainText('质量问题-不新鲜')
  await press(page, '提交')
  await agree(page, '继续')
  await told(page, '申请售后成功')
  const line = { bookCode: order.bookCode, wantHandle: '1', description: '不能用 ' }
  expect((await backend.calls('clienteleAfterSale')).slice(3)).toMatchObject([[
    { ...line, productName: order.lines[0].goods.productName, afterSaleTypeChildren: '11', productLabelPic: expect.stringMatching(/^[^,]+$/) },
    { ...line, productNormId: order.lines[1].pack.id, afterSaleTypeParent: '3', afterSaleTypeChildren: '31', productFullPic: '' },
  ]])
  await expect(claims).toHaveCount(0)

  await page.goto(`/#/pages/order/saleRecord?id=${order.id}&bookCode=${order.bookCode}`)
  await press(page.locator('.sale-line').first(), '售后详情')
  await expect(page.locator('.detail', { hasText: '处理状态' })).toContainText('待处理')
  await press(page, '补充售后凭证')
  await press(topSheet(page), '确定提交')
  await told(page, '请至少补充一项凭证或描述')
  await backend.expire()
  await addPhoto(topSheet(page).locator('.photo-row').first())
  await topSheet(page).locator('textarea').fill('里面也坏了')
  await press(topSheet(page), '确定提交')
  await expect(page.locator('.step').last()).toContainText('里面也坏了')
})

test('a further claim keeps its entries when it is refused, and goes out without the name', async ({ page, backend }) => {
  const order = finishedOrder(backend)
  await loginAs(page, SHOP_USER)
  await page.goto(`/#/pages/order/saleRecord?id=${order.id}&bookCode=${order.bookCode}`)
  await press(page.locator('.sale-line').nth(1), '发起售后')
  await fillClaim(page, page.locator('.claim'), { missing: true })

  await backend.trouble({ name: 'clienteleAfterSale', body: { code: 500, desc: '请稍后再试' } })
  await press(page, '提交')
  await told(page, '请稍后再试')
  await press(page, '提交')
  await expect(page.locator('.sale-line').nth(1)).toContainText('售后详情')
  expect((await backend.calls('clienteleAfterSale'))[1][0]).not.toHaveProperty('productName')
  expect(casesOf(backend.world)[0].line).toBe(order.lines[1])
})

test('after a lost answer the records show that the claim was made', async ({ page, backend }) => {
  const order = finishedOrder(backend)
  await loginAs(page, SHOP_USER)
  await page.goto(`/#/pages/order/saleRecord?id=${order.id}&bookCode=${order.bookCode}`)
  await press(page.locator('.sale-line').nth(1), '发起售后')
  await fillClaim(page, page.locator('.claim'), { missing: true })
  await backend.trouble({ name: 'clienteleAfterSale', lost: true })
  await press(page, '提交')
  await agree(page, '知道了')
  await topSheet(page).getByLabel('关闭').click()
  await expect(page.locator('.sale-line').nth(1)).toContainText('售后详情')
})

import { normsOnSale } from '../../../demo/areas/supplierMarketing/norms'
import { templatesOf } from '../../../demo/areas/supplierMarketing/templates'
import { buyers, cashier, checkOut, placedOrders, row } from '../checkout/support'
import { agree, button, field, press } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, loginAs, rest, test } from '../support'
import { couponCard, publishCoupon, takeCoupon } from './support'

test('a published coupon is received and used by a buyer, and its order is in the use records', async ({ page, backend }) => {
  test.slow()
  const { goods, pack } = normsOnSale(backend.world, 501).find(norm => !norm.goods.stockSale)!
  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await publishCoupon(page, { name: '时蔬直减券', from: '19.99', off: '8', product: goods.productName })
  expect(await backend.calls('coupons_template_supplierSaveCoupons')).toMatchObject([{ fullPrice: 1999, price: 800, useStartTime: 0, couponsProducts: String(goods.id) }])

  await loginAs(page, buyers.shop.mobile)
  await takeCoupon(page, '时蔬直减券')
  await checkOut(page, backend, buyers.shop, { [goods.productName]: Math.ceil(2000 / pack.truePrice) })
  await row(page, '商家券').click()
  await page.getByText('时蔬直减券').click()
  await press(page, '确认使用')
  await button(page, '提交订单').click()
  await cashier(page, '支付')
  await expect.poll(() => placedOrders(backend)[0]?.payTime).toBeTruthy()

  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await page.getByText('使用记录').click()
  await expect(page.getByText('已使用(1)')).toBeVisible()
  await couponCard(page, '时蔬直减券').click()
  await expect(page.getByText(placedOrders(backend)[0].bookCode)).toBeVisible()
  expect(await backend.calls('coupons_send_record_findSupplierSendRecordPageList')).toMatchObject([{ search: { sendState: 2 } }])
  expect(await backend.calls('coupons_send_record_findSupplierSendRecordCount')).toMatchObject([{ sendState: 1, startTime: '', relationName: '' }])
})

test('a template that has not loaded cannot be saved, and swapped amounts have to be confirmed', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await page.getByText('已停用(1)').click()
  await backend.trouble({ name: 'coupons_template_getDetail', times: 1, body: { code: 500, desc: '服务繁忙' } })
  await press(page, '编辑')
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(button(page, '确定')).toBeHidden()
  await press(page, '重新加载')
  await field(page, '优惠金额').first().fill('5')
  await press(page, '确定')
  await expect(page.locator('uni-modal')).toContainText('满5元减10元')
  await agree(page, '取消')
  await field(page, '优惠金额').first().fill('100')
  await press(page, '确定')
  await expect(page.locator('.template-card:visible')).toHaveText([/开业酬宾券/])
  expect(await backend.calls('coupons_template_supplierSaveCoupons')).toMatchObject([{ id: expect.any(Number), price: 1000 }])
})

test('a quick second tap on a coupon doesn\'t reach the one that has moved up to its place', async ({ page, backend }) => {
  const templates = templatesOf(backend.world, 501)
  const stopped = templates.at(-1)!
  templates.push({ ...stopped, id: backend.world.nextId(), couponsName: '老客回馈券' })
  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await page.getByText('已停用(2)').click()
  const enable = button(page, '重新启用')
  await expect(enable).toHaveCount(2)
  await page.clock.setFixedTime(Date.now())
  await enable.first().click()
  await expect(enable).toHaveCount(1)
  await expect(page.getByText('已停用(1)')).toBeVisible()
  await enable.click()
  await rest(page)
  expect(await backend.calls('coupons_template_changePublishState')).toMatchObject([{ id: String(stopped.id) }])
})

test('a coupon that was stopped without an answer leaves its tab and the tab\'s count', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await expect(page.getByText('已停用(1)')).toBeVisible()
  await backend.trouble({ name: 'coupons_template_changePublishState', lost: true })
  await press(page, '停用')
  await agree(page, '知道了')
  await expect(page.locator('.template-card:visible')).toHaveCount(1)
  await expect(page.getByText('已停用(2)')).toBeVisible()
})

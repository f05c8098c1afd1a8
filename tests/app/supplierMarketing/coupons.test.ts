import { normsOnSale } from '../../../demo/areas/supplierMarketing/norms'
import { buyers, cashier, checkOut, placedOrders, row } from '../checkout/support'
import { button, field, formRow, press, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, loginAs, test } from '../support'
import { confirmTime, normRows } from './support'

test('a published coupon is received and used by a buyer, and its order is in the use records', async ({ page, backend }) => {
  test.slow()
  const { goods, pack } = normsOnSale(backend.world, 501).find(norm => !norm.goods.stockSale)!
  const coupon = page.locator('.template-card:visible', { hasText: '时蔬直减券' })
  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await press(page, '新建优惠券')
  await field(page, '优惠券名称').fill('时蔬直减券')
  await field(page, '优惠金额').first().fill('19.99')
  await field(page, '优惠金额').last().fill('8')
  await page.getByText('时间起', { exact: true }).click()
  await confirmTime(page)
  await page.getByText('时间止', { exact: true }).click()
  await confirmTime(page, { later: true })
  await formRow(page, '适用用户').click()
  await topSheet(page).getByText('全部客户').click()
  await page.getByText('按商品', { exact: true }).click()
  await page.getByText('已选择：0件商品').click()
  await normRows(page).filter({ hasText: goods.productName }).click()
  await press(topSheet(page), '确定')
  await expect(page.locator('.wd-popup:visible')).toHaveCount(0)
  await press(page, '确定')
  await expect(coupon).toBeVisible()
  await press(coupon, '发布')
  await expect(coupon).toBeHidden()
  expect(await backend.calls('coupons_template_supplierSaveCoupons')).toMatchObject([{ fullPrice: 1999, price: 800, useStartTime: 0, couponsProducts: String(goods.id) }])

  await loginAs(page, buyers.shop.mobile)
  await page.goto('/#/pages/shopCenter/index?supplierId=501')
  await press(page.locator('.coupon', { hasText: '时蔬直减券' }), '立即领取')
  await told(page, '领取成功')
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
  await coupon.click()
  await expect(page.getByText(placedOrders(backend)[0].bookCode)).toBeVisible()
  expect(await backend.calls('coupons_send_record_findSupplierSendRecordPageList')).toMatchObject([{ search: { sendState: 2 } }])
  expect(await backend.calls('coupons_send_record_findSupplierSendRecordCount')).toMatchObject([{ sendState: 1, startTime: '', relationName: '' }])
})

test('a template that has not loaded cannot be saved', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
  await page.getByText('已停用(1)').click()
  await backend.trouble({ name: 'coupons_template_getDetail', times: 1, body: { code: 500, desc: '服务繁忙' } })
  await press(page, '编辑')
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(button(page, '确定')).toBeHidden()
  await press(page, '重新加载')
  await press(page, '确定')
  await expect(page.locator('.template-card:visible')).toHaveText([/开业酬宾券/])
  expect(await backend.calls('coupons_template_supplierSaveCoupons')).toMatchObject([{ id: expect.any(Number), price: 1000 }])
})

import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import dayjs from 'dayjs'
import { shelfOf } from '../../../demo/areas/cart/world'
import { heldBy } from '../../../demo/areas/coupon/world'
import { ordersOfBuyer, payMakeUp, STEP } from '../../../demo/areas/order/world'
import { cashierOf } from '../../../demo/areas/payment/cashier'
import { dutiesOf } from '../../../demo/areas/supplierAfterSale/world'
import { REVIEW_TIME } from '../../../demo/areas/supplierGoods/editing'
import { DAY } from '../../../demo/clock'
import { ask, openAssistant } from '../chat/support'
import { buyers, cashier, expectPayable, fillCart, placedOrders, row, settle } from '../checkout/support'
import { agree, button, cards, field, formRow, press, told, topSheet } from '../gestures'
import { cardOf, fillClaim, openOrders } from '../order/support'
import { connectPrinter, printedLabels, PRINTING, search, startBatch } from '../print/support'
import { openAsSupplier } from '../supplier/support'
import { reuseTemplate } from '../supplierGoods/support'
import { publishCoupon, takeCoupon } from '../supplierMarketing/support'
import { expect, loginAs, rest, test } from '../support'

/*
 * The amounts, worked out by hand:
 *
 *                  sold   coupon   paid   service 3%   warehouse 1%   settled
 *   2 bags        50.60    3.84   46.76      1.52          0.51        44.73
 *   1 crate       48.20    3.66   44.54      1.45          0.48        42.61
 *   together      98.80    7.50   91.30      2.97          0.99        87.34
 *
 * With 8.00 for the delivery the shop pays 99.30. The crate is refunded, which leaves the supplier 42.80.
 */
const PRODUCT = '黔味上海青'
const BAG = '10斤/袋'
const CRATE = '20斤/件'
const COUPON = '上海青尝鲜券'

async function setClocks(page: Page, { world }: Backend, time: number) {
  world.setClock(time)
  await page.clock.setSystemTime(time)
}

/** Tomorrow evening, when orders are for the next day: the supplier has sold nothing that day, and the shop has no cart, coupons or debts. */
async function startAfresh(page: Page, backend: Backend) {
  const { world } = backend
  fillCart(backend, buyers.shop, {})
  heldBy(world, buyers.shop).length = 0
  ordersOfBuyer(world, buyers.shop).forEach(order => payMakeUp(world, order))
  // Seeds the past before the clock changes.
  dutiesOf(world, 501)
  await setClocks(page, backend, dayjs(world.now()).add(1, 'day').hour(19).valueOf())
}

test('an order keeps its amounts from the supplier\'s new product to the accounts and the invoice', async ({ page, backend }) => {
  test.setTimeout(300_000)
  const { world } = backend
  const letPass = (time: number) => setClocks(page, backend, world.now() + time)
  await startAfresh(page, backend)

  await test.step('the supplier makes a product, sold by the bag and by the crate', async () => {
    await openAsSupplier(page, backend, '/pages/supplier/inventory')
    await button(page, '新增商品').click()
    await reuseTemplate(page, '上海青')
    await field(page, '商品名称').fill(PRODUCT)
    await formRow(page, '等级').getByText('普通').click()
    const norms = page.locator('.norm')
    await norms.first().getByText('删除').click()
    await agree(page)
    await expect(norms).toHaveCount(2)
    await field(norms.first(), '商品单价').fill('2.53')
    await field(norms.last(), '商品单价').fill('2.41')
    await press(page, '保存')
    await expect(topSheet(page, '商品售价确认')).toContainText(/25\.30元\/袋.*48\.20元\/件/s)
    await press(page, '确认价格无误')
    await told(page, '新增成功')
    await letPass(REVIEW_TIME)
  })

  await test.step('and a coupon for it', async () => {
    await openAsSupplier(page, backend, '/pages/supplier/settingCoupons')
    await publishCoupon(page, { name: COUPON, from: '90', off: '7.5', product: PRODUCT })
  })

  await test.step('a shop takes the coupon, finds the product and fills its cart', async () => {
    await loginAs(page, buyers.shop.mobile)
    await takeCoupon(page, COUPON)
    await page.goto('/#/pages/goodsModule/goodsSearch')
    await page.locator('uni-input input').pressSequentially(PRODUCT)
    await page.locator('uni-input input').press('Enter')
    await page.locator('.product-line .name').tap()
    await expect(page.locator('.summary')).toContainText('¥25.30/袋')
    const amounts = () => shelfOf(world, buyers.shop).lines.map(({ amount }) => amount).sort()
    for (const [n, norm] of ['每袋(10斤)', '每件(20斤)'].entries()) {
      await page.locator('.norm').getByText(norm, { exact: true }).tap()
      // A further tap counts only after a moment.
      await expect(async () => {
        if (amounts().length === n)
          await button(page, '加入购物车').tap({ timeout: 1000 })
        await expect.poll(amounts, { timeout: 3000 }).toHaveLength(n + 1)
      }).toPass({ timeout: 20_000 })
    }
    await page.locator('.u-foot-bar').getByText('购物车').first().tap()
    await page.locator('.line-row', { hasText: BAG }).locator('.plus').tap()
    await expect.poll(amounts).toEqual([1, 2])
  })

  await test.step('it orders with the coupon and pays', async () => {
    await settle(page, { bags: 2, crates: 1 })
    await expect(row(page, '商家券')).toContainText('7.5')
    await expect(row(page, '配送费')).toContainText('8.00元')
    await expectPayable(page, 9930)
    await rest(page)
    await button(page, '提交订单').tap()
    await cashier(page, '支付')
    await expect.poll(() => cashierOf(world).paid).toMatchObject([{ amount: 9930 }])
  })
  const [order] = placedOrders(backend)
  const { bookCode } = order
  const orderCards = cards(page).filter({ hasText: bookCode })
  const [bags, crate] = [BAG, CRATE].map(norm => orderCards.filter({ hasText: norm }))

  await test.step('the supplier sees the lines', async () => {
    await openAsSupplier(page, backend, '/pages/supplier/orderform')
    await expect(bags).toContainText(/实售：¥50\.60.*预估收益：¥49\.08/s)
    await expect(crate).toContainText(/实售：¥48\.20.*预估收益：¥46\.75/s)
  })

  await test.step('and prints their labels', async () => {
    await openAsSupplier(page, backend, '/pages/supplier/newPrintTag')
    await search(page, PRODUCT)
    for (const price of ['￥25.30', '￥48.20'])
      await page.locator('.print-card .tick', { hasText: price }).tap()
    await button(page, '批量打印').tap()
    await button(page, '正常履约').last().tap()
    await told(page, '履约成功！')
    await connectPrinter(page)
    await startBatch(page, backend)
    await expect.poll(async () => (await printedLabels(page)).filter(text => text.includes(bookCode) && text.includes(PRODUCT)), PRINTING).toHaveLength(2)
    await expect(page.locator('.print-card')).toHaveCount(0, PRINTING)
  })

  await test.step('the order is delivered and received', async () => {
    await letPass(STEP)
    await openOrders(page)
    await expect(cardOf(page, order)).toContainText(/待收货.*¥99\.30/s)
    await press(cardOf(page, order), '确认收货')
    await expect(cardOf(page, order)).toContainText(/已完成.*¥99\.30/s)
  })

  await test.step('the buyer asks the assistant for it', async () => {
    await openAssistant(page, backend)
    await ask(page, `订单${bookCode}`)
    await expect(page.locator('.order-detail')).toContainText(PRODUCT)
    await expect(page.locator('.order-detail')).toContainText('实付金额¥99.30')
  })

  const crateAt = order.lines.findIndex(({ amount }) => amount === 1)

  await test.step('and claims a refund for the crate', async () => {
    await openOrders(page)
    await press(cardOf(page, order), '申请售后')
    const claim = page.locator('.claim').nth(crateAt)
    await claim.locator('.check-mark').click()
    await fillClaim(page, claim)
    await press(page, '提交')
    await told(page, '申请售后成功')
  })

  await test.step('the supplier takes the crate back, and is charged what the shop paid for it', async () => {
    await openAsSupplier(page, backend, '/pages/supplier/aftersale')
    const claim = cards(page).filter({ hasText: PRODUCT })
    await expect(claim).toContainText(/实付金额：\s*￥44\.54/)
    await press(claim, '确认带回')
    await agree(page)
    await expect(claim).toContainText('处理中')
    await letPass(STEP)
    await page.getByText('责任管理').click()
    await expect(crate).toContainText(/责任金额：\s*44\.54元/)
  })

  await test.step('the day\'s account has the sale, its costs and the refund', async () => {
    await openAsSupplier(page, backend, '/pages/supplier/finance')
    await expect(page.locator('.figure-card .value')).toHaveText(['￥42.80', '￥98.80', '￥44.54', '￥11.46'])
    await page.getByText('售后金额').click()
    await expect(crate).toContainText(/扣款金额：\s*44\.54/)
    await page.goBack()
    await page.locator('.entry').getByText('￥42.80').click()
    await expect(bags).toContainText(/结算金额：\s*44\.73元/)
    await expect(crate).toContainText(/结算金额：\s*42\.61元/)
  })

  await test.step('the buyer has the refund', async () => {
    await loginAs(page, buyers.shop.mobile)
    await page.goto(`/#/pages/order/saleRecord?id=${order.id}&bookCode=${bookCode}`)
    await press(page.locator('.sale-line').nth(crateAt), '售后详情')
    await expect(page.locator('.detail', { hasText: '处理金额' })).toContainText('44.54元')
  })

  await test.step('and, a week later, asks for the invoice', async () => {
    await letPass(7 * DAY)
    await loginAs(page, buyers.shop.mobile)
    await page.goto('/#/pages/invoice/index')
    await press(page, '立即开票')
    const month = page.locator('.month').first()
    await month.getByText('订单数').click()
    await month.locator('.row', { hasText: '￥99.30' }).last().locator('.tick-box').click()
    await expect(page.getByText('已选金额')).toContainText('99.30元')
    await press(page, '下一步')
    await expect(page.locator('.form-row input').first()).not.toHaveValue('')
    await press(page, '保存')
    await press(page, '确认开票')
    await press(page, '确认')
    await expect(cards(page).first()).toContainText(/99\.30.*待开票/)
    expect(await backend.calls('openInvoicePlus_addInvoiceBooks')).toMatchObject([{ bookCodes: bookCode, invoicePrice: 9930 }])
  })
})

import { agree, button, told } from '../gestures'
import { expect, loginAs, rest, test } from '../support'
import { buyers, cashier, checkOut, expectPayable, owedBy, payOption, placedOrders, row } from './support'

test('a shop changes its coupons and leaves a remark; the order carries what it chose', async ({ page, backend }) => {
  // 160.00 yuan, half of it from a supplier: a full reduction, two platform coupons and a merchant coupon are in reach.
  const reduced = 16000 - 1000 + owedBy(backend, buyers.shop)
  await checkOut(page, backend, buyers.shop, { 普罗旺斯西红柿: 25, 小青菜: 25 })
  await expectPayable(page, reduced - 500 - 300)

  await row(page, '平台券').tap()
  await page.getByText('小程序尝鲜券').tap()
  await expect(page.getByText('此优惠券仅支持在微信小程序使用')).toBeVisible()
  await page.getByText('粮油大额券').tap()
  await page.getByText('蔬菜专享券').tap()
  await expectPayable(page, reduced - 1500 - 300)

  await row(page, '商家券').tap()
  await expect(page.getByText('已选择1张')).toBeVisible()
  await button(page, '不使用').tap()
  await expectPayable(page, reduced - 1500)
  await row(page, '商家券').tap()
  await button(page, '确认使用').tap()
  await expect(page.getByText('请选择优惠券')).toBeVisible()
  await page.getByText('惠水鲜菜券').tap()
  await button(page, '确认使用').tap()

  await page.locator('.goods-strip').tap()
  await expect(page.locator('.foot').first()).toHaveText(/订单金额：\s*132.00元\s*共优惠28.00元/)
  await page.goBack()
  await row(page, '买家留言').tap()
  await page.locator('textarea').fill('5% & 后门')
  await expect(page.locator('.wd-textarea')).toContainText(/7 ?\/80/)
  await button(page, '完成').tap()
  await page.getByText('直接退款').tap()
  await expectPayable(page, reduced - 1500 - 300)
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{
    bookPrice: reduced - 1500 - 300,
    buyMessage: '5% & 后门',
    lackGoodName: '直接退款',
    discounts: [{ discountPrice: 1000 }, { discountName: '蔬菜专享券' }, { discountName: '惠水鲜菜券' }],
  }])
})

test('with next-day goods the time that the buyer confirms is shown, asked about and ordered', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.shop, { 圆包菜: 10 })
  await button(page, '选择送达时间').tap()
  await page.locator('.send-day').last().tap()
  await page.locator('.send-window', { hasText: '18:00-21:00' }).tap()
  const [month, day] = (await page.locator('.send-day.chosen').textContent())!.match(/\d+/g)!
  await button(page, '确定').tap()
  await expect(row(page, '送达时间')).toContainText(new RegExp(`${month}月${day}日.*18:00-21:00`))

  const deliveryDate = expect.stringMatching(`-${month}-${day}$`)
  await expect.poll(async () => (await backend.calls('findDeliveryFee')).at(-1)).toMatchObject({ deliveryDate, beginTime: '64800' })
  await expectPayable(page, 1500 + 800 + owedBy(backend, buyers.shop))
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate, beginTime: 64800, endTime: 75600 }])
})

test('a refused order says why and can be tried again; goods that another buyer has taken lead back to the cart', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.enterprise, { 圆茄: 50 })
  await payOption(page, '余额支付(1280.00)').waitFor()
  await expect(row(page, '平台券')).toContainText('-5.00元')
  await expectPayable(page, 13500 - 500 + owedBy(backend, buyers.enterprise))
  await backend.trouble({ name: 'booking', body: { code: 500 } })
  await button(page, '找他人代付').tap()
  await expect(page.locator('uni-modal')).toContainText('操作失败')
  await page.getByText('知道了').tap()

  backend.world.goods.find(({ productName }) => productName.startsWith('圆茄'))!.stockCount = 49
  await button(page, '提交订单').tap()
  await expect(page.locator('uni-modal')).toContainText('库存不足')
  await page.getByText('知道了').tap()
  await expect(page).toHaveURL(/cart\/cart/)
  expect(await backend.calls('booking')).toHaveLength(1)
})

test('a stocking order waits for the outlet\'s stock and the pre-sale notice; nobody pays it, not with coupons or points either', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 2, 大闸蟹: 1 })
  await page.getByText('即刻配送', { exact: true }).waitFor()
  await page.getByText('铺货单').tap()
  await expect(page.locator('.pay-option')).toHaveCount(0)
  await expect(row(page, '积分抵扣')).toHaveCount(0)
  await button(page, '找他人代付').tap()
  await page.locator('.outlet-product', { hasText: '西红柿' }).locator('uni-button').tap()
  await button(page, '修改库存').tap()
  await expect(page.getByText('您并没有修改实际库存!')).toBeVisible()
  await page.locator('.wd-input-number__action').last().tap()
  await button(page, '修改库存').tap()
  await expect(button(page, '修改库存')).toHaveCount(0)
  await button(page, '确认库存无误').tap()

  await expect(page.locator('uni-modal')).toContainText('为预售商品')
  expect(await backend.calls('enterProductStock')).toMatchObject([[{ productName: expect.stringContaining('大闸蟹') }]])
  expect(await backend.calls('addOrder')).toEqual([])
  await page.getByText('确认下单').tap()
  await expect(page).toHaveURL(/minePack\/shippingOrder/)
  expect(placedOrders(backend)).toMatchObject([{ isStocking: true, discounts: [], usePoints: 0 }])
})

test('a browser\'s back button leads from the question about pre-sale goods to the cart', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 2, 大闸蟹: 1 })
  await button(page, '提交订单').tap()
  await expect(page.locator('uni-modal')).toContainText('为预售商品')
  await page.goBack()
  await expect(page.locator('uni-modal')).toBeHidden()
  await rest(page)
  await expect(page).toHaveURL(/cart\/cart/)
})

test('goods that could not be checked, or an ended session, are told; the page stays and the next tap goes on', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 12 })
  await backend.trouble({ name: 'validAddOrder', times: 2, lost: true })
  await button(page, '提交订单').tap()
  await told(page, '商品信息核对失败，请再次提交')
  await backend.trouble({ name: 'checkHasPreSaleProdudct', times: 2, status: 401, body: {} })
  await button(page, '提交订单').tap()
  await agree(page, '取消')
  await backend.trouble({ name: 'payBook', status: 401, body: {} })
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toHaveLength(1)
  await told(page, '请先登录')
})

for (const lost of [false, true]) {
  test(`an address that is corrected on the way is the one that is ordered${lost ? ', also after a lost answer' : ''}`, async ({ page, backend }) => {
    await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 12 })
    await page.locator('.address').tap()
    await page.locator('.row', { hasText: '中华南路50号' }).locator('.edit').tap()
    await page.locator('input[type=number]:visible').fill('13911112222')
    if (lost)
      await backend.trouble({ name: 'edit_restaurant_receive', lost })
    await button(page, '确定').tap()
    if (lost) {
      await agree(page, '知道了')
      await page.goBack()
    }
    await page.locator('.row:visible', { hasText: '13911112222' }).waitFor()
    await page.goBack()
    await expect(page.locator('.address')).toContainText('13911112222')
    await button(page, '提交订单').tap()
    await expect.poll(() => backend.calls('addOrder')).toMatchObject([{ receiveGoodAddDto: { receiveTel: '13911112222' } }])
  })
}

test('a make-up amount that is paid on the way is not ordered again', async ({ page, backend }) => {
  const owed = owedBy(backend, buyers.shop)
  await checkOut(page, backend, buyers.shop, { 普罗旺斯西红柿: 12 })
  await expectPayable(page, 3840 + 800 + owed)
  await row(page, '需补货款金额').tap()
  await page.getByText('【未补】').waitFor()
  await page.getByText('订单详情').first().tap()
  await button(page, '去补款').tap()
  await expect(page.locator('.due')).toContainText(`${(owed / 100).toFixed(2)}元`)
  await button(page, '立即支付').tap()
  await cashier(page, '支付')
  await expect(page.locator('.result')).toContainText('支付成功')
  await button(page, '返回').tap()
  await expect(page.getByText('已补款')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('【未补】')).toHaveCount(0)
  await page.goBack()
  await expectPayable(page, 3840 + 800)
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ bookPrice: 3840 + 800 }])
})

test('a group purchase of a shop takes the day and window of the page', async ({ page, backend }) => {
  await loginAs(page, buyers.shop.mobile)
  await page.goto(`/#/pages/goodsModule/goodsInfo?id=${backend.world.goods[10].id}&groupId=1`)
  await button(page, '立即参加团购').tap()
  await expect(row(page, '送达时间')).toContainText('05:00-09:00')
  await expect(row(page, '配送费')).toContainText('8.00元')
  await expect(row(page, '需补货款金额')).toBeVisible()
  await expect(payOption(page, '钱包支付(36.00)')).toBeVisible()
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ groupPurcahseId: 1, beginTime: 18000, deliveryPrice: 800 }])
})

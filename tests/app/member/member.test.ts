import type { Page } from '@playwright/test'
import { shelfOf } from '../../../demo/areas/cart/world'
import { membersOf, YEAR_FEE } from '../../../demo/areas/member/world'
import { cashierOf } from '../../../demo/areas/payment/cashier'
import { buyers, cashier } from '../checkout/support'
import { agree, button, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const ZONE = '/#/pages/memberCenter/memberCenter'
const MEMBER = '13800000002'
const NON_MEMBER = '13800000004'

async function open(page: Page, address: string) {
  await page.goto('/demo/blank')
  await page.goto(address)
  await rest(page)
}

test('a user pays the yearly fee and takes the free dish, once a day', async ({ page, backend }) => {
  await loginAs(page, NON_MEMBER)
  await open(page, ZONE)
  await press(page, '免费领取')
  await told(page, '您还不是会员！')

  const join = button(page, '99.00元/年')
  await join.tap()
  await told(page, '请先阅读并同意用户协议')
  await page.getByRole('checkbox').tap()
  await join.tap()
  await cashier(page, '支付失败')
  await told(page, '支付失败，请稍候重试！')
  await join.tap()
  await cashier(page, '支付')
  await expect(page).not.toHaveURL(/memberCenter/)
  expect(await backend.calls('member_equity_recharge')).toMatchObject(Array.from({ length: 2 }).fill({ waitPayPrice: YEAR_FEE, payStyle: 1, interfaceType: 33 }))
  expect(cashierOf(backend.world).paid).toEqual([{ amount: YEAR_FEE, subject: 'membership' }])

  await open(page, ZONE)
  await press(page, '免费领取')
  await expect(page).toHaveURL(/cart\/cart/)
  expect(await backend.calls('addCart')).toMatchObject([{ equityType: 1, amount: 1 }])

  await open(page, ZONE)
  await expect(page.getByText('查看更多')).toBeVisible()
  await press(page, '已领取过')
  await told(page, '您已领取过！')
  await expect(join).toHaveCount(0)
  expect(await backend.calls('member_equity_add')).toHaveLength(1)
})

test('a tap on the free dish waits until it is known who is a member; the claim is not spent on a dish that is out of stock', async ({ page, backend }) => {
  await backend.trouble({ name: 'member_equity_isCheckMemberInfo', delay: 1000 })
  Object.assign(backend.world.goods[0], { stockSale: 1, stockCount: 0 })
  await loginAs(page, MEMBER)
  await page.goto(ZONE)
  await press(page, '免费领取')
  await told(page, '当前可购买数量:0')
  expect(await backend.calls('member_equity_add')).toEqual([])
})

for (const [what, trouble] of Object.entries({ 'the claim loses its answer': { name: 'member_equity_add', lost: true }, 'the cart refuses it': { name: 'addCart', status: 500 }, 'the cart loses its answer': { name: 'addCart', lost: true } })) {
  test(`the day's free dish reaches the cart once although ${what}`, async ({ page, backend }) => {
    await loginAs(page, MEMBER)
    await open(page, ZONE)
    await backend.trouble(trouble)
    await press(page, '免费领取')
    await agree(page, '知道了')
    await press(page, '免费领取')
    await expect(page).toHaveURL(/cart\/cart/)
    expect(await backend.calls('member_equity_add')).toHaveLength(1)
    expect(shelfOf(backend.world, buyers.shop).lines.filter(({ marks }) => marks.equityType)).toMatchObject([{ amount: 1 }])
  })
}

test('no fee is offered while it is unknown whether the user is a member', async ({ page, backend }) => {
  await backend.trouble({ name: 'member_equity_isCheckMemberInfo', body: { code: 500, desc: '服务异常' } })
  await loginAs(page, NON_MEMBER)
  await page.goto(ZONE)
  await expect(page.getByText('加载失败')).toBeVisible()
  expect(await backend.calls('member_equity_getMemberYearFee')).toEqual([])
  await page.getByText('加载失败').tap()
  await expect(button(page, '立即开通')).toBeVisible()
})

test('a member sets the birthday, which shows only once it is saved, and opens goods at the member price', async ({ page, backend }) => {
  await backend.trouble({ name: 'member_equity_memberInfoEditVO', body: { code: 500, desc: '服务异常' } })
  await loginAs(page, MEMBER)
  await page.goto(ZONE)
  await expect(page.locator('.offer')).toHaveCount(10)
  await page.getByText('查看更多').tap()
  await expect(page.getByText('没有更多啦')).toBeVisible()

  await page.getByText('修改').tap()
  await press(topSheet(page), '确定')
  await told(page, '服务异常')
  await expect(page.locator('.birthday')).toContainText('修改')
  await press(topSheet(page), '确定')
  await expect(page.locator('.birthday')).toContainText('1990-01-01')
  expect(membersOf(backend.world).records.get(`U${MEMBER}`)).toEqual({ id: 1, birthDay: '1990-01-01' })

  await page.locator('.offer').first().tap()
  await expect(page).toHaveURL(/goodsInfo\?id=\d+&equityType=2/)
})

test('member points come by signing in and by a gift, go for a coupon, and add up', async ({ page, backend }) => {
  await loginAs(page, MEMBER)
  await page.goto('/#/pages/member/member')
  await page.getByText('签到', { exact: true }).tap()
  await told(page, '签到成功，获取1积分')
  await expect(page.locator('.count')).toHaveText('3')
  expect(await backend.calls('memberPointsSource')).toMatchObject([{ relationCode: 'R0001', roleCode: '2', pointsSource: '4' }])

  await page.getByText('周年庆').tap()
  await press(page, '立即领取')
  await told(page, '领取成功')
  await expect(button(page, '立即领取')).toHaveCount(1)

  await page.goBack()
  await page.getByText('优惠券', { exact: true }).tap()
  await button(page, '兑换').first().tap()
  await told(page, '兑换成功')

  await page.goBack()
  await page.getByText('查看积分明细').tap()
  await expect(page.locator('.movement')).toHaveCount(10)
  const changes = await page.locator('.movement .amount').allTextContents()
  await expect(page.getByText(`我的积分：${changes.reduce((sum, change) => sum + Number(change), 0)}`)).toBeVisible()
})

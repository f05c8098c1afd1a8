import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { pointsOf } from '../../../demo/areas/payment/accounts'
import { luckOf } from '../../../demo/areas/points/world'
import { MINUTE } from '../../../demo/clock'
import { buyers, cashier } from '../checkout/support'
import { agree, cards, field, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'

const { personal, shop } = buyers

async function open(page: Page, mobile: string, route: string) {
  await loginAs(page, mobile)
  await page.goto(`/#/pages/${route}`)
}

const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
const spin = (page: Page) => page.locator('.wheel .start').click()
const announced = (page: Page, text: string) => expect(page.locator('uni-toast')).toContainText(text, { timeout: 15_000 })

test('a user signs in, buys points, wins at the wheel and claims the prize', async ({ page, backend }) => {
  luckOf(backend.world).roll = () => 20
  await open(page, personal.mobile, 'points/points')
  await expect(shown(page, '1280')).toBeVisible()
  await press(page, '立即签到')
  await press(page, '立即签到')
  await expect(shown(page, '已领')).toHaveCount(3)
  expect(await backend.calls('signPointsSource1')).toHaveLength(1)

  await press(page, '我要充值')
  await press(page, '充值')
  await field(page, '充值金额').pressSequentially('15')
  await expect(page.locator('.amount-card.chosen')).toContainText('获得1185积分')
  await press(page, '确定充值')
  await cashier(page, '支付')
  await expect(shown(page, '充值兑换积分(+1185)')).toBeVisible()
  await expect(page.locator('.balance')).toHaveText('2480')
  expect(await backend.calls('userPointsRecharge')).toMatchObject([{ waitPayPrice: 1500, payStyle: 1, interfaceType: 33 }])

  await page.goBack()
  await expect(shown(page, '2480')).toBeVisible()
  await press(page, '转一转')
  await spin(page)
  await spin(page)
  await expect(page.locator('.disc')).toHaveAttribute('style', /rotate\(3120deg\)/)
  await announced(page, `恭喜您获得${(await page.locator('.sector').nth(2).textContent())!.trim()}（1份）`)
  expect(await backend.calls('clickBigWheelOrBlindBox')).toHaveLength(1)

  await shown(page, '中奖记录').click()
  await press(page, '领取商品')
  await expect(cards(page)).toContainText('待发货')
  await page.goto('/#/pages/points/myPoints/myPoints')
  await expect(page.locator('.balance')).toHaveText('2430')
})

test('a prize without a sector is announced without a spin', async ({ page, backend }) => {
  await backend.trouble({ name: 'clickBigWheelOrBlindBox', body: { code: 0, data: { flag: true, productId: 1, productName: '松茸' } } })
  await open(page, personal.mobile, 'points/turnplate?id=2')
  await spin(page)
  await told(page, '恭喜您获得松茸（1份）')
  await expect(page.locator('.disc')).toHaveAttribute('style', /rotate\(0deg\)/)
  await expect.poll(() => backend.calls('findRewardInfoByUserCode')).toHaveLength(2)
})

test('a shop opens one blind box as the personal role, and needs an address for the prize', async ({ page, backend }) => {
  await backend.trouble({ name: 'clickBigWheelOrBlindBox', delay: 1500 })
  await open(page, shop.mobile, 'points/Blindbox/Blindbox?id=3&paradiseType=3&points=100')
  await page.locator('.wd-button', { hasText: '100积分一发入魂' }).dblclick()
  await press(page, '立即领取')
  expect(await backend.calls('clickBigWheelOrBlindBox')).toMatchObject([{ pointsParadiseId: '3', paradiseType: '3', roleCode: 3 }])
  expect((await storeState(page)).userRole?.id).toBe(shop.relationCode)
  await press(page, '领取商品')
  await told(page, '收获地址不存在')
  await expect(page).toHaveURL(/minePack\/address/)
})

test('a user buys a lottery ticket', async ({ page, backend }) => {
  await open(page, personal.mobile, 'points/integral/integral?id=4&points=20')
  await press(page, '参与商品抽奖')
  await shown(page, '三倍').click()
  await press(topSheet(page), '确定')
  await expect(page.locator('.ticket')).toContainText('期第1注(3倍)')
  expect(await backend.calls('addLotteryTicket')).toMatchObject([{ multiple: 3, lotteryType: 2, pointsParadiseId: '4' }])
})

test('the lottery goes on to the next draw by itself', async ({ page, backend }) => {
  const time = new Date().setHours(13, 59, 0, 0)
  backend.world.setClock(time)
  await page.clock.install({ time })
  await open(page, personal.mobile, 'points/integral/integral?id=4&points=20')
  await press(page, '参与积分抽奖')
  await press(topSheet(page), '确定')
  await expect(page.locator('.ticket')).toHaveText(/期第1注\(1倍\)\s*$/)

  backend.world.setClock(time + MINUTE)
  await page.clock.fastForward(MINUTE)
  await expect(page.locator('.clock')).toContainText('06:59')
  await expect(page.locator('.ticket')).toHaveText(/\d{3}\s*$/)
})

test('a shop signs in to the newer account, gives points away and finds both in its records', async ({ page, backend }) => {
  await open(page, shop.mobile, 'integral/interests')
  await expect(shown(page, '已签到2天')).toBeVisible()
  await press(page, '立即签到')
  await expect(topSheet(page)).toContainText('已经签到3天')
  await press(page, '知道了')
  await expect(shown(page, '已签到3天')).toBeVisible()

  await shown(page, '当前积分').click()
  await field(page, '赠送积分').fill('100')
  await field(page, '积分接收人').fill('13911112222')
  await press(topSheet(page), '确定')
  await told(page, '接收人不是平台用户')
  await field(page, '积分接收人').fill(personal.mobile)
  await backend.trouble({ name: 'transferPoints', delay: 1000 })
  await topSheet(page).locator('.wd-button', { hasText: '确定' }).dblclick()
  await told(page, '赠送成功！')
  expect(pointsOf(backend.world, personal.relationCode).balance).toBe(1380)

  await shown(page, '积分明细').click()
  await expect(page.locator('.movement').nth(1)).toContainText('签到')
  await shown(page, '选择类型').click()
  await topSheet(page).getByText('积分赠送').click()
  await expect(page.locator('.movement')).toHaveText([/-100分/])
  expect((await storeState(page)).chooseRole?.id).toBe(shop.relationCode)
  await shown(page, '积分规则?').click()
  await expect(shown(page, '如何获取积分')).toBeVisible()
})

test('points whose answer is lost are not given twice unasked, and the balance is read again', async ({ page, backend }) => {
  await open(page, personal.mobile, 'integral/interests')
  await shown(page, '当前积分').click()
  await field(page, '赠送积分').fill('100')
  await field(page, '积分接收人').fill(shop.mobile)
  await backend.trouble({ name: 'transferPoints', lost: true })
  await press(topSheet(page), '确定')
  await expect(page.locator('uni-modal')).toContainText('请先核对')
  await agree(page, '知道了')
  await expect(topSheet(page)).toContainText('1180')
  await expect(field(page, '积分接收人')).toHaveValue(shop.mobile)
  await press(topSheet(page), '取消')
  await expect(topSheet(page)).toBeHidden()

  await shown(page, '当前积分').click()
  await field(page, '赠送积分').fill('100')
  await field(page, '积分接收人').fill(shop.mobile)
  await press(topSheet(page), '确定')
  await agree(page, '取消')
  expect(await backend.calls('transferPoints')).toHaveLength(1)
  await press(topSheet(page), '确定')
  await agree(page, '继续')
  await told(page, '赠送成功')
})

test('the raffle takes the last points, and no more', async ({ page, backend }) => {
  pointsOf(backend.world, personal.relationCode).balance = 20
  luckOf(backend.world).roll = () => 20
  await open(page, personal.mobile, 'integral/turntableRaffle')
  await expect(shown(page, '积分余额：20')).toBeVisible()
  await spin(page)
  await announced(page, '再接再厉，下次好运!')
  await expect(shown(page, '积分余额：0')).toBeVisible()
  await spin(page)
  await expect(page.locator('uni-modal')).toContainText('积分不足')
  await agree(page)

  pointsOf(backend.world, personal.relationCode).balance = 20
  const letGo = await backend.hold('getPointsAccount')
  await page.reload()
  await spin(page)
  await page.goto('/#/pages/integral/regulation')
  letGo()
  await rest(page)
  expect(await backend.calls('getLuckyDraw'), 'nothing is spent after the page was left').toHaveLength(1)
})

test('a balance that failed is asked again, and is the sum of its records', async ({ page, backend }) => {
  // The records are shown by month, so the seeded ones move into this one.
  const monthStart = dayjs(backend.world.now()).startOf('month').valueOf()
  const { movements } = pointsOf(backend.world, personal.relationCode)
  movements.forEach(movement => Object.assign(movement, { kind: '下单奖励', createTime: monthStart }))
  await open(page, personal.mobile, 'integral/interests')
  await press(page, '立即签到')
  await press(page, '知道了')

  await backend.trouble({ name: 'getPointsAccount', body: { code: 500, desc: '服务异常' } })
  await shown(page, '积分明细').click()
  await expect(page.locator('.movement')).toHaveCount(6)
  await press(page, '重新加载')
  const changes = await page.locator('.movement .amount').allTextContents()
  await expect(shown(page, String(changes.reduce((sum, change) => sum + Number.parseInt(change), 0)))).toBeVisible()
})

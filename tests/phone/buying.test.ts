import type { CallName } from '../../src/config/callTable'
import type { Backend } from '../app/support'
import type { Phone } from './shell'
import { SMS_CODE } from '../../demo/areas/account/people'
import { cashierOf } from '../../demo/areas/payment/cashier'
import { yuanToFen } from '../../src/models/common/money'
import { buyers, fillCart } from '../app/checkout/support'
import { expect, sessionOf, test } from './support'

async function screen(phone: Phone, route: string) {
  await expect.poll(() => phone.route).toBe(route)
  return phone.view()
}

async function logIn(phone: Phone, backend: Backend, mobile: string) {
  await phone.start()
  await (await screen(phone, '/pages/index/index')).getByText('立即登录').tap()

  const login = await screen(phone, '/pages/login/login')
  await login.locator('input').first().fill(mobile)
  await expect.poll(() => backend.world.captchas.size).toBe(1)
  await login.locator('input').nth(1).fill([...backend.world.captchas.values()][0])
  await login.getByText('已阅读并同意').tap()
  await expect(login.locator('uni-button', { hasText: '获取验证码' })).not.toHaveClass(/is-disabled/)
  await login.locator('uni-button', { hasText: '获取验证码' }).tap()
  await expect(login.getByText('验证码已发送至手机')).toBeVisible()
  await login.locator('input').fill(SMS_CODE)
  return screen(phone, '/pages/index/index')
}

test('a buyer logs in, scrolls to the second page, opens a product, changes the cart, orders and pays', async ({ phone, backend }) => {
  test.slow()
  const home = await logIn(phone, backend, buyers.personal.mobile)
  await expect(home.locator('.product-card').first()).toContainText(/\d\.\d\d/)
  await expect.poll(async () => {
    await home.evaluate(() => scrollTo(0, document.body.scrollHeight))
    return (await backend.calls('findWebChartPageIndexNavigationList')).map(({ current }) => current)
  }).toContain(2)
  await home.evaluate(() => scrollTo(0, 0))
  await home.locator('.product-card').first().tap()

  const goods = await screen(phone, '/pages/goodsModule/goodsInfo')
  await goods.locator('uni-button', { hasText: '加入购物车' }).first().tap()
  await expect.poll(() => backend.calls('addCart')).toHaveLength(1)
  await goods.locator('.entry', { hasText: '购物车' }).tap()

  const cart = await screen(phone, '/pages/cart/cart')
  await cart.locator('.line-row .plus').tap()
  await expect(cart.getByText('去结算(2)')).toBeVisible()
  await expect.poll(() => backend.calls('addAmount')).toMatchObject([{ amount: 2 }])
  await cart.locator('uni-button', { hasText: '去结算(2)' }).tap()

  const confirm = await screen(phone, '/pages/cartPack/sureOrder')
  await expect(confirm.getByText('即刻配送', { exact: true })).toBeVisible()
  await expect(confirm.getByText('积分抵扣(1280积分)')).toBeVisible()
  await phone.rest()
  const shown = await confirm.locator('.payable .amount').textContent()
  await confirm.locator('uni-button', { hasText: '提交订单' }).tap()
  await expect.poll(() => cashierOf(backend.world).paid).toMatchObject([{ amount: yuanToFen(shown!) }])
  await screen(phone, '/pages/order/order')
})

test('a shop on an iPhone logs in, searches, swipes back from the search and from the order, orders and pays', async ({ phone, backend }) => {
  test.slow()
  phone.system = 'iOS'
  fillCart(backend, buyers.shop, {})
  const home = await logIn(phone, backend, buyers.shop.mobile)
  await home.locator('.search').first().tap()

  const search = await screen(phone, '/pages/goodsModule/goodsSearch')
  await search.locator('input').fill('土豆')
  await search.locator('input').press('Enter')
  await search.getByText('选规格').first().tap()
  await search.locator('.plus').first().tap()
  await search.locator('uni-button', { hasText: '我知道了' }).tap()
  await expect(search.locator('.wd-popup')).toHaveCount(0)
  await phone.rest()
  phone.swipeBack()
  await screen(phone, '/pages/index/index')
  await home.locator('.fab').tap()

  const cart = await screen(phone, '/pages/cart/cart')
  const settle = cart.locator('uni-button', { hasText: '去结算(1)' })
  await cart.locator('.total-bar').getByText('全选').tap()
  await settle.tap()
  await screen(phone, '/pages/cartPack/sureOrder')
  await phone.rest()
  phone.swipeBack()
  await screen(phone, '/pages/cart/cart')
  await settle.tap()
  const confirm = await screen(phone, '/pages/cartPack/sureOrder')
  await phone.rest()
  await confirm.locator('uni-button', { hasText: '提交订单' }).tap()
  await expect.poll(() => cashierOf(backend.world).paid).toHaveLength(1)
  await screen(phone, '/pages/order/order')
})

test('a buyer whose calls get no answer goes on after a minute', async ({ phone, backend, request }) => {
  test.slow()
  const unanswered = async (name: CallName, tap: () => Promise<void>) => {
    await backend.trouble({ name, delay: new Promise(() => {}) })
    await tap()
    await expect.poll(() => backend.calls(name)).toHaveLength(1)
    phone.passLimit(60_000)
  }
  phone.choose = () => 0
  fillCart(backend, buyers.personal, { 土豆: 2 })
  await phone.start({ lifeData: await sessionOf(request, buyers.personal.mobile) })
  await phone.run(`uni.reLaunch({ url: '/pages/cart/cart' })`)
  await expect.poll(() => phone.route).toBe('/pages/cart/cart')
  const cart = await phone.view()
  await unanswered('addAmount', () => cart.locator('.line-row .plus').tap())
  await cart.locator('uni-button', { hasText: '去结算(2)' }).tap()

  await expect.poll(() => phone.route).toBe('/pages/cartPack/sureOrder')
  await phone.rest()
  const submit = (await phone.view()).locator('uni-button', { hasText: '提交订单' })
  await unanswered('addOrder', () => submit.tap())
  await expect.poll(() => phone.route).toBe('/pages/order/order')
  expect(phone.said).toContainEqual(expect.stringContaining('订单可能已生成'))
})

test('who comes back without an answer of the payment app is asked before the balance is recharged again', async ({ phone, request }) => {
  const opened: unknown[] = []
  const asked = () => phone.said.filter(text => text.includes('没有收到结果')).length
  await phone.start({ lifeData: await sessionOf(request, buyers.shop.mobile) })
  phone.run('plus.payment').request = (_: unknown, order: unknown) => opened.push(order)
  phone.run(`uni.reLaunch({ url: '/pages/minePack/balance' })`)
  const balance = await screen(phone, '/pages/minePack/balance')
  await balance.locator('uni-button', { hasText: '充值' }).first().tap()
  await balance.getByText('1000元', { exact: true }).tap()
  const recharge = balance.locator('uni-button', { hasText: '确定充值' })
  await recharge.tap()
  await expect.poll(() => opened).toHaveLength(1)
  expect(asked()).toBe(0)
  phone.takeCall()

  for (const answer of [0, 1]) {
    phone.choose = () => answer
    await recharge.tap()
    await expect.poll(asked).toBe(answer + 1)
  }
  await expect.poll(() => opened).toHaveLength(2)
})

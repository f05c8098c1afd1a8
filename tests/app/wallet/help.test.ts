import { agree, press } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

test('the member code expires after 118 s, and a tap renews it or leaves none', async ({ page, backend }) => {
  await page.clock.install()
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/minePack/qrcode')
  const code = page.locator('.square-code img')
  const overdue = page.getByText('已过期，点击刷新')
  for (let round = 0; round < 2; round++) {
    await expect(code).toBeVisible()
    const shown = await code.getAttribute('src')
    await rest(page)
    await page.clock.fastForward(90_000)
    await expect(overdue).toBeHidden()
    await page.clock.fastForward(28_000)
    await overdue.tap()
    await expect(code).not.toHaveAttribute('src', shown!)
    await expect(overdue).toBeHidden()
  }
  // Timers rest while the phone sleeps.
  await page.clock.setSystemTime(await page.evaluate(() => Date.now() + 118_000))
  await backend.trouble({ name: 'getUserBarCode', status: 503 })
  await overdue.tap()
  await agree(page, '知道了')
  await expect(code).toBeHidden()
  await press(page, '重新加载')
  await expect(code).toBeVisible()
})

test('questions open one at a time, by category', async ({ page }) => {
  await page.goto('/#/pages/minePack/question')
  await page.getByText('支付余额').tap()
  await page.getByText('如何给账户充值？').tap()
  await expect(page.getByText('使用微信支付即可')).toBeInViewport()
  await page.getByText('忘记支付密码怎么办？').tap()
  await expect(page.getByText('重新设置')).toBeInViewport()
  await expect(page.getByText('使用微信支付即可')).not.toBeInViewport()
})

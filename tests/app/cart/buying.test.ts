import { expect, loginAs, storeState, test } from '../support'

for (const [buyer, mobile] of [['a personal user', '13800000004'], ['a shop buyer', '13800000002']]) {
  test(`${buyer} searches a vegetable, adds two norms, reaches a full reduction and settles`, async ({ page }) => {
    await loginAs(page, mobile)
    await page.goto('/')
    await expect(page.locator('.product-card').first()).toBeVisible()
    const before = Number(await page.locator('.fab').textContent()) || 0

    await page.getByText('搜 索').tap()
    await page.locator('uni-input input').pressSequentially('紫长茄')
    await page.locator('uni-input input').press('Enter')
    await page.locator('.product-line .name').tap()
    for (const norm of ['1斤', '每件(20斤)']) {
      await page.locator('.norm').getByText(norm, { exact: true }).tap()
      await page.locator('.u-foot-bar uni-button', { hasText: '加入购物车' }).tap()
      await expect(page.locator('.u-foot-bar .count')).toHaveText('1')
      // A further tap counts only after a moment.
      await page.waitForTimeout(800)
    }
    const cart = page.locator('.u-foot-bar').getByText('购物车').first()
    await expect(page.locator('.u-foot-bar')).toContainText(String(before + 2))

    await cart.tap()
    const lines = page.locator('.line-row', { hasText: '紫长茄' })
    await expect(lines).toHaveCount(2)
    // A shop's cart starts unselected, since others fill it too.
    if (before)
      await lines.locator('.check-mark').evaluateAll(marks => marks.forEach(mark => (mark as HTMLElement).click()))
    const pack = lines.filter({ hasText: '整件' })
    await pack.locator('.plus').tap()
    await pack.locator('.plus').tap()
    await expect(page.locator('.total-bar')).toContainText('154.90')
    await expect(page.locator('.total-bar')).toContainText('共优惠10.00元')

    await page.locator('uni-button', { hasText: '去结算(4)' }).tap()
    await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({
      wareNum: 4,
      totalPrice: 16490,
      reducedPrice: 1000,
      realPrice: 15490,
      reduced: { fullNumber: 15000 },
      wareList: [{ productId: 2025, amount: 1, truePrice: 290 }, { productId: 2025, amount: 3, truePrice: 5400 }],
    })
  })
}

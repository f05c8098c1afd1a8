import { expect, sessionOf, test } from './support'

test('the sheets of a sticky filter bar open over the page, filter its list and leave nothing behind', async ({ phone, backend, request }) => {
  test.slow()
  await phone.start({ lifeData: await sessionOf(request, '13800000005') })
  await expect((await phone.view()).locator('.product-card').first()).toBeVisible()
  await phone.run(`uni.reLaunch({ url: '/pages/supplier/orderform?id=501&areaCode=520100' })`)
  await expect.poll(() => phone.route).toBe('/pages/supplier/orderform')
  const view = await phone.view()
  const search = async () => (await backend.calls('getOrderPageList')).at(-1)?.search

  for (const [label, restaurantType] of [['普通VIP', 2], ['优质VIP', 3]] as const) {
    await view.locator('.filter').first().tap()
    await view.locator('.wd-popup').getByText(label).tap()
    await expect.poll(search).toMatchObject({ supplierId: 501, restaurantType })
    await expect(view.locator('.wd-popup, .wd-overlay')).toHaveCount(0)
  }

  const { deliveryDate: tomorrow } = await search()
  await view.locator('.filter').last().tap()
  await view.locator('.wd-month__day.is-current').tap()
  await view.locator('.wd-popup uni-button', { hasText: '确定' }).tap()
  await expect.poll(async () => (await search()).deliveryDate < tomorrow).toBe(true)
})

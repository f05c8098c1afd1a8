import { SHOP_BUYER, withoutAnchors } from '../app/chat/support'
import { expect, sessionOf, test } from './support'

test('on an older iPhone, what is read in the assistant stays in place while something newer grows', async ({ phone, context, request }) => {
  await context.addInitScript(withoutAnchors)
  await phone.start({ lifeData: await sessionOf(request, SHOP_BUYER) })
  await phone.run(`uni.reLaunch({ url: '/pages/chat/vchat' })`)
  await expect.poll(() => phone.route).toBe('/pages/chat/vchat')
  const view = await phone.view()
  const read = view.getByText('老板，您好！')
  await expect(read).toBeVisible()
  await phone.rest()

  const newest = view.locator('.rows .row').first()
  let height = 1500
  const grow = () => newest.evaluate((row, height) => new Promise((drawn) => {
    row.style.height = `${height}px`
    requestAnimationFrame(() => requestAnimationFrame(drawn))
  }), height += 50)
  await grow()
  await newest.evaluate(row => row.closest('.uni-scroll-view')!.scrollTop = 1200)
  await expect(async () => {
    const before = await read.boundingBox()
    await grow()
    expect(await read.boundingBox()).toEqual(before)
  }).toPass({ timeout: 5000 })
})

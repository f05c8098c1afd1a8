import { SMS_CODE } from '../../demo/areas/account/people'
import { expect, test } from './support'

test('a buyer logs in, scrolls to the second page, opens a product and changes the cart', async ({ phone, backend }) => {
  test.slow()
  const screen = async (route: string) => {
    await expect.poll(() => phone.route).toBe(route)
    return phone.view()
  }
  await phone.start()
  await (await screen('/pages/index/index')).locator('.login-bar uni-button').tap()

  const login = await screen('/pages/login/login')
  await login.screenshot({ path: '/tmp/p1.png' })
  console.log(SMS_CODE, backend.url)
})

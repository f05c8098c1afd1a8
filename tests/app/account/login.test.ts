import type { Page } from '@playwright/test'
import type { StoreState } from '../../../src/store/state'
import type { Backend } from '../support'
import { SMS_CODE } from '../../../demo/areas/account/people'
import { agree, button, told } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'
import { answerPicture, askForCode, input } from './loginForm'

const saved = (page: Page): Promise<StoreState> => page.evaluate(() => JSON.parse(localStorage.lifeData).data)

async function login(page: Page, mobile: string) {
  await page.goto('/#/pages/login/login')
  await fillLogin(page, mobile)
}

async function fillLogin(page: Page, mobile: string) {
  await askForCode(page, mobile)
  await input(page).fill(SMS_CODE)
  await expect(page).not.toHaveURL(/login\/login/)
}

test.describe('on Android', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 13; Pixel 7) AppleWebKit/537.36 Chrome/120.0 Mobile Safari/537.36' })

  test('each thing that is missing or wrong is told, and the login goes on from there', async ({ page, backend }) => {
    await page.goto('/#/pages/login/login')
    await input(page).fill('1380000000')
    await expect(button(page, '获取验证码')).toHaveClass(/is-disabled/)
    await input(page).fill('13800000002')
    await expect(button(page, '获取验证码')).not.toHaveClass(/is-disabled/)
    await button(page, '获取验证码').tap()
    await expect(page.getByText('请先阅读并同意用户协议，隐私政策等协议')).toBeVisible()
    await page.getByText('已阅读并同意').tap()
    await button(page, '获取验证码').tap()
    await expect(page.getByText('请输入图片验证码')).toBeVisible()
    expect(await backend.calls('loadCaptcha')).toEqual([])

    const picture = await page.locator('.captcha img').getAttribute('src')
    await input(page, 1).fill('0000')
    await button(page, '获取验证码').tap()
    await expect(page.getByText('图片验证码错误')).toBeVisible()
    await expect(page.locator('.captcha img')).not.toHaveAttribute('src', picture!)
    await expect(input(page, 1)).toHaveValue('')
    await input(page, 1).fill('12')
    await page.locator('.captcha').tap()
    await expect(input(page, 1)).toHaveValue('')

    await askForCode(page, '13800000002')
    await input(page).fill('00000')
    await input(page).fill('000000')
    await expect(page.getByText('短信验证码错误')).toBeVisible()
    await input(page).fill(SMS_CODE)
    await expect(page).not.toHaveURL(/login/)
    expect(await backend.calls('login')).toMatchObject([{ captchaCode: '000000' }, { captchaCode: SMS_CODE, mobile: '13800000002', loginSource: 2 }])
    expect(await saved(page)).toMatchObject({ tokenData: { userCode: 'U13800000002' }, loginRole: 2, autoLogin: true })
  })
})

test('another code can be asked for 61 seconds after the last one', async ({ page, backend }) => {
  await page.clock.install()
  await page.goto('/#/pages/login/login')
  await askForCode(page, '13800000001')
  await input(page).fill('123')
  await page.getByText('60秒后可重新发送').tap()
  await rest(page)
  await page.clock.fastForward(58_000)
  await expect(page.getByText(/^[12]秒后可重新发送$/)).toBeVisible()
  await page.getByText('获取验证码', { exact: true }).tap()
  await expect.poll(() => backend.calls('loadCaptcha')).toHaveLength(2)
  await expect(input(page)).toHaveValue('')

  await page.getByText('收不到验证码？').tap()
  await askForCode(page, '13800000002')
})

test('who fills in a form when their session ends is asked once whether to log in, and goes on with it afterwards', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/consigneeinfo')
  await input(page).fill('王小二')
  await input(page, 1).fill('13811112222')
  async function saveTooLate() {
    await backend.trouble({ name: 'edit_restaurant_receive', status: 401 })
    await button(page, '保存').tap()
  }
  await saveTooLate()
  await expect(page.locator('uni-modal')).toContainText('登录已过期，请重新登录')
  await expect(page.locator('uni-toast')).toBeHidden()
  await agree(page, '去登录')
  await expect(page).toHaveURL(/login\/login/)
  await fillLogin(page, '13800000004')
  await expect(input(page)).toHaveValue('王小二')

  await saveTooLate()
  await agree(page, '取消')
  await saveTooLate()
  await told(page, '请先登录')
  await expect(page.locator('uni-modal')).toBeHidden()
  await button(page, '保存').tap()
  await expect(page).not.toHaveURL(/consigneeinfo/)
})

test('a page that failed because the session had ended is there after the login', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await backend.expire()
  await backend.trouble({ name: 'tokenRenew', times: Infinity, status: 401 })
  await page.goto('/#/pages/invoice/invoiceRecord')
  await agree(page, '取消')
  await button(page, '重新加载').tap()
  await agree(page, '去登录')
  await fillLogin(page, '13800000002')
  await expect(page.locator('.u-card').first()).toBeVisible()
})

test('figures that failed because the session had ended offer the login again', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await backend.expire()
  await backend.trouble({ name: 'tokenRenew', times: Infinity, status: 401 })
  await page.goto('/#/pages/minePack/balance')
  await agree(page, '取消')
  await page.getByText('余额加载失败，点击重试').tap()
  await agree(page, '去登录')
  await expect(page).toHaveURL(/login\/login/)
})

/** Follows the question about an ended session; who doesn't stay goes back before the login has its answer. */
async function loginAgain(page: Page, backend: Backend, mobile: string, stays: boolean) {
  await agree(page, '去登录')
  await askForCode(page, mobile)
  const before = (await backend.calls('personInfo')).length
  const answer = await backend.hold('personInfo')
  await input(page).fill(SMS_CODE)
  await expect.poll(() => backend.calls('personInfo')).toHaveLength(before + 1)
  if (!stays)
    await page.goBack()
  answer()
}

for (const stays of [true, false]) {
  const way = stays ? 'have logged in again' : 'leave the login before its answer'

  test(`staff who own a shop still buy for themselves when they ${way}`, async ({ page, backend }) => {
    await backend.trouble({ name: 'checkPuhuoUser', times: Infinity, body: { code: 0, data: 'PH0001' } })
    await loginAs(page, '13800000002')
    await page.goto('/')
    await expect(page).toHaveURL(/shippingOrder/)
    await rest(page)
    await backend.trouble({ name: 'restaurant_receive', status: 401 })
    await page.goto('/#/pages/minePack/address')
    await loginAgain(page, backend, '13800000002', stays)
    await expect(page).toHaveURL(/minePack\/address/)
    await rest(page)
    expect(await storeState(page)).toMatchObject({ chooseRole: { code: 3 } })
  })

  test(`the home page shows its prices again when its users ${way}`, async ({ page, backend }) => {
    await loginAs(page, '13800000004')
    await backend.expire()
    await page.goto('/')
    await loginAgain(page, backend, '13800000004', stays)
    await expect(page.getByText('¥').filter({ visible: true }).first()).toBeVisible()
    await rest(page)
    await expect(page.getByText(/\*\*|开通店铺可见/).filter({ visible: true })).toHaveCount(0)
  })
}

test('a big-B shop that has logged in again is where it was', async ({ page, backend }) => {
  await loginAs(page, '13800000021')
  await page.goto('/')
  await expect(page).toHaveURL(/bigBRole/)
  await rest(page)
  await backend.expire()
  await backend.trouble({ name: 'tokenRenew', times: Infinity, status: 401 })
  await page.goto('/#/pages/minePack/address')
  await loginAgain(page, backend, '13800000021', true)
  await expect(page).toHaveURL(/minePack\/address/)
  await rest(page)
  await expect(page).toHaveURL(/minePack\/address/)
})

test('the personal centre leaves the login open when its older question fails', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await backend.expire()
  const fail = await backend.hold('getSupplierByUser')
  await page.goto('/#/pages/mine/mine')
  await agree(page, '去登录')
  await input(page).fill('138')
  fail()
  await rest(page)
  await expect(input(page)).toHaveValue('138')
  expect(await backend.calls('loginOut')).toEqual([])
})

test('the next user on the same phone finds nothing of the former', async ({ page }) => {
  await loginAs(page, '13800000002')
  await login(page, '13800000002')
  await expect.poll(() => saved(page)).toMatchObject({ chooseRole: { id: 'R0001' }, hideProductPrice: false })

  await page.goto('/#/pages/minePack/chooseRole')
  await login(page, '13800000099')
  await expect.poll(() => saved(page)).toMatchObject({ tokenData: { userCode: 'U13800000099' }, loginRole: 3, hideProductPrice: true })
  expect(JSON.stringify(await saved(page))).not.toMatch(/R0001|李/)
})

test('a tab starts anew when another tab has changed the user, and when that has logged out', async ({ page, context }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/mine/mine')
  // The store can't be read while the tab starts.
  const expectUser = (mobile?: string) => expect(async () => expect((await storeState(page)).userInfo?.mobile).toBe(mobile)).toPass()
  await expectUser('13800000002')
  const other = await context.newPage()
  await login(other, '13800000004')
  await expectUser('13800000004')

  await other.goto('/#/pages/minePack/systemSettings')
  await button(other, '退出登录').tap()
  await agree(other)
  await expectUser(undefined)
})

test('while the shops are looked up after the login, and when that fails, the settings can be reached; the shop comes later', async ({ page, backend }) => {
  let fail!: () => void
  await backend.trouble({ name: 'getUserRestaurantList', status: 500, delay: new Promise<void>(resolve => fail = resolve) })
  await login(page, '13800000002')
  await page.locator('.tab-bar:visible').getByText('我的').tap()
  await page.getByText('设置', { exact: true }).tap()
  await expect(button(page, '退出登录')).toBeVisible()
  await page.goBack()
  await page.locator('.tab-bar:visible').getByText('首页').tap()
  fail()
  await expect(button(page, '重新加载')).toBeInViewport()
  await button(page, '重新加载').tap()
  await expect.poll(() => saved(page)).toMatchObject({ chooseRole: { id: 'R0001' }, hideProductPrice: false })
})

test('the shop that a user has picked stays chosen when the home page finds theirs late', async ({ page, backend }) => {
  let letGo!: () => void
  await backend.trouble({ name: 'getUserRestaurantList', delay: new Promise<void>(resolve => letGo = resolve) })
  await login(page, '13800000002')
  await page.goto('/#/pages/minePack/chooseRole')
  // The page takes the first shop by itself, and leads home.
  await expect.poll(() => saved(page)).toMatchObject({ chooseRole: { id: 'R0001' } })
  await expect(page.locator('.tab-bar:visible')).toBeVisible()
  await page.goto('/#/pages/minePack/chooseRole')
  await page.getByText('李姐肠旺面花果园店').tap()
  await expect.poll(() => saved(page)).toMatchObject({ chooseRole: { id: 'R0002' } })
  letGo()
  await rest(page)
  expect(await saved(page)).toMatchObject({ chooseRole: { id: 'R0002' } })
})

test('the catalogue and the cart get their prices when the shop is found after they were opened', async ({ page, backend }) => {
  let letGo!: () => void
  await loginAs(page, '13800000002')
  await page.evaluate(() => {
    const { data: { chooseRole: _, ...data }, ...record } = JSON.parse(localStorage.lifeData)
    localStorage.lifeData = JSON.stringify({ ...record, data: { ...data, hideProductPrice: true } })
  })
  await backend.trouble({ name: 'getUserRestaurantList', delay: new Promise<void>(resolve => letGo = resolve) })
  await page.goto('/')
  await page.locator('.tab-bar:visible').getByText('分类').tap()
  const withheld = page.getByText('开通店铺可见').filter({ visible: true })
  await expect(withheld.first()).toBeVisible()
  await page.goto('/#/pages/cart/cart')
  const tomatoes = page.locator('.swipe').filter({ hasText: '普罗旺斯西红柿' })
  await expect(tomatoes).toContainText('**')
  letGo()
  await expect(tomatoes).toContainText('38.40')
  await expect(page.getByText('一键分享')).toBeVisible()
  await page.goBack()
  await expect(page.locator('.activity-line').first()).toBeVisible()
  await expect(withheld).toHaveCount(0)
})

test('the personal centre counts the coupons of the shop that is found while it shows', async ({ page, backend }) => {
  const letGo = await backend.hold('getUserRestaurantList')
  await login(page, '13800000002')
  await page.locator('.tab-bar:visible').getByText('我的').tap()
  const coupons = page.locator('.entry', { hasText: '我的优惠券' })
  await expect.poll(() => backend.calls('coupons_send_record_num')).toHaveLength(1)
  letGo()
  await expect(coupons).toHaveText(/[1-9]/)
})

test('an upgrade that the version switches hold for this user alone is offered after the login', async ({ page, backend }) => {
  await page.goto('/')
  await expect.poll(() => backend.calls('kelvarversion')).toHaveLength(1)
  await rest(page)
  const body = { data: { number: '99999', versionName: '第三版' } }
  await backend.trouble({ name: 'kelvarversion', delay: page.waitForResponse(/app_version\/upgrade/), body })
  await login(page, '13800000002')
  await expect(page.getByText('第三版')).toBeVisible()
})

test('a guest who logs in as a new user is asked for a role, and goes on with it', async ({ page }) => {
  await page.goto('/')
  await page.getByText('立即登录').tap()
  await askForCode(page, '13800000001')
  await input(page).fill(SMS_CODE)
  await page.getByText('我是商户').tap()
  await expect(page.getByText('欢迎使用Tarsel进货')).toBeVisible()
  await expect.poll(() => saved(page)).toMatchObject({ loginRole: 2, chooseRole: { code: 2, id: '' }, hideProductPrice: true })
})

test('a login that another page asked for returns there as a personal user, and that page loads anew', async ({ page, backend }) => {
  await page.goto('/#/pages/about/about')
  await expect(page.getByText('配送服务说明')).toBeVisible()
  await page.evaluate(() => location.hash = '/pages/login/login?helpId=7')
  await askForCode(page, '13800000002')
  await input(page).fill(SMS_CODE)
  await expect(page).toHaveURL(/about/)
  await expect.poll(() => backend.calls('loadDictItemsByDictCode')).toHaveLength(2)
  expect(await saved(page)).toMatchObject({ chooseRole: { code: 3, id: '' }, hideProductPrice: true })
})

test('a login that fails half-way or for good leaves no loading behind, on a slow device either', async ({ page, backend }) => {
  await page.addInitScript(() => window.requestAnimationFrame = draw => window.setTimeout(() => draw(performance.now()), 400))
  await page.goto('/#/pages/login/login')
  await askForCode(page, '13800000001')
  await backend.trouble({ name: 'personInfo', status: 500 })
  await page.waitForTimeout(300)
  await input(page).fill(SMS_CODE)
  await page.getByText('知道了').tap()
  await expect(page.getByText('正在登录')).toBeHidden()

  await backend.trouble({ name: 'login', body: { code: 403, desc: '请使用配送端' } })
  await input(page).fill('12345')
  await input(page).fill(SMS_CODE)
  await expect(page.getByText('复制下载地址')).toBeVisible()
  await expect(page.locator('uni-toast')).toBeHidden()
})

test('who goes back before the login has its answer finds their shop there', async ({ page, backend }) => {
  await page.goto('/')
  await page.getByText('立即登录').tap()
  await askForCode(page, '13800000002')
  const answer = await backend.hold('personInfo')
  await input(page).fill(SMS_CODE)
  await expect.poll(() => backend.calls('personInfo')).toHaveLength(1)
  await page.goBack()
  answer()
  await expect(page.getByText('李姐酸汤鱼')).toBeVisible()
  expect(await saved(page)).toMatchObject({ chooseRole: { id: 'R0001' }, hideProductPrice: false })
})

test('who gives up a login that has failed half-way is a guest as before', async ({ page, backend }) => {
  await page.goto('/')
  await page.getByText('立即登录').tap()
  await askForCode(page, '13800000002')
  await backend.trouble({ name: 'personInfo', status: 503 })
  await input(page).fill(SMS_CODE)
  await agree(page, '知道了')
  await page.goBack()
  await expect(page.getByText('立即登录')).toBeVisible()
  await page.locator('.tab-bar:visible').getByText('我的').tap()
  await expect(page).toHaveURL(/login\/login/)
})

test('who logs in again goes on in their shop, although the user record can\'t be read', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/login/login')
  await askForCode(page, '13800000002')
  await backend.trouble({ name: 'personInfo', status: 503 })
  await input(page).fill(SMS_CODE)
  await agree(page, '知道了')
  await expect(page.getByText('李姐酸汤鱼')).toBeVisible()
  expect(await saved(page)).toMatchObject({ tokenData: { userCode: 'U13800000002' }, chooseRole: { id: 'R0001' } })
})

test('a login goes on while its tab is in the background, where nothing is drawn', async ({ page, backend }) => {
  await page.goto('/#/pages/login/login')
  await askForCode(page, '13800000002')
  await backend.trouble({ name: 'login', delay: 300 })
  await input(page).fill(SMS_CODE)
  await page.evaluate(() => window.requestAnimationFrame = () => 0)
  await expect.poll(() => backend.calls('getUserRestaurantList')).not.toHaveLength(0)
})

test('a failure that is told meanwhile leaves the question of a log-out open', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  let fail = () => {}
  await backend.trouble({ name: 'findInfoByRestaurantCode', status: 503, delay: new Promise<void>(resolve => fail = resolve) })
  await page.goto('/#/pages/minePack/systemSettings')
  await button(page, '退出登录').tap()
  await expect(page.getByText('确认退出登录吗？')).toBeVisible()
  const answered = page.waitForResponse(/findInfoByRestaurantCode/)
  fail()
  await answered
  await agree(page)
  await agree(page, '知道了')
  await expect(page).toHaveURL(/#\/$/)
  expect(await backend.calls('loginOut')).toHaveLength(1)
})

test('a message that comes again stays for its own time', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.clock.install()
  await page.goto('/#/pages/minePack/bindMobile')
  const bind = button(page, '绑定手机号')
  await expect(bind).toBeVisible()
  await page.clock.pauseAt(Date.now() + 60_000)
  await bind.tap()
  await page.clock.runFor(1500)
  await bind.tap()
  await page.clock.runFor(1500)
  await expect(page.locator('uni-toast')).toBeVisible()
  await page.clock.runFor(1000)
  await expect(page.locator('uni-toast')).toBeHidden()
})

for (const { mobile, lands } of [{ mobile: '13800000002', lands: /#\/$/ }, { mobile: '13800000004', lands: /about/ }]) {
  test(`${mobile} binds another mobile`, async ({ page, backend }) => {
    await loginAs(page, mobile)
    await page.goto('/#/pages/about/about')
    await expect(page.getByText('配送服务说明')).toBeVisible()
    await page.evaluate(() => location.hash = '/pages/minePack/bindMobile')
    await input(page).fill('1380000009')
    await answerPicture(page)
    await page.getByText('获取验证码').tap()
    await expect(page.getByText('请输入正确的手机号码')).toBeVisible()
    await button(page, '绑定手机号').tap()
    expect(await backend.calls('loadCaptcha')).toEqual([])

    await input(page).fill('13800000098')
    await expect(async () => {
      await page.getByText('获取验证码').tap({ timeout: 500 })
      await expect(page.getByText('验证码已发送')).toBeVisible({ timeout: 500 })
    }).toPass()
    await expect(page.getByText(/^\d+秒后可重新发送$/)).toBeVisible()
    await input(page, 2).fill(SMS_CODE)
    await button(page, '绑定手机号').tap()
    await expect(page.getByText('绑定成功')).toBeVisible()
    await expect(page).toHaveURL(lands)
    expect((await saved(page)).userInfo).toMatchObject({ mobile: '13800000098' })
  })
}

test('an invite code has eight letters, digits or underscores, and is bound once', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/systemSettings')
  await page.getByText('绑定邀请码').tap()
  await input(page).pressSequentially('TARSEL-1')
  await expect(input(page)).toHaveValue('TARSEL1')
  await button(page, '绑定该邀请码').tap()
  await expect(page.getByText('邀请码长度为8位')).toBeVisible()
  await input(page).fill('TARSEL01')
  await button(page, '绑定该邀请码').tap()
  await expect(page.getByText('绑定成功')).toBeVisible()
  expect(await backend.calls('promoteBinding')).toMatchObject([{ promoteCode: 'TARSEL01' }])
  await expect(page.getByText('收货地址')).toBeVisible()
  await expect(page.getByText('绑定邀请码')).toBeHidden()
})

test('web pages open with their own query, and only from http and https', async ({ page, baseURL }) => {
  for (const [address, opens] of [[`${baseURL}/service.html?a=1&b=%20`, true], ['javascript:alert(1)', false], ['undefined', false]] as const) {
    // The browser's address encodes the route once more.
    const route = new URLSearchParams({ title: encodeURIComponent('说明'), url: encodeURIComponent(address) })
    await page.goto('/demo/blank')
    await page.goto(`/#/pages/otherModule/webview?${route}`)
    await expect(page.locator('.uni-page-head__title')).toHaveText(opens ? '说明' : '浏览器页面')
    await expect(page.locator('iframe')).toHaveCount(opens ? 1 : 0)
    if (opens)
      await expect(page.locator('iframe')).toHaveAttribute('src', address)
  }
})

test('a user who has gone back from a binding page stays where they are, and has the new record', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/systemSettings')
  await page.getByText('绑定邀请码').tap()
  await input(page).fill(backend.world.invitations[0])
  await button(page, '绑定该邀请码').tap()
  await expect(page.getByText('绑定成功')).toBeVisible()
  await page.goBack()

  await page.getByText('绑定手机号').tap()
  await input(page).fill('13800000098')
  await answerPicture(page)
  await expect(async () => {
    await page.getByText('获取验证码').tap({ timeout: 500 })
    await expect(page.getByText('验证码已发送')).toBeVisible({ timeout: 500 })
  }).toPass()
  await input(page, 2).fill(SMS_CODE)
  // The new mobile is known as that of a shop's buyer.
  backend.world.users.find(({ info }) => info.mobile === '13800000004')!.info.roleCode = 2
  await button(page, '绑定手机号').tap()
  await expect(page.getByText('绑定成功')).toBeVisible()
  await page.goBack()
  await expect.poll(() => saved(page)).toMatchObject({ userInfo: { mobile: '13800000098' }, loginRole: 2 })
  await page.waitForTimeout(500)
  await expect(page).toHaveURL(/systemSettings/)
})

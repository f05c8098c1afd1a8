import { SMS_CODE } from '../../../demo/areas/account/people'
import { askForCode, input } from '../account/loginForm'
import { agree, press, switchApp } from '../gestures'
import { expect, loginAs, storeState, test } from '../support'
import { withRealSdk } from './imService'
import { answers, ask, SHOP_BUYER } from './support'

const PERSONAL_USER = '13800000004'

/** An answer of the desk's bot, as far as it has grown. */
const chunks = (text: string, isFinished = 0) => ({ customerServicePlugin: 0, src: '31', chunks: [...text], isFinished })

test('with the IM service\'s own SDK a user is answered, kicked out and logged out, and the next one is answered', async ({ page }) => {
  const im = await withRealSdk(page)
  const waiting = page.getByText('我看看哈')
  /** The app has marked all messages as read this many times, and none is unread. */
  async function isRead(times: number) {
    await expect.poll(() => im.named('read_all_unread_msg').length).toBe(times)
    await expect.poll(async () => (await storeState(page)).imUnreadCount).toBe(0)
  }

  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/chat/vchat')
  await expect(page.getByText('老板，您好！')).toBeVisible()

  await test.step('an answer grows in place, and leaves nothing unread', async () => {
    await ask(page, '有土豆吗')
    await expect.poll(() => im.sent()).toHaveLength(1)
    const answer = im.say(chunks('有'))
    await expect(answers(page)).toHaveText('有')
    im.change(answer, chunks('有，黄心'))
    await expect(answers(page)).toHaveText('有，黄心')
    await isRead(1)
    im.change(answer, chunks('有，黄心土豆。', 1))
    im.say({ vchat: 1, kind: 'end', content: '有，黄心土豆。' })
    await expect(answers(page)).toContainText('有，黄心土豆。')
    await isRead(2)
    await expect(answers(page)).toHaveCount(1)
  })

  await test.step('an answer goes on growing, once, for a user who has left and come back', async () => {
    await ask(page, '有红薯吗')
    await expect.poll(() => im.sent()).toHaveLength(2)
    const answer = im.say(chunks('有'))
    await expect(answers(page).first()).toHaveText('有')
    await page.getByLabel('返回').tap()
    await expect(page).not.toHaveURL(/vchat/)
    im.change(answer, chunks('有，烟薯'))
    await page.goto('/#/pages/chat/vchat')
    await expect(page.locator('.user-bubble').first()).toHaveText('有红薯吗')
    im.change(answer, chunks('有，烟薯25'))
    await expect(answers(page).first()).toHaveText('有，烟薯25')
    im.change(answer, chunks('有，烟薯25。', 1))
    im.say({ vchat: 1, kind: 'end', content: '有，烟薯25。' })
    await expect(answers(page).first()).toContainText('有，烟薯25。')
    await expect(answers(page)).toHaveCount(2)
  })

  await test.step('choices end the wait', async () => {
    await ask(page, '换一个')
    await expect(waiting).toBeVisible()
    await expect.poll(() => im.sent()).toHaveLength(3)
    im.say({ customerServicePlugin: 0, src: '15', content: { header: '您要哪种？', items: [{ content: '红薯' }] } })
    await expect(waiting).toBeHidden()
  })

  await test.step('what comes unasked grows too, and may end without its text', async () => {
    const news = im.say(chunks('红薯'))
    im.change(news, chunks('红薯到货'))
    await expect(answers(page).first()).toHaveText('红薯到货')
    im.change(news, chunks('', 1))
    await expect(answers(page).first().getByLabel('复制')).toBeVisible()
    await expect(answers(page).first()).toContainText('红薯到货')
  })

  await test.step('what still grows does not bring the user back to the conversation', async () => {
    const news = im.say(chunks('土豆'))
    await expect(answers(page).first()).toHaveText('土豆')
    await page.getByLabel('会话列表').tap()
    await page.getByText('新建对话').tap()
    await expect(answers(page)).toHaveCount(0)
    im.change(news, chunks('土豆到货', 1))
    im.say({ customerServicePlugin: 0, src: '37', content: '在线' })
    await expect(page.getByText('在线').first()).toBeVisible()
    await expect(answers(page)).toHaveCount(0)
  })

  await test.step('after a log-in elsewhere the user can log out', async () => {
    im.kick()
    await expect(page.locator('.status-chip')).toContainText('账号在其他设备登录')
    await page.goto('/#/pages/minePack/systemSettings')
    await press(page, '退出登录')
    await agree(page)
    await expect(page).toHaveURL(/#\/$/)
  })

  await test.step('the next user is logged in and asks', async () => {
    await page.goto('/#/pages/login/login')
    await askForCode(page, PERSONAL_USER)
    await input(page).fill(SMS_CODE)
    await expect(page).not.toHaveURL(/login/)
    await expect.poll(() => im.named('wslogin')).toHaveLength(2)
    await page.goto('/#/pages/chat/vchat')
    await ask(page, '你好')
    await expect.poll(() => im.sent().at(-1)).toMatchObject({ From_Account: `U${PERSONAL_USER}`, MsgBody: [{ MsgContent: { Text: '你好' } }] })
  })
})

test('who comes back after a while without a network sees that the app reconnects, and can ask at once', async ({ page }) => {
  await page.clock.install()
  const im = await withRealSdk(page)
  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/chat/vchat')
  // The desk has been told that the user is there.
  await expect.poll(() => im.named('sendmsg')).toHaveLength(1)
  const chip = page.locator('.status-chip')

  im.isReachable = false
  await switchApp(page, 'hidden')
  await page.clock.runFor('01:30')
  await expect(chip).toContainText('重连中')
  im.isReachable = true
  await switchApp(page, 'visible')
  await expect(chip).toBeHidden()
  await ask(page, '有土豆吗')
  await expect.poll(() => im.sent()).toHaveLength(1)
  im.say({ vchat: 1, kind: 'end', content: '有，黄心土豆。' })
  await expect(answers(page)).toContainText('有，黄心土豆。')
})

import { SMS_CODE } from '../../../demo/areas/account/people'
import { askForCode, input } from '../account/loginForm'
import { agree, button, press, told } from '../gestures'
import { expect, loginAs, test } from '../support'

const OWNER = '13800000004'

test('a friend logs in by the link and helps, and the owner puts the prize into the cart', async ({ page, backend }) => {
  await loginAs(page, OWNER)
  await page.goto('/#/pages/helpShare/helpShare')
  await press(page, '我要拿')
  await page.getByText('允许', { exact: true }).tap()
  await expect(page.getByText('还需要1位用户助力')).toBeVisible()
  await expect(page.getByText(/^\s*0[12]天 \d\d:\d\d:\d\d\s*$/)).toBeVisible()
  const [, id] = /id=(\d+)/.exec(page.url())!
  await press(page, '邀请好友助力')
  await expect(page.getByText('快来帮我助力一下吧！')).toBeVisible()

  await page.goto('/demo/blank')
  await page.evaluate(() => localStorage.clear())
  await page.goto(`/#/pages/helpShare/helpShareUser?id=${id}`)
  await expect(page).toHaveURL(new RegExp(`login\\?helpId=${id}`))
  await askForCode(page, '13800000002')
  await input(page).fill(SMS_CODE)
  await press(page, '帮ta助力')
  await page.getByText('允许', { exact: true }).tap()
  await expect(page.getByText('您可以领取一份新人商品')).toBeVisible()
  await expect(page.getByText('已经助力成功啦！')).toBeVisible()
  expect(await backend.calls('helpHim')).toMatchObject([{ id, lat: '26.5783', lng: '106.7135' }])

  await loginAs(page, OWNER)
  await page.goto('/#/pages/helpShare/helpShareRecord')
  await page.getByText('还需要0位用户助力').tap()
  await press(page, '加入购物车')
  await expect(page).toHaveURL(/cart\/cart/)
  const [added] = await backend.calls('addCart')
  expect(added).toMatchObject({ roleCode: 3, amount: 1 })
  expect(added).not.toHaveProperty('newVersion')
  await expect(page.getByText(added.productName).filter({ visible: true }).first()).toBeVisible()
})

test('nobody helps without telling where they are; without goods for new users a toast thanks them', async ({ page, backend }) => {
  await backend.trouble({ name: 'findWechatPageList', body: { code: 0, data: { records: [] } } })
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/helpShare/helpShareUser?id=1')
  await press(page, '帮ta助力')
  await page.getByText('拒绝', { exact: true }).tap()
  await expect(page.getByText('拒绝', { exact: true })).toBeHidden()
  await press(page, '帮ta助力')
  await page.getByText('允许', { exact: true }).tap()
  await told(page, '助力成功')
  expect(await backend.calls('helpHim')).toHaveLength(1)
})

test('a user saves their code, sees who came, and invites more', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/share/share')
  await press(page, '点击保存图片至相册')
  await page.getByText('允许', { exact: true }).tap()
  await told(page, '保存成功')

  await page.getByText('点击查看').tap()
  await expect(page.getByText('138****0004')).toBeVisible()
  await button(page, '邀请好友').tap()
  await agree(page, '确认并分享到微信')
  await expect(page.getByText('Tarsel进货，伴您同行。')).toBeVisible()
})

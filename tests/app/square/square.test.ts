import type { Page } from '@playwright/test'
import { agree, button, pickFiles, press, told } from '../gestures'
import { expect, loginAs, test } from '../support'

const SQUARE = '/#/pages/square/square'
const AUTHOR = '13800000004'
const TEXT = '<b>新到的</b>豌豆尖'

const post = (page: Page, text: string) => page.locator('.post:visible', { hasText: text })

async function addDish(page: Page) {
  await pickFiles([page.locator('.wd-upload__evoke')])
  await expect(page.locator('.wd-upload__preview')).toHaveCount(1)
}

test('a post is published once, liked and answered by another user, and deleted by its author', async ({ page, backend }) => {
  test.slow()
  await loginAs(page, AUTHOR)
  await page.goto(SQUARE)
  await page.locator('.topic', { hasText: '挑菜&存菜' }).getByText('我要参与').tap()
  await press(page, '我要发布')
  await told(page, '请输入您要分享的内容')
  await page.locator('textarea').fill(TEXT)
  await addDish(page)
  await press(page, '我要发布')
  await told(page, '发布成功')
  await page.evaluate(() => document.querySelector<HTMLElement>('.u-foot-bar uni-button')?.click())
  await expect(post(page, TEXT)).toBeVisible()
  expect(await backend.calls('dynamicAdd')).toMatchObject([{ topicId: '2', topicName: '挑菜&存菜', type: 1, content: TEXT, dynamicImageList: [{ imgUrl: expect.stringContaining('upload') }] }])

  await loginAs(page, '13800000002')
  await page.goto(SQUARE)
  await post(page, TEXT).getByLabel('点赞').tap()
  await expect(post(page, TEXT).getByLabel('取消点赞')).toHaveText('1')
  await post(page, TEXT).getByText(TEXT).tap()
  await page.getByLabel('取消点赞').filter({ visible: true }).tap()
  await expect(page.getByText('0人觉得很赞')).toBeVisible()
  await page.goBack()
  await post(page, TEXT).getByLabel('点赞', { exact: true }).tap()
  await expect(post(page, TEXT).getByLabel('取消点赞')).toHaveText('1')
  await post(page, TEXT).getByText('点赞是美德').tap()
  await press(page, '确定')
  await told(page, '请输入评论内容')
  await page.locator('input').fill('多少钱一斤？')
  await press(page, '确定')
  await expect(post(page, TEXT).getByLabel('评论数')).toHaveText('1')
  await expect(page).toHaveURL(/square\/square$/)
  await post(page, TEXT).getByText(TEXT).tap()
  await page.getByLabel('更多').tap()
  await expect(page.getByText('举报帖子')).toBeVisible()
  await expect(page.getByText('删除帖子')).toHaveCount(0)

  await loginAs(page, AUTHOR)
  await page.goto('/#/pages/square/trends')
  await page.getByText('多少钱一斤？').tap()
  await expect(page.getByText('1人觉得很赞')).toBeVisible()
  await page.locator('.comment').tap()
  await expect(page.locator('input')).toBeFocused()
  await page.locator('input').fill('六块')
  await press(page, '发送')
  await expect(page.locator('.replies')).toHaveText(/晨晨\s*回复\s*李姐:\s*六块/)
  await expect(page.getByText('说点什么吧')).toBeVisible()

  await page.getByLabel('更多').tap()
  await page.getByText('删除帖子').tap()
  await agree(page)
  await expect(page).toHaveURL(/trends/)
  await expect(page.getByText('多少钱一斤？')).toHaveCount(0)
})

test('nothing else can be written while a comment is on its way', async ({ page, backend }) => {
  await loginAs(page, AUTHOR)
  await page.goto(SQUARE)
  const answer = await backend.hold('comment')
  await post(page, '酸汤鱼').getByText('点赞是美德').tap()
  await page.locator('input').fill('真香')
  await press(page, '确定')
  await expect(page.locator('uni-toast .uni-mask')).toBeVisible()
  answer()
  await told(page, '评论成功')
})

test('a post needs a topic, which is chosen on a page of its own', async ({ page }) => {
  await loginAs(page, AUTHOR)
  await page.goto(SQUARE)
  await expect(post(page, '酸汤鱼')).toContainText('+5')
  await page.getByLabel('发布心情').tap()
  await press(page, '我要发布')
  await told(page, '请选择话题')
  await page.getByText('选择话题', { exact: true }).tap()
  await page.getByText('一口就想家的味道').tap()
  await expect(page.locator('.form-row', { hasText: '贵州味道' })).toBeVisible()
})

test('a topic shows its own posts, without the mark of an advert', async ({ page }) => {
  await loginAs(page, AUTHOR)
  await page.goto(SQUARE)
  await expect(post(page, '新辣椒')).toContainText('广告')
  await page.getByText('全部话题').tap()
  await page.getByText('一口就想家的味道').tap()
  await expect(button(page, '我要参与')).toBeVisible()
  await expect(post(page, '#贵州味道#')).toHaveCount(3)
  await expect(post(page, '新辣椒')).not.toContainText('广告')
})

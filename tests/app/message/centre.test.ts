import { cards, pickFiles, picture, press, told } from '../gestures'
import { expect, test } from '../support'
import { openAsShop, word } from './support'

test('the centre opens its offers first; a type that was read has no new message', async ({ page, backend }) => {
  await openAsShop(page, '/pages/message/message')
  await expect(word(page, '周末备货节')).toBeVisible()
  await expect.poll(() => backend.calls('allMsgRead')).toMatchObject([{ msgTypeId: '8', roleCode: '2' }])
  await page.goBack()
  await expect(page.locator('.type')).toHaveText(['优惠活动', /平台通知\s*您有新消息/, /到货提醒\s*您有新消息/])

  await backend.trouble({ name: 'allMsgRead', body: { code: 500, desc: '稍后再试' } })
  await word(page, '平台通知').click()
  await told(page, '稍后再试')
  await expect(page.getByLabel('未读')).toHaveCount(3)
  await press(page, '全部已读')
  await expect(page.getByLabel('未读')).toHaveCount(0)

  await word(page, '电子发票已上线').click()
  await expect(page.getByText('尊敬的客户')).toBeVisible()
  expect(await backend.calls('getMsgDetail')).toMatchObject([{ msgPublishId: '4', clientid: '' }])
})

test('a complaint goes out with the pictures that are left, and is found with its reply', async ({ page, backend }) => {
  await openAsShop(page, '/pages/msgIndex/msgIndex')
  await word(page, '我要投诉').click()
  await press(page, '提交投诉信息')
  await told(page, '请输入投诉内容最少5个字')

  await page.locator('textarea').fill(' 送来的<b>土豆</b>发芽了 ')
  await page.locator('.wd-upload__evoke').click()
  await pickFiles([word(page, '从相册选择')], ['11.png', '1.png', '2.png'].map(picture))
  await expect.poll(async () => (await backend.calls('imgupload')).length).toBe(3)
  await page.locator('.wd-upload__close').nth(1).click()
  await press(page, '提交投诉信息')

  await expect(cards(page).first()).toContainText(/送来的<b>土豆<\/b>发芽了.*投诉时间：.*平台回复/s)
  await expect(cards(page).first().locator('img')).toHaveCount(2)
  await expect(cards(page).last()).toContainText('+2')
  const [sent] = await backend.calls('submitFeedback')
  expect(sent).toMatchObject({ issueType: '1', dataSources: 2, problemDescription: '送来的<b>土豆</b>发芽了', problemImage: sent.shopPhotoUrl.join(',') })
  expect((await backend.calls('imgupload'))[0]).toMatchObject({ isOss: 'false', sourceTypeName: '我要投诉' })
  await page.goBack()
  await expect(page.locator('textarea')).toHaveValue('')
  await expect(page.locator('.wd-upload__close')).toHaveCount(0)
})

test('help articles follow their tab, one open at a time', async ({ page }) => {
  await openAsShop(page, '/pages/msg/problem/problem')
  await word(page, '下单').click()
  await word(page, '称重商品怎么结算？').click()
  await expect(page.getByText('多退少补')).toBeVisible()
  await word(page, '下单后还能取消吗？').click()
  await expect(page.getByText('多退少补')).toBeHidden()
})

test('a problem report whose types could not be read loads them again', async ({ page, backend }) => {
  await backend.trouble({ name: 'marketDict', status: 500, body: { code: 500 } })
  await openAsShop(page, '/pages/msg/feedback/feedback')
  await press(page, '重新加载')
  await word(page, '配送问题').click()
  await press(page, '提交反馈信息')
  await expect(cards(page).first()).toContainText('反馈时间：')
})

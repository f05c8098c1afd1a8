import type { Page } from '@playwright/test'
import { SMS_CODE } from '../../../demo/areas/account/people'
import { askForCode, input } from '../account/loginForm'
import { agree, button } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const SEARCH = '/#/pages/goodsModule/goodsSearch'

const box = (page: Page) => page.locator('uni-input input')
const item = (page: Page, text: string) => page.getByText(text, { exact: true })
const goods = (page: Page) => page.locator('.product-line .name')

/** Types faster than the runtime reports the keys. */
async function search(page: Page, word: string) {
  await box(page).fill('')
  await box(page).pressSequentially(word)
  await box(page).press('Enter')
}

test('a buyer finds potatoes by a suggestion, narrows and sorts them; the next search starts afresh', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto(SEARCH)
  const searches = async () => (await backend.calls('findWebChartPageListReWrite')).map(({ search }) => search)
  const lastSearch = async () => (await searches()).at(-1)

  await backend.trouble({ name: 'findWebChartProductNameList', delay: 700 })
  await box(page).pressSequentially('牛肉', { delay: 150 })
  await box(page).fill('土豆')
  await expect(page.locator('.suggestion')).toHaveText(['黄心土豆 中大果', '小土豆 烧烤用', '土豆片串 50串'])
  await page.waitForTimeout(700)
  await page.locator('.suggestion', { hasText: '烧烤用' }).tap()
  await expect(goods(page)).toHaveCount(1)
  const first = { productName: '小土豆 烧烤用', typeId: '', relationCode: 'R0001', roleCode: 2, saleCity: '贵州省,贵阳市', sortType: 1 }
  expect(await searches()).toEqual([first])

  await search(page, '土豆')
  await expect(goods(page)).toHaveCount(3)
  await item(page, '规格').tap()
  await item(page, '整件 约20斤').tap()
  await page.locator('.value', { hasText: '散装 1斤' }).tap()
  await button(page, '确定').tap()
  await expect(item(page, '整件 约20斤,散装 1斤')).toBeVisible()
  await expect(goods(page)).toHaveCount(2)
  expect(await lastSearch()).toEqual({ ...first, productName: '土豆', skuValueList: ['整件 约20斤', '散装 1斤'], gradeList: [], deliveryTypeList: [] })

  await item(page, '烧烤串').tap()
  await expect(item(page, 'SORRY~什么都没有')).toBeVisible()
  await item(page, '整件 约20斤,散装 1斤').tap()
  await button(page, '重置').tap()
  await expect(goods(page)).toHaveText([/土豆片串/])
  await item(page, '烧烤串').tap()
  await item(page, '价格').tap()
  await expect(goods(page)).toHaveText([/黄心土豆/, /小土豆/, /土豆片串/])
  await item(page, '价格').tap()
  await expect(goods(page)).toHaveText([/土豆片串/, /小土豆/, /黄心土豆/])

  await search(page, '白菜')
  await expect(goods(page).first()).toContainText('白菜')
  expect(await lastSearch()).toEqual({ ...first, productName: '白菜', sortType: 2, lowOrHigh: 2 })
})

test('goods go into the cart from the result; the delivery notice comes until it was read', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto(`${SEARCH}?keyword=${encodeURIComponent('黄心土豆')}`)
  await item(page, '选规格').tap()
  await page.locator('.plus').first().tap()
  await button(page, '我知道了').tap()
  await expect(page.locator('.fab')).toHaveText('20')
  // A further tap counts only after a moment.
  await page.waitForTimeout(800)
  await page.locator('.plus').last().tap()
  await expect(page.locator('.fab')).toHaveText('21')
  await expect(button(page, '我知道了')).toBeHidden()
  expect(await backend.calls('addCart')).toMatchObject([1, 2].map(() => ({ trafficSource: 901, productName: '黄心土豆 中大果', amount: 1 })))

  await page.waitForTimeout(800)
  await backend.trouble({ name: 'addCart', lost: true })
  await page.locator('.plus').last().tap()
  await agree(page, '知道了')
  await rest(page)
  await expect(page.locator('.norm-rows .count')).toHaveText(['1', '1'])
})

test('who begins to buy as a person in the cart comes back to results of their own', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto(`${SEARCH}?keyword=${encodeURIComponent('土豆')}`)
  await expect(goods(page)).toHaveCount(3)
  await page.locator('.fab').tap()
  await page.getByText('返回个人购物车').tap()
  await page.goBack()
  await expect.poll(async () => (await backend.calls('findWebChartPageListReWrite')).at(-1).search).toMatchObject({ productName: '土豆', roleCode: 3 })
  await expect(goods(page).first()).toBeVisible()
})

test('searched words come back with a tap, five of them at first, until they are cleared', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto(SEARCH)
  const words = page.locator('.words').first().locator('.word')
  for (const word of ['土豆', '白菜', '牛肉', '鸡蛋', '豆腐', '辣椒']) {
    await search(page, word)
    await expect(goods(page).first()).toContainText(word)
  }
  await box(page).fill('')
  await expect(words).toHaveText(['辣椒', '豆腐', '鸡蛋', '牛肉', '白菜', '查看更多'])
  await words.last().tap()
  await expect(words).toHaveText(['辣椒', '豆腐', '鸡蛋', '牛肉', '白菜', '土豆', '收起'])

  await words.getByText('牛肉').tap()
  await expect(goods(page).first()).toContainText('牛肉')
  await page.locator('.wd-input__clear').tap()
  await expect(words).toHaveText(['牛肉', '辣椒', '豆腐', '鸡蛋', '白菜', '土豆', '收起'])
  await item(page, '清除记录').tap()
  await expect(item(page, '历史记录：')).toBeHidden()
  await expect(words.first()).toHaveText('土豆')
})

test('a search that failed can be repeated, and then offers its filters', async ({ page, backend }) => {
  await page.goto(SEARCH)
  await backend.trouble({ name: 'findWebChartPageListReWrite', body: { code: 500, desc: '搜索繁忙' } })
  await item(page, '西兰花').tap()
  await expect(page.getByText('搜索繁忙')).toBeVisible()
  await button(page, '重新加载').tap()
  await expect(goods(page).first()).toContainText('西兰花')
  await expect(item(page, '规格')).toBeVisible()
})

test('goods and norms that an ended session has brought without prices have them after the login, also while a page is on its way', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto(SEARCH)
  await search(page, '菜')
  // What the app asks for after its start would find out that the session has ended.
  await expect.poll(() => backend.calls('kelvarversion')).toHaveLength(1)
  await rest(page)
  await backend.expire()
  await item(page, '价格').tap()
  await rest(page)
  const line = page.locator('.product-line', { hasText: '黄心白菜' })
  await expect(line).not.toContainText('¥')
  await line.getByText('选规格').tap()
  await expect(line.locator('.norm-rows')).toContainText('**')

  const answer = await backend.hold('findWebChartPageListReWrite', 1)
  await page.locator('.product-line').last().scrollIntoViewIfNeeded()
  await expect(page.getByText('加载中...')).toBeVisible()
  await line.locator('.plus').first().tap()
  await agree(page, '去登录')
  await askForCode(page, '13800000004')
  await input(page).fill(SMS_CODE)
  await expect(page).toHaveURL(/goodsSearch/)
  await expect(line).toContainText('¥')
  await expect(line.locator('.norm-rows')).not.toContainText('**')
  answer()
})

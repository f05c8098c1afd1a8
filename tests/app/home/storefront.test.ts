import type { Page } from '@playwright/test'
import { wantedOf } from '../../../demo/areas/storefront/answers'
import { button } from '../gestures'
import { expect, loginAs, test } from '../support'

const SHOP_BUYER = '13800000002'
const ENTERPRISE_BUYER = '13800000003'

const text = (page: Page, words: string) => page.getByText(words, { exact: true })

test('in a storefront a buyer takes a coupon, sorts, and adds what earns a gift', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/shopCenter/index?supplierId=503')
  await button(page, '立即领取').tap()
  await expect(button(page, '已领取')).toBeVisible()
  expect(await backend.calls('coupons_send_record_receiveSave')).toMatchObject([{ relationCode: 'R0001', relationName: '李姐酸汤鱼', roleCode: 2 }])

  const total = await page.getByText('已选：').textContent()
  await text(page, '领取条件').tap()
  await page.locator('.gift .plus').first().tap()
  await expect(text(page, '加入购物车成功')).toBeVisible()
  await expect(page.getByText('已选：')).not.toHaveText(total!)
  expect((await backend.calls('validPage'))[0].search).toEqual({ relationCode: 'R0001', roleCode: 2 })
  await page.getByLabel('关闭').tap()

  await text(page, '价格').tap()
  await page.locator('.sort', { hasText: '新品' }).tap()
  const asked = async () => (await backend.calls('findSupplierProductPageList')).map(({ current, search }) => [current, search.sortType, search.lowOrHigh])
  await expect.poll(asked).toEqual([[1, 2, 1], [1, 2, 2], [1, 4, '']])
})

test('a supplier\'s certificates are leafed through from the one that was tapped', async ({ page, backend }) => {
  await backend.trouble({ name: 'supplierQualificationsInfo_pageList', body: { code: 0, data: { list: [{ qualificationsUrl: 'pictures/fire.svg,pictures/egg.svg' }, { qualificationsUrl: null }] } } })
  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/shopCenter/index?supplierId=501')
  await expect(page.getByText('黔味农产品有限公司')).toBeVisible()
  await button(page, '查看商家档案').tap()
  await expect(page.locator('.tile')).toHaveCount(4)
  await page.locator('.tile').last().tap()
  await expect(page.locator('uni-swiper img[src$="egg.svg"]')).toBeInViewport()
})

test('the navigation list opens at the home page\'s tab, and a search overtakes a slow tab', async ({ page, backend }) => {
  const GOODS = 'findWebChartPageIndexNavigationList'
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await text(page, '今日特价').tap()
  await text(page, '更多').tap()
  await expect(page.locator('.wd-tabs__nav-item.is-active')).toHaveText('今日特价')
  await expect(page.locator('.product-card')).toHaveCount(10)
  expect((await backend.calls(GOODS)).at(-1).search).not.toHaveProperty('productName')

  await page.locator('input').fill('西红柿')
  await backend.trouble({ name: GOODS, delay: 1000 })
  await text(page, '本地直采').tap()
  await text(page, '搜索').tap()
  await expect(page.locator('.product-card').first()).toContainText('西红柿')
  expect((await backend.calls(GOODS)).at(-1).search).toMatchObject({ navigationId: 33, productName: '西红柿' })
})

test('similar goods are narrowed by chips, in the order of the chips', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/goodsModule/similarGoods?id=2002&thirdTypeId=1100111')
  const chips = page.locator('.u-chip')
  await chips.nth(1).tap()
  await chips.nth(0).tap()
  const wanted = (await chips.allInnerTexts()).slice(0, 2)
  await expect.poll(async () => (await backend.calls('productSubClass_findSimilarRecommendPageList')).at(-1).search.proExtAndSkuValueList).toEqual(wanted)
  await expect(page.locator('.product-line').first()).toBeVisible()
})

test('wanted goods that were accepted are not sent again with those that failed', async ({ page, backend }) => {
  await loginAs(page, ENTERPRISE_BUYER)
  await page.goto('/')
  await expect(page.locator('.product-card').first()).toBeAttached()
  await page.evaluate(() => location.hash = '/pages/goodsModule/goodsAdd')
  const blocks = page.locator('.wanted')
  async function fill(...values: string[]) {
    for (const [n, value] of values.entries())
      await blocks.last().locator('input').nth(n).fill(value)
  }
  await fill('春笋', '03', '箱(10斤)')
  await expect(blocks.locator('input').nth(1)).toHaveValue('3')
  await page.getByText('继续添加商品').tap()
  await button(page, '提交所有商品').tap()
  await expect(page.getByText('商品2名称不能为空')).toBeVisible()
  await fill('折耳根', '2.5', '斤')

  await backend.trouble({ name: 'addDefinedProduct', body: { code: 500, desc: '请稍后再试' } })
  await button(page, '提交所有商品').tap()
  await expect(blocks).toHaveCount(1)
  await button(page, '提交所有商品').tap()
  await text(page, '知道了').tap()
  await expect(blocks.locator('input').first()).toHaveValue('')
  expect(wantedOf(backend.world).map(({ productNorm }) => productNorm).sort()).toEqual(['2.5(斤)', '3(箱[10斤])'])
})

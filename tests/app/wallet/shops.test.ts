import type { Page } from '@playwright/test'
import { AUDIT_TAKES } from '../../../demo/areas/shop'
import { addPicture, cards, field, formRow, pickPlace, press, told, topSheet } from '../gestures'
import { expect, loginAs, storeState, test } from '../support'

const tickRow = (page: Page, text: string) => page.locator('.tick-row', { hasText: text })

async function locate(page: Page, label: string) {
  await formRow(page, label).tap()
  await page.getByText('允许', { exact: true }).tap()
  await pickPlace(formRow(page, label))
}

test('a personal user registers a shop and buys as it once it is approved', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/mine/mine')
  await page.getByText('您还没有店铺，点我免费入驻吧').tap()
  await press(page, '提交申请信息')
  await expect(formRow(page, '店铺名称').locator('.u-warn')).toHaveText('请输入店铺名称')
  await field(page, '店铺名称').fill(' 晨晨小厨 ')
  await locate(page, '店铺地址')
  await addPicture(page, formRow(page, '环境照'))
  await expect(formRow(page, '环境照').locator('.wd-upload__preview')).toHaveCount(1)
  await press(page, '提交申请信息')
  await told(page, '请上传店铺门头照')
  await addPicture(page, formRow(page, '门头照'))
  await expect(formRow(page, '门头照').locator('.wd-upload__preview')).toHaveCount(1)
  await press(page, '提交申请信息')

  await expect(cards(page)).toContainText('待审核')
  await expect(page.getByText('店铺信息(1)')).toBeVisible()
  expect(await backend.calls('applyRestaurantAdd')).toMatchObject([
    { state: 0, restaurantName: '晨晨小厨', contactc: '陈晨', lat: expect.any(Number), thumbnailInfoEntityList: [{ category: 1 }, { category: 2 }] },
  ])
  await page.goBack()
  await expect(page).toHaveURL(/mine\/mine/)

  backend.world.setClock(Date.now() + AUDIT_TAKES)
  await page.goto('/#/pages/minePack/chooseRole')
  await page.getByText('晨晨小厨').tap()
  await expect.poll(async () => (await storeState(page)).chooseRole?.name).toBe('晨晨小厨')
})

test('refused merchants and shops tell why', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/shopCenter/myShop')
  await cards(page).filter({ hasText: '已拒绝' }).tap()
  await expect(topSheet(page)).toContainText(/已失败.*营业执照已过期/)
  await page.getByLabel('关闭').tap()
  await page.getByText('店铺信息', { exact: true }).last().tap()
  await cards(page).filter({ hasText: '已失败' }).tap()
  await expect(topSheet(page)).toContainText(/门头照片与店铺名称不符.*所属商户/)
})

test('a mall is applied for, for a new shop or for an approved one', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/openMall/openMall')
  for (const [label, text] of [['店铺名称', '李姐小吃'], ['商户名称', '李姐餐饮'], ['联系人', '李红梅'], ['联系电话', '13800000002']])
    await field(page, label).fill(text)
  await formRow(page, '选择地区').tap()
  for (const region of ['贵州省', '贵阳市', '南明区', '新华路街道'])
    await page.locator('.wd-col-picker__list-item', { hasText: region }).tap()
  await locate(page, '详细地址')
  await formRow(page, '店铺业态').tap()
  for (const type of ['粉面', '中餐', '火锅', '烧烤'])
    await tickRow(page, type).tap()
  await told(page, '最多只能选择3个哦')
  await tickRow(page, '火锅').tap()
  await press(page, '保存并返回')
  await expect(formRow(page, '店铺业态')).toContainText('中餐/粉面')
  await backend.trouble({ name: 'restaurant_shop_add', times: 1, body: { code: 500, desc: '请稍后再试' } })
  await press(page, '提交申请')
  await told(page, '请稍后再试')

  await page.locator('.wd-switch').tap()
  await formRow(page, '选择店铺').tap()
  await tickRow(page, '李姐酸汤鱼').tap()
  await press(page, '保存并返回')
  await expect(formRow(page, '选择店铺')).toContainText('李姐酸汤鱼')
  await press(page, '提交申请')
  await told(page, '申请成功')
  const [forNew, forApproved] = await backend.calls('restaurant_shop_add')
  expect(forNew).toMatchObject({ restaurantFlag: 0, regionName: '贵州省/贵阳市/南明区/新华路街道', typeId: '71,73' })
  expect(forApproved).toEqual({ restaurantFlag: 1, restaurantName: '李姐酸汤鱼', restaurantCode: 'R0001', businessName: expect.any(String), businessCode: 'B13800000002', contactName: '李红梅' })
})

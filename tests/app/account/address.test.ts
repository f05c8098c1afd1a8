import type { Page } from '@playwright/test'
import { button, pickPlace } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const field = (page: Page, label: string) => page.locator('.wd-input, .wd-cell', { hasText: label })
const row = (page: Page, text: string) => page.locator('.row', { hasText: text })
const chosenRole = (page: Page) => page.evaluate(() => JSON.parse(localStorage.lifeData).data.chooseRole)

test('a personal user adds an address and edits it', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/address?type=1')
  await button(page, '新增地址').tap()

  await field(page, '门牌号').locator('input').fill('  ')
  await button(page, '确定').tap()
  await expect(page.getByText('请输入门牌号')).toBeVisible()
  await expect(page.getByText('请输入收货人')).toBeHidden()

  const house = '5%20栋-2&3+1#4?'
  await field(page, '门牌号').locator('input').fill(house)
  await field(page, '联系电话').locator('input').fill('1360000000')
  await button(page, '确定').tap()
  for (const message of ['请输入收货人', '联系电话输入不正确', '请选择区域', '请选择详细地址'])
    await expect(page.getByText(message)).toBeVisible()

  await field(page, '收货人').locator('input').fill('王芳')
  await field(page, '联系电话').locator('input').fill('13600000001')
  await field(page, '选择区域').tap()
  for (const region of ['贵州省', '贵阳市', '南明区', '新华路街道'])
    await page.locator('.wd-col-picker__list-item', { hasText: region }).tap()
  await field(page, '详细地址').tap()
  await page.getByText('允许', { exact: true }).tap()
  await pickPlace(field(page, '详细地址'))
  await button(page, '确定').tap()

  await expect(row(page, '王芳')).toContainText(`13600000001贵州省贵阳市南明区新华路街道人民广场-${house}`)
  const [added] = await backend.calls('edit_restaurant_receive')
  expect(added).toMatchObject({ id: '', regionCode: '520102016', receiveAdress: `人民广场-${house}`, house, relationCode: '', roleCode: 3, relationName: '个人用户' })
  expect([added.lat, added.lng]).toEqual([expect.any(Number), expect.any(Number)])

  await row(page, '王芳').locator('.edit').tap()
  await expect(field(page, '详细地址')).toContainText('人民广场')
  await expect(field(page, '门牌号').locator('input')).toHaveValue(house)
  await button(page, '确定').tap()
  await expect(row(page, '王芳')).toBeVisible()
  const [, edited] = await backend.calls('edit_restaurant_receive')
  expect(edited).toMatchObject({ ...added, id: expect.any(Number), warehouseCode: 'GY01' })

  // A user who goes back before the answer arrives stays on the list.
  await backend.trouble({ name: 'edit_restaurant_receive', delay: 1500 })
  await row(page, '王芳').locator('.edit').tap()
  await button(page, '确定').tap()
  await expect.poll(() => backend.calls('edit_restaurant_receive')).toHaveLength(3)
  await page.goBack()
  await rest(page)
  await expect(row(page, '王芳')).toBeVisible()
})

test('a region that was asked for before the picker was closed does not come up in another city', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/address?type=1')
  await button(page, '新增地址').tap()
  const region = (name: string) => page.locator('.wd-col-picker__list-item:visible', { hasText: name })
  await field(page, '选择区域').tap()
  for (const name of ['贵州省', '贵阳市', '南明区', '新华路街道'])
    await region(name).tap()
  await field(page, '选择区域').tap()
  await page.locator('.wd-col-picker__selected-item', { hasText: '贵阳市' }).tap()
  const letGo = await backend.hold('loadByParentCode')
  await region('遵义市').tap()
  await page.locator('.wd-action-sheet__close:visible').tap()
  await expect(region('遵义市')).toHaveCount(0)
  await page.waitForTimeout(500)
  letGo()
  await rest(page)
  await field(page, '选择区域').tap()
  await expect(region('新华路街道')).toBeVisible()
})

test('a tap chooses where orders go, but not where addresses are managed', async ({ page }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/address?type=1')
  await row(page, '陈志强').tap()
  expect((await chosenRole(page)).receiver).toBeUndefined()

  await page.goto('/')
  await page.goto('/#/pages/minePack/address')
  await row(page, '陈志强').tap()
  await expect(page).not.toHaveURL(/address/)
  expect(await chosenRole(page)).toMatchObject({ receiver: '陈志强', receiveAdress: '中华南路50号-A座-1203', warehouseCode: 'GY01' })
})

test('a shop has one address, of which it changes the receiver; a failed save keeps the form', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/minePack/address')
  await expect(row(page, '李红梅')).toBeVisible()
  await expect(button(page, '新增地址')).toBeHidden()

  await row(page, '李红梅').locator('.edit').tap()
  await expect(page.getByText('如需修改门店名称或收货地址，请联系客服')).toBeVisible()
  await expect(field(page, '选择区域')).toBeHidden()
  await field(page, '收货人').locator('input').fill('李小梅')
  await backend.trouble({ name: 'edit_restaurant_receive', body: { code: 500, desc: '保存失败，请重试' } })
  await button(page, '确定').tap()
  await expect(page.getByText('保存失败，请重试')).toBeVisible()
  await expect(field(page, '收货人').locator('input')).toHaveValue('李小梅')
  await button(page, '确定').tap()
  await expect(row(page, '李小梅')).toContainText('金阳南路6号')
  expect(await chosenRole(page)).toMatchObject({ receiver: '李小梅' })
})

test('a correction that is saved late stays with its shop, though the next one is at the same place', async ({ page, backend }) => {
  const [first, second] = backend.world.users[1].shops
  second.restaurantAddress = first.restaurantAddress
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/minePack/address')
  await row(page, '李红梅').locator('.edit').tap()
  await field(page, '收货人').locator('input').fill('李小梅')
  const answer = await backend.hold('edit_restaurant_receive')
  await button(page, '确定').tap()
  await expect.poll(() => backend.calls('edit_restaurant_receive')).toHaveLength(1)
  await page.goto('/#/pages/minePack/chooseRole')
  await page.getByText(second.restaurantName).tap()
  await expect.poll(() => chosenRole(page)).toMatchObject({ id: second.restaurantCode })
  answer()
  await rest(page)
  expect(await chosenRole(page)).toMatchObject({ receiver: '李姐' })
})

test('a shop without an address adds one that starts from the shop, and has its orders go there', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  backend.world.addresses.delete('R0001')
  await backend.trouble({ name: 'restaurant_receive', body: { code: 0, data: null } })
  await page.goto('/#/pages/minePack/address')
  await expect(page.getByText('收货地址是空的哦~')).toBeVisible()
  await button(page, '新增地址').tap()
  await expect(field(page, '收货人').locator('input')).toHaveValue('李姐')
  await field(page, '收货人').locator('input').fill('李小梅')
  await button(page, '确定').tap()
  await expect(row(page, '李小梅')).toContainText('金阳南路6号')
  expect(await chosenRole(page)).toMatchObject({ receiver: '李小梅' })
})

test('the pick-up person is marked, edited and chosen', async ({ page }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/choseconsignee?id=202')
  await expect(row(page, '陈志强').locator('.chosen')).toBeVisible()
  await expect(page.locator('.chosen')).toHaveCount(1)

  await row(page, '陈志强').locator('.edit').tap()
  await field(page, '收货人').locator('input').fill('陈强')
  await button(page, '保存').tap()
  await row(page, '陈强').tap()
  await expect(page).not.toHaveURL(/choseconsignee/)
})

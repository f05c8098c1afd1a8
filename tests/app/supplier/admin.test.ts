import { agree, cards, press, told, topSheet } from '../gestures'
import { expect, test } from '../support'
import { openAsSupplier } from './support'

const BUSY = { code: 500, desc: '系统繁忙' }

test('hours of which one half failed are saved again without adding a day twice; a wave that has not loaded is not saved', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/operateHoursConfig')
  const day = (name: string) => page.locator('.day', { hasText: name })
  await press(page, '确认配置')
  await told(page, '请设置周六的营业时段')
  await day('周日').locator('.wd-checkbox').click()
  for (const edge of ['开始时间', '结束时间']) {
    await day('周六').getByText(edge).click()
    await press(topSheet(page), '确定')
    await expect(page.locator('.wd-popup')).toHaveCount(0)
  }

  await backend.trouble({ name: 'supplierBusinessTimeBatchEdit', body: BUSY })
  await day('周一').locator('.wd-checkbox').click()
  await press(page, '确认配置')
  await expect.poll(() => backend.calls('supplierBusinessTimeAdd')).toHaveLength(1)
  await told(page, '系统繁忙')
  await expect(page.locator('uni-toast')).toBeHidden()
  await press(page, '确认配置')
  await told(page, '配置成功')
  expect(await backend.calls('supplierBusinessTimeAdd')).toHaveLength(1)
  const { editList } = (await backend.calls('supplierBusinessTimeBatchEdit'))[1]
  expect(editList.map((each: { isEnable: number }) => each.isEnable)).toEqual([2, 1, 1, 1, 1, 1, 2])
  expect(editList[5]).toMatchObject({ weekDay: 6, businessStartTime: 0, businessEndTime: 86_340 })

  await expect.poll(() => backend.calls('findBusinessTimeListByParam')).toHaveLength(3)
  await backend.trouble({ name: 'findBusinessTimeListByParam', body: BUSY })
  await page.getByText('晚上送').click()
  await expect(page.getByText('重新加载')).toBeVisible()
  await expect(page.getByText('确认配置')).toHaveCount(0)
  await press(page, '重新加载')
  await expect(day('周一')).toContainText('开始时间')
})

test('a sub-account is added, edited and made the main one', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/sonAccount')
  await press(page, '新增子用户')
  await topSheet(page).locator('input').first().fill('王小二')
  await press(topSheet(page), '确定')
  await told(page, '请输入电话')
  await topSheet(page).locator('input').last().fill('1370000')
  await press(topSheet(page), '确定')

  const account = cards(page).filter({ hasText: '王小二' })
  await press(account, '编辑')
  await topSheet(page).locator('input').last().fill('13700001111')
  await press(topSheet(page), '确定')
  await expect(account).toContainText('13700001111')
  await press(account, '设置主账号')
  await agree(page)
  await expect(account.locator('.u-tag')).toHaveText('主账号')
  expect(await backend.calls('add')).toEqual([{ realName: '王小二', mobile: '1370000', appId: 'fendraApp' }])
})

test('a shop is blocked through one of its orders, and let in again', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/blacklist')
  await press(page, '加入黑名单')
  await press(cards(page).first(), '加入黑名单')
  await agree(page)
  await expect(cards(page).first()).toContainText('已加入黑名单')
  await page.goBack()
  await press(page, '移除黑名单')
  await agree(page)
  await expect(page.getByText('暂无黑名单')).toBeVisible()
})

test('notices are filtered by their source; a rule shows no script, and not under the other tab', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/notification')
  await page.getByText('选择来源类型').click()
  await page.getByText('账单生成').click()
  await expect(cards(page).first()).toContainText('请及时确认')
  expect((await backend.calls('supplierPromptMsgList')).at(-1).search).toEqual({ sourceType: 3, sourceTypeName: '账单生成', startPromptTime: '', endPromptTime: '', selectSource: 2 })

  const rule = { title: '条款', termsType: 1, ruleContent: '<p>按时交货</p><img src="x" onerror="console.error(1)">' }
  await backend.trouble({ name: 'platformRule_findOnlyByRuleType', body: { code: 0, data: rule } })
  await page.goto('/#/pages/supplier/platformRules')
  await expect(page.getByText('按时交货')).toBeVisible()
  await backend.trouble({ name: 'platformRule_findOnlyByRuleType', body: { code: 0, data: null } })
  await page.getByText('接驳收费标准').click()
  await expect(page.getByText('暂无规则')).toBeVisible()
})

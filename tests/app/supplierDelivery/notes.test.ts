import type { Locator, Page } from '@playwright/test'
import { agree, cards, field, formRow, pickDay, press, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, test } from '../support'

const LIST = '/pages/supplier/deliveryOrder/deliveryOrder'
const lines = (page: Page) => cards(page).filter({ hasText: '生产日期：', has: page.locator('.form-row') })

async function fillIn(page: Page, line: Locator, days: string, quantity: string) {
  await formRow(line, '生产日期').click()
  await pickDay(page, page.locator('.wd-month__day.is-current'))
  await field(line, '保质期天数').fill(days)
  await field(line, '送货数量').fill(quantity)
  await field(line, '送货数量').blur()
}

async function submit(page: Page) {
  await press(page, '提交送货单')
  await expect(topSheet(page, '送货单商品确认')).toBeVisible()
  await press(topSheet(page), '确定')
  await told(page, '提交成功！')
  await expect(page).toHaveURL(/deliveryOrder\/deliveryOrder/)
}

test('a supplier saves a note, ships, withdraws and deletes it', async ({ page, backend }) => {
  await openAsSupplier(page, backend, LIST)
  await expect(cards(page)).toHaveCount(9)
  await press(page, '新增送货单')
  await press(page, '清空商品')
  await agree(page)
  await press(page, '添加需送货商品')
  await press(topSheet(page), '加入送货单')
  await press(topSheet(page), '确定')
  await press(page, '提交送货单')
  await expect(page.locator('uni-modal')).toContainText('生产日期不能为空，请检查!')
  await agree(page, '知道了')
  await fillIn(page, lines(page), '12', '35')
  await submit(page)
  expect(await backend.calls('supplierDepositDelete')).toEqual([])
  expect(await backend.calls('supplierDepositAdd')).toMatchObject([{ id: '', supplierId: '501', areaCode: '520100', detailList: [{ warrantyNum: 12, distributionNum: 35 }] }])

  const note = cards(page).filter({ hasText: /发货数量：\s*35/ })
  await backend.trouble({ name: 'updateByTakeOverCode', body: { code: 0, data: false } })
  for (const [action, outcome] of [['确认发货', '操作失败，请稍后重试！'], ['确认发货', '操作成功！'], ['撤回', '操作成功！'], ['删除', '删除成功！']]) {
    await press(note, action)
    await agree(page)
    await told(page, outcome)
  }
  await expect(note).toHaveCount(0)

  await page.getByText('配送状态').click()
  await topSheet(page).getByText('待发货').click()
  await expect(cards(page)).toHaveCount(1)
})

test('editing a saved note loses no entry to a search, a removal or taking the whole list', async ({ page, backend }) => {
  await openAsSupplier(page, backend, LIST)
  await press(page, '编辑')
  await field(lines(page).first(), '保质期天数').fill('30')
  await press(page, '添加需送货商品')
  await expect(cards(page).filter({ hasText: '加入送货单' }).first()).toBeVisible()
  await press(topSheet(page), '列表全选加入')
  await agree(page)
  await expect(topSheet(page)).toBeHidden()
  await fillIn(page, lines(page).nth(2), '5', '8')

  const search = page.locator('.search-field:visible input')
  await search.fill('没有这个')
  await expect(lines(page)).toHaveCount(0)
  await search.fill('')
  await expect(lines(page).nth(2)).toBeVisible()
  for (let count = await lines(page).count(); count > 2; count--) {
    await press(lines(page).nth(count > 3 ? 3 : 1), '移除商品')
    await agree(page)
    await expect(lines(page)).toHaveCount(count - 1)
  }
  await submit(page)

  expect(await backend.calls('supplierDepositDelete')).toEqual([{ id: expect.any(Number), takeOverCode: expect.stringMatching(/^SH/) }])
  const [{ detailList }] = await backend.calls('supplierDepositAdd')
  expect(detailList).toMatchObject([{ id: expect.any(Number), warrantyNum: 30, distributionNum: 20 }, { warrantyNum: 5, distributionNum: 8 }])
  expect(detailList[1]).not.toHaveProperty('id')
})

test('a received note is only read', async ({ page, backend }) => {
  await openAsSupplier(page, backend, LIST)
  await press(cards(page).filter({ hasText: '已收货' }), '详情')
  await expect(lines(page).first()).toContainText('王仓管(137****0310)')
  await expect(page.locator('.wd-button:visible')).toHaveText(['查看凭证', '查看凭证'])
})

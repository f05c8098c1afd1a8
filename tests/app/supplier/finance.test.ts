import { SMS_CODE } from '../../../demo/areas/account/people'
import { agree, cards, press, told, topSheet } from '../gestures'
import { expect, test } from '../support'
import { openAsSupplier } from './support'

test('a statement is queried, confirmed and read line by line', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/statement')
  await expect(cards(page).nth(1)).toContainText('-15.00元')
  await page.getByText('******').click()
  await page.reload()
  await press(page, '有疑问')
  await expect(page.getByText('******')).toHaveCount(0)

  await page.locator('textarea').fill(' 金额不对 ')
  await press(page, '确定提交')
  await told(page, '请输反馈内容(5-200)字')
  await page.locator('textarea').fill('退款金额不对')
  await press(page, '确定提交')
  await told(page, '提交成功')
  await expect(page.locator('.wd-popup')).toHaveCount(0)
  await press(page, '确认无误')
  await agree(page)
  await told(page, '账单确认成功！')
  await expect(page.getByText('剩余时间')).toHaveCount(0)
  expect(await backend.calls('confirmSupplierStatement')).toMatchObject([{ confirmStatus: 1, desc: '退款金额不对' }, { confirmStatus: 2, desc: '' }])

  await page.getByText('查看详情').click()
  await page.getByText('已对账').first().click()
  await press(page, '明细')
  await expect(topSheet(page)).toContainText(/平台费率：\s*3%/)
})

test('a day\'s account is rejected, then confirmed; a settlement below 0 keeps its sign', async ({ page, backend }) => {
  await backend.trouble({ name: 'findTodayAccount', body: { code: 0, data: { settlementMoney: -250 } } })
  await openAsSupplier(page, backend, '/pages/supplier/finance')
  await expect(page.locator('.figure-card')).toContainText('￥-2.50')
  const entry = page.locator('.entry').first()
  for (const answer of ['拒绝', '同意']) {
    await press(entry, '确认')
    await topSheet(page).getByText(answer).click()
    await press(topSheet(page), '确定')
    await expect(page.locator('.wd-popup')).toHaveCount(0)
  }
  await expect(entry).toContainText('已确认')
  expect(await backend.calls('supplier_account_changeSupplierConfirmState')).toMatchObject([{ supplierConfirmState: '3' }, { supplierConfirmState: '2' }])

  await page.getByText('售后金额').click()
  await expect(cards(page).first()).toContainText('扣款金额')
})

test('the tax account is authenticated by SMS, and its password is kept nowhere', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/invoiceManage')
  const field = (label: string) => page.locator('.form-row', { hasText: label }).locator('input')
  await press(page, '数电认证')
  await press(page, '确定认证')
  await told(page, '请输入企业税号')
  await field('企业税号').fill('91520100MA6DXXXX1A')
  await field('电税局登录名').fill('13800000005')
  await field('电税局登录密码').fill('geheim')
  for (const [placeholder, choice] of [['请选择所属省份', '贵州省'], ['请选择电税局登录身份', '办税员']]) {
    await page.getByText(placeholder).click()
    await page.getByText(choice, { exact: true }).click()
  }
  await press(page, '获取验证码')
  await expect(page.getByText(/1\d\d秒后重新获取/)).toBeVisible()
  await field('验证码').fill(SMS_CODE)
  await press(page, '确定认证')
  await expect.poll(() => page.evaluate(() => localStorage.getItem('supplierInfo'))).toContain('91520100')

  const account = { supplierId: '501', supplierName: '黔味农产品有限公司', merchantTaxId: '91520100MA6DXXXX1A', loginName: '13800000005', loginPassword: 'geheim', type: 1, inAreaCode: '5200', loginAuth: 3 }
  expect(await backend.calls('supplierAddOrDelEtaxAccount')).toEqual([account, { ...account, smsCode: SMS_CODE }])
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('geheim')
  await press(page, '数电认证')
  await expect(field('企业税号')).toBeDisabled()
  await expect(field('电税局登录密码')).toHaveValue('')
})

test('an invoice is viewed and downloaded; only web addresses leave the app', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/invoiceManage')
  await backend.trouble({ name: 'getSkipAuthUrl', body: { code: 0, data: 'weixin://pay' } })
  await expect(cards(page).first()).toBeVisible()
  await page.getByText('电子税务局').click()
  await agree(page)
  await told(page, '链接无效')

  const failed = cards(page).nth(1)
  await press(failed, '开票重试')
  await expect(failed).toContainText('开具中')
  await press(page, '查看发票')
  await backend.trouble({ name: 'invoicePdf', status: 404 })
  await press(page, '下载')
  await told(page, '下载失败')
  const download = page.waitForEvent('download')
  await press(page, '下载')
  expect((await download).suggestedFilename()).toMatch(/\.pdf$/)
  const preview = page.context().waitForEvent('page')
  await press(page, '查看')
  await expect(await preview).toHaveTitle('电子发票')
})

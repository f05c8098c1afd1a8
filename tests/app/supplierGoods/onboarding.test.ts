import type { Page } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { writeFileSync } from 'node:fs'
import { supplierById } from '../../../demo/areas/supplier/world'
import { addPicture, agree, allow, button, cards, field, formRow, press, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, loginAs, test } from '../support'
import { COVERED } from './support'

const BUSY = { code: 500, desc: '系统繁忙' }

async function pick(page: Page, label: string, choice: string) {
  await formRow(page, label).click()
  await topSheet(page).getByText(choice, { exact: true }).click()
}

test('a new user applies as a supplier, and corrects the application', async ({ page, backend }) => {
  await loginAs(page, '13800000001')
  await page.goto('/#/pages/supplier/supplilerList/supplilerList')
  await press(page, '新增供应商')
  await press(page, '提交审核')
  await told(page, '请选择门头照')
  for (const label of ['门头照', '身份证', '身份证', '上传营业执照', '上传食品经营许可证']) {
    const before = await page.locator('.wd-upload__preview').count()
    await addPicture(page, formRow(page, label))
    await expect(page.locator('.wd-upload__preview')).toHaveCount(before + 1)
  }
  await press(page, '提交审核')
  await expect(formRow(page, '站点')).toContainText('请输入站点')

  await pick(page, '站点', '贵阳市')
  await pick(page, '企业类型', '个体工商户')
  await pick(page, '收款银行', '招商银行')
  await press(topSheet(page), '确定')
  await allow(page, 'ACCESS_FINE_LOCATION')
  await page.getByLabel('地图').click()
  await page.getByText('人民广场').click()
  const texts = { 绑定开通人: '13700000100', 供应商名称: '青岩豆腐坊', 联系人: '林青', 联系电话: '13800000001', 发票税号: ' 9152A ', 电税账号: 'linqing', 收款账号: '6214000000000000000123', 收款方姓名: '林青', 统一社会信用代码: '9152A' }
  for (const [label, text] of Object.entries(texts))
    await field(page, label).fill(text)
  await press(page, '提交审核')
  await told(page, '申请成功')
  const [sent] = await backend.calls('addSupplier')
  expect(sent).toMatchObject({ id: null, supplierType: '1', isInvoice: 1, businessType: 3, channelId: 1, merchantTaxId: '9152A', bankAccount: texts.收款账号, latitude: expect.any(Number), shopPhotos: [expect.any(String)] })

  await press(cards(page).filter({ hasText: '青岩豆腐坊' }), '编辑')
  await expect(cards(page)).toContainText(/初步审核状态：\s*待审核/)
  await field(page, '联系人').fill('林小青')
  await press(page, '修改信息')
  await expect.poll(() => backend.calls('updateById')).toEqual([{ ...sent, id: expect.any(Number), linkName: '林小青' }])
})

test('an approved application has no form until it has loaded, and keeps what is locked', async ({ page, backend }) => {
  const payeeName = '黔'.repeat(23)
  const [first, ...others] = ['a', 'b', 'c'].map(name => `pictures/${name}.svg`)
  Object.assign(supplierById(backend.world, 501), { payeeName, businessLicenseUrl: [first, ...others].join() })
  await backend.trouble({ name: 'supplier_findInfoById', body: BUSY })
  await openAsSupplier(page, backend, '/pages/supplier/join')
  await expect(page.locator('.wd-button:visible')).toHaveText(['重新加载'])
  await press(page, '重新加载')
  await expect(field(page, '收款账号')).toBeDisabled()
  await expect(field(page, '联系电话')).toBeEnabled()
  await expect(formRow(page, '企业类型')).toContainText('一般纳税人')
  await field(page, '联系电话').fill('13800000009')
  await formRow(page, '上传营业执照').locator('.wd-upload__close').first().click()
  await press(page, '修改信息')
  await expect.poll(() => backend.calls('updateById')).toMatchObject([{ linkPhone: '13800000009', payeeName, businessLicenseUrl: others.join() }])
})

test('a supplier adds a certificate, deletes those that are ticked, and reads why one was rejected', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/qualifications/qualifications')
  await expect(cards(page).first()).toBeVisible()
  await press(page, '新建票证')
  const form = topSheet(page, '上传票证')
  await form.getByText('请选择票证类型').click()
  await topSheet(page).getByText('产地证明').click()
  await form.getByText('请选择适用分类').click()
  await expect(topSheet(page).locator('uni-picker-view-column').last().locator('.entry').first()).toBeVisible()
  await press(topSheet(page), '确定')
  const tooLarge = test.info().outputPath('large.png')
  writeFileSync(tooLarge, Buffer.alloc(10_485_761))
  await addPicture(page, form, tooLarge)
  await told(page, '单张图片不超过10M!')
  await addPicture(page, form)
  await expect(form.locator('.wd-upload__preview')).toHaveCount(1)
  await press(form, '确定')
  await page.getByText('待审核(3)').click()
  await expect(cards(page).first()).toContainText(/产地证明.*适用分类：\s*\S+-\S+/s)

  await cards(page).nth(1).getByRole('checkbox').click()
  await press(cards(page).last(), '删除')
  await agree(page)
  await expect(cards(page)).toHaveCount(2)
  await button(page, '批量删除(已选中0)').click()
  await told(page, '请选择要删除的数据！')
  await cards(page).nth(1).getByRole('checkbox').click()
  await button(page, '批量删除(已选中1)').click()
  await agree(page)
  await expect(cards(page)).toHaveText([/产地证明/])

  await page.getByText('未通过(1)').click()
  await press(page, '未通过原因')
  await expect(topSheet(page)).toContainText('图片模糊')
})

test('qualification pictures are sent as a whole, and only once they have loaded', async ({ page, backend }) => {
  await page.clock.install()
  await backend.trouble({ name: 'supplierQualificationsImage_findPageList', body: BUSY })
  await openAsSupplier(page, backend, '/pages/supplier/qualificationManage')
  await expect(page.locator('.wd-button:visible')).toHaveText(['重新加载'])
  await press(page, '重新加载')
  await expect(cards(page)).toContainText('审核不通过')
  await page.locator('.wd-upload__close').first().click()
  await agree(page)
  const answer = await backend.hold('imgupload')
  await addPicture(page)
  await expect.poll(() => backend.calls('imgupload')).toHaveLength(1)
  await page.clock.fastForward(COVERED)
  await press(page, '提交')
  await told(page, '图片上传中...')
  answer()
  await expect(page.locator('.wd-upload__preview')).toHaveCount(2)
  await press(page, '提交')
  await expect.poll(() => backend.calls('supplierQualificationsImage_add')).toEqual([{ supplierId: 501, qualificationsUrl: expect.stringMatching(/^pictures\/page-facing-up.svg,[^,]+$/) }])
})

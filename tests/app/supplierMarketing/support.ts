import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { APPROVAL_TAKES } from '../../../demo/areas/supplierMarketing/norms'
import { field, formRow, press, told, topSheet } from '../gestures'
import { expect } from '../support'

export const normRows = (page: Page) => page.locator('.norm-row:visible')

export function passApproval({ world }: Backend) {
  world.setClock(world.now() + APPROVAL_TAKES)
}

/** Confirms the time at which the wheels start; with `later`, the first wheel is turned on by one step before. */
export async function confirmTime(page: Page, { later = false } = {}) {
  const wheel = topSheet(page).locator('uni-picker-view-column').first()
  await wheel.hover()
  if (later) {
    const before = await wheel.locator('.wd-picker-view-column__item--active').textContent()
    const { width, height } = (await wheel.boundingBox())!
    await wheel.click({ position: { x: width / 2, y: height / 2 + 40 } })
    await expect(wheel.locator('.wd-picker-view-column__item--active')).not.toHaveText(before!)
  }
  await press(topSheet(page), '确定')
  await expect(page.locator('.wd-popup:visible')).toHaveCount(0)
}

/** Picks the period from now until a year from now. */
export async function choosePeriod(page: Page) {
  await formRow(page, '活动开始时间').click()
  await confirmTime(page)
  await formRow(page, '活动结束时间').click()
  await confirmTime(page, { later: true })
}

/** Picks the first rows of the picker that this text opens. */
export async function pickFirst(page: Page, opener: string, count = 1) {
  await page.locator('.add-line, .wd-button').filter({ hasText: opener, visible: true }).click()
  await expect(page.getByText('已选商品0件')).toBeVisible()
  for (let n = 0; n < count; n++)
    await normRows(page).nth(n).click()
  await press(page, '确定已选商品')
  await expect(page.getByText('确定已选商品')).toBeHidden()
}

export const couponCard = (page: Page, name: string) => page.locator('.template-card:visible', { hasText: name })

/** On the supplier's coupon page, publishes a coupon for one product: `off` yuan less from `from` yuan on. */
export async function publishCoupon(page: Page, { name, from, off, product }: Record<'name' | 'from' | 'off' | 'product', string>) {
  await press(page, '新建优惠券')
  await field(page, '优惠券名称').fill(name)
  await field(page, '优惠金额').first().fill(from)
  await field(page, '优惠金额').last().fill(off)
  await page.getByText('时间起', { exact: true }).click()
  await confirmTime(page)
  await page.getByText('时间止', { exact: true }).click()
  await confirmTime(page, { later: true })
  await formRow(page, '适用用户').click()
  await topSheet(page).getByText('全部客户').click()
  await page.getByText('按商品', { exact: true }).click()
  await page.getByText('已选择：0件商品').click()
  await topSheet(page).locator('.search-field input').fill(product)
  await topSheet(page).locator('.search-field input').press('Enter')
  await expect(normRows(page)).toHaveCount(1)
  await normRows(page).filter({ hasText: product }).click()
  await press(topSheet(page), '确定')
  await expect(page.locator('.wd-popup:visible')).toHaveCount(0)
  await press(page, '确定')
  await expect(couponCard(page, name)).toBeVisible()
  await press(couponCard(page, name), '发布')
  await expect(couponCard(page, name)).toBeHidden()
}

export async function takeCoupon(page: Page, name: string) {
  await page.goto('/#/pages/shopCenter/index?supplierId=501')
  await press(page.locator('.coupon', { hasText: name }), '立即领取')
  await told(page, '领取成功')
}

import type { Page } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { button } from '../gestures'
import { expect } from '../support'

export const input = (page: Page, position = 0) => page.locator('input:visible').nth(position)

/** Types what the picture shows. */
export async function answerPicture(page: Page) {
  const picture = await page.locator('.captcha img').getAttribute('src')
  const [, answer] = />(\d+)</.exec(Buffer.from(picture!.split(',')[1], 'base64').toString())!
  await input(page, 1).fill(answer)
}

export async function askForCode(page: Page, mobile: string) {
  await input(page).fill(mobile)
  await answerPicture(page)
  await button(page, '获取验证码').tap()
  await expect(page.getByText(`验证码已发送至手机： ${mobile}`)).toBeVisible()
}

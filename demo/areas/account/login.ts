/*
 * Leads from a mobile number to a session and lets a logged-in user renew it, switch its shop, end
 * it or bind another mobile. `captchaPicture` stores the answer that `loadCaptcha` later compares,
 * and `login` finds or creates the user. New tokens come from `startSession`, and the checks throw
 * before anything is changed.
 */
import type { Answers, Ask } from '../../answer'
import { Buffer } from 'node:buffer'
import { randomInt, randomUUID } from 'node:crypto'
import { Refusal } from '../../answer'
import { newUser, SMS_CODE } from './people'
import { approvedShop, startSession } from './world'

export const entrance: Answers = {
  captchaPicture({ world }) {
    const key = randomUUID()
    // The upper bound of `randomInt` is exclusive, so the text has four digits, from 1000 to 9999.
    const answer = String(randomInt(1000, 10_000))
    world.captchas.set(key, answer)
    return { key, image: picture(answer) }
  },

  loadCaptcha({ world, data }) {
    checkMobile(data.mobile)
    // The test for a missing code is needed because an unknown key gives undefined, which would
    // equal it.
    if (!data.captchaCode || world.captchas.get(data.key) !== data.captchaCode)
      throw new Refusal('图片验证码错误')
    return true
  },

  login({ world, data }) {
    checkMobile(data.mobile)
    checkSmsCode(data.captchaCode)
    let user = world.users.find(({ info }) => info.mobile === data.mobile)
    // Logging in with an unknown mobile registers it.
    if (!user)
      world.users.push(user = newUser(data.mobile))
    return tokenRecord(startSession(world, user))
  },
}

export const session: Answers = {
  tokenRenew({ world, data, token, user }) {
    const { restaurantCode, mobile, userName } = data
    const present = world.sessions.get(token)!.restaurantCode
    const shop = approvedShop(user, restaurantCode)
    // An approved shop passes if the session has no shop yet or has this same one, so a renewal
    // doesn't change shops. Any other code must be the id of one of the user's units.
    const related = shop ? !present || present === restaurantCode : user.teams.some(({ id }) => String(id) === restaurantCode)
    if (mobile !== user.info.mobile || userName !== mobile || !related)
      throw new Refusal('登录已过期，请重新登录', 401)
    // For a unit `shop` is undefined, and the new session starts without a shop code.
    return startSession(world, user, shop?.restaurantCode).token
  },

  switchRestaurant({ world, data, user }) {
    const shop = approvedShop(user, data.restaurantCode)
    if (!shop || data.mobile !== user.info.mobile)
      throw new Refusal('您没有该店铺的权限')
    // The shop belongs to a new session, so the app must go on with the token returned here.
    return tokenRecord(startSession(world, user, shop.restaurantCode))
  },

  loginOut({ world, token }) {
    return world.sessions.delete(token)
  },

  bandUserMobile({ world, data, user }) {
    checkMobile(data.mobile)
    checkSmsCode(data.smsCode)
    // Compares the `info` objects themselves, so binding one's own present number again passes.
    if (world.users.some(({ info }) => info.mobile === data.mobile && info !== user.info))
      throw new Refusal('该手机号已绑定其他账号')
    user.info.mobile = data.mobile
    return true
  },
}

function tokenRecord({ token, userCode }: { token: string, userCode: string }) {
  return { token, userCode }
}

function checkMobile(mobile: Ask['data']['mobile']) {
  // Eleven digits beginning with 1. `test` turns its argument into text, so a missing mobile fails
  // as "undefined".
  if (!/^1\d{10}$/.test(mobile))
    throw new Refusal('手机号码不正确')
}

function checkSmsCode(code: string) {
  if (code !== SMS_CODE)
    throw new Refusal('短信验证码错误')
}

function picture(text: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 40"><rect width="100" height="40" fill="#eef5f1"/><path d="M0 28 Q30 8 55 24 T100 14" stroke="#9cc8b2" fill="none"/><text x="50" y="29" font-size="26" letter-spacing="4" text-anchor="middle" fill="#1f2329">${text}</text></svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}

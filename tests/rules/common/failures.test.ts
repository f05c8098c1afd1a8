import { expect, it, vi } from 'vitest'
import { CallError, orElse } from '@/config/callError'
import { ifDeclined } from '@/platform/failure'
import { outcomeOf } from '@/platform/payment'
import { loadEach } from '@/utils/failure'

await vi.hoisted(() => import('../fakeUni'))

const refusal = new CallError({ statusCode: 200, data: { code: 500 } })
const bug = new TypeError('x is not a function')

it('of calls that are made together, a refused one is silent and a bug is reported', async () => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {})
  await loadEach([() => Promise.reject(refusal), () => Promise.reject(bug)])
  expect(reported.mock.calls).toEqual([[bug]])
})

it.each([
  [{}, true],
  [{ statusCode: 502, data: { code: 500 } }, true],
  [{ statusCode: 504 }, true],
  // The network has answered in the backend's place.
  [{ statusCode: 200, data: '<html>' }, true],
  [{ statusCode: 200, data: { code: 500 } }, false],
  [{ statusCode: 500 }, false],
])('whether what was sent with the reply %j may have happened: %s', (reply, expected) => {
  expect(new CallError(reply).isLost).toBe(expected)
})

it.each([
  ['a refused call', orElse('none'), refusal],
  ['a cancelled choice', ifDeclined('none'), { errMsg: 'chooseImage:fail cancel' }],
])('the fallback for %s hides no bug', (_, fallback, expected) => {
  expect(fallback(expected)).toBe('none')
  expect(() => fallback(bug)).toThrow(bug)
})

it('what came of a payment is told in the payment app\'s own words, if it has some', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  expect(await outcomeOf(Promise.resolve({ errMsg: 'requestPayment:ok' }))).toMatchObject({ paid: true, cancelled: false })
  expect(await outcomeOf(Promise.resolve({ errMsg: 'requestPayment:cancel' }))).toMatchObject({ paid: false, cancelled: true })
  const pay = vi.fn()
  for (const [errMsg, message] of [
    ['requestPayment:fail 余额不足', '余额不足'],
    ['requestPayment:fail', ''],
    ['requestPayment:fail [payment支付宝:4000]订单支付失败', '订单支付失败'],
    ['requestPayment:fail:[payment微信:-1]General errors', ''],
  ]) {
    pay.mockRejectedValueOnce({ errMsg, code: -3 })
    expect(await outcomeOf(pay())).toEqual({ paid: false, cancelled: false, message })
  }
})

import type { RechargeChoice } from '../../../src/models/wallet/recharge'
import type { WalletOrder } from '../../../src/models/wallet/wallet'
import { expect, it } from 'vitest'
import { bigBPriceText, lineTexts } from '../../../src/models/checkout/draft'
import { passwordRefusal } from '../../../src/models/wallet/balance'
import { AmountRefusal, rechargeOf, rechargeRefusal } from '../../../src/models/wallet/recharge'
import { categoryRanking, dailyTrend } from '../../../src/models/wallet/spending'
import { goodsListOf } from '../../../src/models/wallet/wallet'

const tier = { id: 2, type: 1, rechargeAmount: 50_000 }
const typed = (text: string): RechargeChoice => ({ typing: true, config: { id: 9, type: 2 }, text })

it.each<[RechargeChoice, unknown]>([
  [{ typing: false, text: '' }, '请选择充值金额或输入其他金额'],
  [{ typing: false, config: tier, text: '' }, { amount: 50_000, rechargeId: 2 }],
  [{ typing: true, text: '8' }, { amount: 800, rechargeId: undefined }],
  [typed('0.29'), { amount: 29, rechargeId: 9 }],
  [typed('100000'), { amount: 10_000_000, rechargeId: 9 }],
  [typed('100000.01'), AmountRefusal.TooMuch],
  [typed('0.00'), AmountRefusal.Zero],
  ...['', '12.345', '007', '5.', '-1'].map((text): [RechargeChoice, string] => [typed(text), AmountRefusal.Malformed]),
])('a recharge of %j', (choice, outcome) => {
  expect(rechargeRefusal(choice) ?? rechargeOf(choice)).toEqual(outcome)
})

it.each([
  ['12345', '', '请输入6位数字密码'],
  ['123456', '1234.5', '请再次输入6位数字密码'],
  ['123456', '123457', '两次输入的密码不一致，请重新输入'],
  ['012345', '012345', undefined],
])('the passwords %j and %j', (password1, password2, refusal) => {
  expect(passwordRefusal({ password1, password2 })).toBe(refusal)
})

it('charts days by date and categories by rank, in yuan', () => {
  const spending = { everyDay: { '2026-03-10': 129, '2026-03-02': null }, trendVos: [{ typeName: '', expenditurePrice: 5 }, { typeName: '蔬菜', expenditurePrice: 124 }] }
  expect(dailyTrend(spending)).toMatchObject({ categories: ['02', '10'], series: [{ data: [0, 1.29] }] })
  expect(categoryRanking(spending)).toMatchObject({ categories: ['未知分类', '蔬菜'], series: [{ data: [0.05, 1.24] }] })
})

it('tells a supplier\'s goods of a wallet entry by the package', () => {
  const normWeChartVo = { noteAmount: 20, priceUnitName: '斤', packgeUnitName: '箱', truePrice: 6000 }
  const order = { productList: [{ amount: 2, supplierId: 7, unitPrice: 300, notePackgeUnitName: '斤', normWeChartVo }] }
  const [line] = goodsListOf(order as unknown as WalletOrder, []).wareList
  expect(lineTexts(line)).toMatchObject({ norm: '20斤/箱', total: '2箱/120.00元' })
  expect(bigBPriceText(line)).toBe('单价：3.00元/斤')
})

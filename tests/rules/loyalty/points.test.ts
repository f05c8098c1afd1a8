import type { Draw } from '@/models/loyalty/points/wheel'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { giftRefusal } from '@/models/loyalty/points/account'
import { BillKind, billRow, signInDays } from '@/models/loyalty/points/ledger'
import { labelledTickets, latestResults, nextDraw } from '@/models/loyalty/points/lottery'
import { heldYuan } from '@/models/loyalty/points/purchase'
import { angleAfterSpin, fillProductList, findProductIndex, goodsDraw, raffleDraw } from '@/models/loyalty/points/wheel'

const wheelOf = (prizes: number) => fillProductList(Array.from({ length: prizes }, (_, n) => ({ key: n + 1, name: '奖品' })))

it.each([[0, '------'], [2, '1-2---'], [4, '1-2-34'], [5, '1-2345'], [6, '123456'], [8, '123456']])('a wheel of %i prizes is %s', (prizes, sectors) => {
  expect(wheelOf(prizes).map(({ key }) => key || '-').join('')).toBe(sectors)
})

it.each<[string, number, Draw, number | undefined]>([
  ['a prize named by a text', 4, goodsDraw({ flag: true, productId: '3' }), 4],
  ['nothing won', 4, goodsDraw({ flag: false, productId: 3 }), 1],
  ['an empty raffle', 4, raffleDraw({}), 1],
  ['nothing won on a full wheel', 6, raffleDraw({}), undefined],
  ['a seventh prize', 7, raffleDraw({ prizeId: 7 }), undefined],
  ['a prize without an id', 4, goodsDraw({ flag: true, productId: '' }), undefined],
])('the sector for %s', (_, prizes, draw, sector) => {
  expect(findProductIndex(wheelOf(prizes), draw)).toBe(sector)
})

it.each([[0, 0, 3240], [0, 4, 3000], [3000, 2, 6000]])('from %i degrees to sector %i the wheel ends at %i', (angle, sector, end) => {
  expect(angleAfterSpin(angle, sector)).toBe(end)
})

it.each([
  ['2024-01-31 13:59:59', '01-31 14:00', '等待开奖中'],
  ['2024-01-31 14:00:00', '01-31 21:00', '等待开奖中'],
  ['2024-01-31 21:00:00', '02-01 14:00', '今日已开奖'],
])('at %s the next draw is %s', (now, time, state) => {
  const draw = nextDraw(dayjs(now).valueOf())
  expect([dayjs(draw.time).format('MM-DD HH:mm'), draw.state]).toEqual([time, state])
})

it('numbers tickets anew in each period, and reads the results', () => {
  const tickets = ['14', '21', '14'].map((hour, multiple) => ({ lotteryTime: `2023-06-18 ${hour}:00:00`, multiple }))
  expect(labelledTickets(tickets).map(({ label }) => label)).toEqual(['230618-1期第1注', '230618-2期第1注(1倍)', '230618-1期第2注(2倍)'])
  expect(['0-2-3,null', ''].map(latestResults)).toEqual([['023', ''], ['', '']])
})

it('holds a typed amount to whole yuan within its bounds', () => {
  expect(['100000', '1', '', 'x', '3.7', '15'].map(heldYuan)).toEqual([99999, 2, 2, 2, 3, 15])
})

it.each([
  [0, 0, '', '暂无可赠送积分'],
  [9, 0, '', '积分不能小于1'],
  [9, 10, '', '您没有这么多积分可以赠送哦！'],
  [9, 9, '138', '请输入正确的手机号'],
  [9, 9, '13800000004', '不能赠送给自己！'],
  [9, 9, '13800000002', undefined],
])('of %i points, a gift of %i to "%s": %s', (balance, points, phone, refusal) => {
  expect(giftRefusal({ phone, points }, balance, '13800000004')).toBe(refusal)
})

it.each([
  [BillKind.Movements, { pointsSource: 2 }, '充值兑换积分(+5)', '已完成'],
  [BillKind.Movements, { pointsSource: 3 }, '下单获得积分5', ''],
  [BillKind.Movements, { pointsSource: '6' }, '开盲盒', '-5积分'],
  [BillKind.Purchases, { rechargeMoney: 200 }, '充值2.00元（兑换5积分)', '已完成'],
  [BillKind.Purchases, {}, '充值 - 元（兑换5积分)', '已完成'],
  [BillKind.Goods, { pointsSource: 4 }, '积分兑换商品', '-5积分'],
])('bill %i shows %o', (kind, record, title, result) => {
  expect(billRow({ points: 5, ...record }, kind)).toMatchObject({ title, result })
})

it('marks the days signed in a row', () => {
  const days = signInDays({ memberWeekPoints: '5,10', continueSign: 1 }).slice(0, 3)
  expect(days.map(({ label, points }) => label + points)).toEqual(['已领+5', '第2天+10', '第3天+'])
})

import type { Product } from '@/models/goods/product'
import type { HelpOrderLine } from '@/models/message/helpOrder'
import type { NimMessageRecord } from '@/models/message/nimMessage'
import type { LegacySession, Roster } from '@/models/message/sessions'
import { describe, expect, it } from 'vitest'
import { couponTexts, sentSku } from '@/models/message/chatGoods'
import { feedbackRefusal } from '@/models/message/feedback'
import { checkoutCount, helpOrderTotals, shortLine, summaryLines } from '@/models/message/helpOrder'
import { callText, contentOf, isMine, showsTime, teamNotice } from '@/models/message/nimMessage'
import { recoverErrorMsgToList, withFailure, withoutFailure } from '@/models/message/resendQueue'
import { isListed, orderedSessions, sessionPreview, sessionTitle } from '@/models/message/sessions'

const message = (more: Partial<NimMessageRecord>): NimMessageRecord => ({ idClient: 'a', from: 'peer', time: 0, sessionId: 'p2p-peer', type: 'custom', ...more })

it.each([
  ['1', { problemDescription: ' 四个字啊 ' }, '请输入投诉内容最少5个字'],
  ['2', { problemDescription: '正好五个字' }, false],
  ['3', { problemDescription: '写了很多很多字' }, '请选择反馈的问题'],
  ['3', { problemDescription: '', problemType: '2' }, false],
] as const)('feedback of kind %s with %o: %s', (kind, form, refusal) => {
  expect(feedbackRefusal(kind, form)).toBe(refusal)
})

describe('a message', () => {
  it.each<[Partial<NimMessageRecord>, object | undefined]>([
    [{ attach: { subType: 9, body: '{"contentMessage":"你好"}' } }, { kind: 'text', text: '你好' }],
    [{ attach: { subType: 9, body: '{"contentMessage":""}' } }, undefined],
    [{ type: 'file', attach: { ext: 'png' } }, { kind: 'picture', attach: { ext: 'png' } }],
    [{ subType: '2' }, { kind: 'call' }],
    [{ subType: null, attach: { subType: 5, body: 'null' } }, { kind: 'coupons', coupons: [] }],
    [{ subType: 4, body: '{' }, { kind: 'order', order: {} }],
    [{ attach: { subType: 6, body: '[' } }, undefined],
  ])('%j shows %j', (record, content) => {
    expect(contentOf(message(record))).toEqual(content)
  })

  it.each([
    ['通话', 59_500, true, '通话 01:00'],
    ['通话', 61_000, true, '通话 01:01'],
    ['已取消', 3000, true, '已取消'],
    ['已拒绝', 3000, false, '对方已拒绝'],
  ])('about a call: %s, %i ms', (body, duration, own, text) => {
    expect(callText(message({ body, ext: JSON.stringify({ duration }) }), own)).toBe(text)
  })

  it('belongs to its creator, whose account is too long for a number', () => {
    const created = message({ from: 'me', ext: '{"title":"a \\"12345678901234567890\\"","creatorAccid":1778663300058841089}' })
    expect(['1778663300058841089', '1778663300058841088', 'me'].map(account => isMine(created, account))).toEqual([true, false, false])
  })

  it('names who changed a team', () => {
    const attach = { type: 'updateTeam', accounts: ['1', '2', '3'], users: [{ account: '1', nick: '小满' }, { account: '2', nick: '客服小雨' }] }
    expect(teamNotice(message({ attach }))).toBe('系统、专属客服-小满、客服小雨 已更新会话状态')
  })

  it('has a time above it after more than five minutes, but not at the ends', () => {
    const list = [9e6, 2_600_001, 2_300_000, 2e6, 0].map(time => ({ time }))
    expect(list.map((_, n) => showsTime(list, n))).toEqual([false, true, false, false, false])
  })

  it('shows the norm that was meant, and what a coupon is worth', () => {
    const skuList = [{ skuId: 1 }, { skuId: 2 }]
    expect([{ skuList }, { skuList, activeSkuId: '2' }, { skuList, activeSkuId: 3 }].map(sentSku)).toEqual([...skuList, {}])
    const coupons = [['1', '5.00'], ['1', '100.50'], ['2', '85']].map(([discountType, discountValue]) => couponTexts({ discountType, discountValue }).value)
    expect(coupons).toEqual(['￥5', '￥100.50', '8.5折'])
  })

  it('that failed returns to its place, until it has gone through', () => {
    const [a, b, x, y, z] = ['a', 'b', 'x', 'y', 'z'].map(idClient => message({ idClient }))
    const queue = withFailure(withFailure(withFailure({}, x, 'a'), y, 'x'), z)
    const ids = (history: NimMessageRecord[], filed = queue) => recoverErrorMsgToList(history, filed).map(({ idClient }) => idClient).join('')
    expect(ids([b, a])).toBe('byxaz')
    expect(ids([{ ...x, idServer: '1' }, b, a])).toBe('yxbaz')
    expect(ids([])).toBe('z')
    expect(ids([b, a], withoutFailure(queue, z))).toBe('byxa')
  })
})

describe('the session list', () => {
  const roster: Roster = {
    nimAccountInfo: {},
    sessionList: [{ sessionId: 'p2p-a' }],
    sessionName: {},
    imUserListData: { a: { nick: '13812345678' } },
    serviceTeamList: [{ tid: '9' }],
    serviceTeamData: { 9: {} },
    userTeamList: [{ teamId: '7', intro: '' }],
    userTeamData: { 'team-7': { name: '后厨群' } },
    receiptsMsgs: {},
  }

  it('starts with the service team, with or without a conversation', () => {
    for (const sessionList of [roster.sessionList, [...roster.sessionList, {}, { sessionId: 'team-9' }]])
      expect(orderedSessions({ ...roster, sessionList }).map(({ sessionId }) => sessionId)).toEqual(['team-9', 'p2p-a'])
  })

  it.each<[LegacySession, string]>([
    [{ id: 'team-9' }, '店总部客服'],
    [{ id: 'team-7', ext: { remarkName: '群' } }, ''],
    [{ id: 'p2p-a' }, '138***5678'],
    [{ id: 'p2p-me', ext: { remarkName: '我' } }, ''],
    [{ id: 'p2p-b', ext: '{"remarkName":"null"}' }, ''],
    [{ id: 'p2p-tqyx', sessionId: 'p2p-tqyx' }, '店'],
  ])('calls %j "%s"', (session, title) => {
    expect(sessionTitle(session, roster, { appName: '店', userId: 'me' })).toBe(title)
  })

  it.each([['team-8', '', false], ['team-7', '后厨', true], ['p2p-a', '1234', true], ['p2p-a', '后厨', false]])('lists %s for "%s": %s', (sessionId, keyword, listed) => {
    expect(isListed({ sessionId }, roster, keyword)).toBe(listed)
  })

  it.each([[{ subType: 9 }, true, '[服务通知]'], [{ type: 'location' }, true, '[客服消息]'], [{ type: 'location' }, false, ''], [{ subType: 4 }, false, '[订单咨询]']])('previews %j', (last, isService, text) => {
    expect(sessionPreview({ lastMsgInfo: { lastMsg: message(last) } }, isService)).toBe(text)
  })
})

describe('a help order', () => {
  const line = (more: Partial<HelpOrderLine>): HelpOrderLine => ({ id: 1, productId: 1, productNormId: 1, productName: '土豆', amount: '2', normAmount: 5, truePrice: 150, ...more })

  it('counts whole pieces, and prices the exact amounts', () => {
    expect(helpOrderTotals([line({}), line({ amount: '1.5' })])).toMatchObject({ count: 3, total: 525, real: 525, reduction: 0 })
    expect([100, 101].map(checkoutCount)).toEqual(['100', '99+'])
  })

  it.each([[1, 10, false], [1, 9, true], [1, 0, true], [0, 0, false]])('with stockSale %i and a stock of %i is short: %s', (stockSale, stockCount, short) => {
    expect(Boolean(shortLine([line({ stockSale, stockCount })]))).toBe(short)
  })

  it('sums a supplier\'s product up by its properties, else by its norms', () => {
    const norm = { id: 1, amount: 1, noteAmount: 20, priceUnitName: '斤', notePackgeUnitName: '箱', truePrice: 900, unitPrice: 900 }
    const product: Product = { id: 1, productName: '土豆', supplierId: 5, proList: [{ propertiesId: 12, sourceType: 2, extPro: '描述' }], normWeChartVo: [norm, { ...norm, unitPrice: 45 }] }
    expect(summaryLines(product)).toEqual(['1箱　20斤'])
    expect(summaryLines({ ...product, proList: [...product.proList!, { propertiesId: 1, sourceType: 3, extPro: '本地' }] })).toEqual(['本地'])
  })
})

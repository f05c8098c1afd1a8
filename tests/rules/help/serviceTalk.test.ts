import type { ServicePacket, ServiceTalk } from '../../../src/models/help/serviceTalk'
import { expect, it } from 'vitest'
import { parseEmojiText } from '../../../src/models/help/emoji'
import { CLASSIC_CODES, NAMED_CODES } from '../../../src/models/help/emojiTable'
import { askOlder, isRead, Pid, takePacket } from '../../../src/models/help/serviceTalk'

/** The text with each emoji as "{number}" or "{title}". */
const sketch = (text: string) => parseEmojiText(text, '').replace(/<img src="[^"]*\/(\d+)\.gif"[^<>]*>|<span title="([^"]*)"[^<>]*><\/span>/g, '{$1$2}')

it.each([
  ['a/::)/::~b', 'a{0}{1}b'],
  ['/:/::)', '/:{0}'],
  ['[加油]加油][加油加油]', '{[加油]}加油]{[加油加油]}'],
  ['/::</:<W>/:&-(/:oY', '{5}{56}{43}{99}'],
  ['<b a="1">\n:Smile:', '&lt;b a=&quot;1&quot;&gt;<br>:Smile:'],
])('the emoji of %j', (text, shown) => {
  expect(sketch(text)).toBe(shown)
})

it('finds every code whole, and cuts a named one out of the panel', () => {
  for (const code of [...CLASSIC_CODES, ...Object.keys(NAMED_CODES)])
    expect(sketch(code)).toMatch(/^\{[^{}]+\}$/)
  expect(parseEmojiText(':smile:', '')).toMatch(/-263\.85\d*px -52\.77\d*px;background-size:287\.85/)
})

it('holds a talk with the service, and no other', () => {
  const talk: ServiceTalk = { visitor: { visitorCode: 'me' }, arrived: [], history: [], lastReadTime: 0 }
  const take = (packet: ServicePacket) => takePacket(talk, packet, 5678)
  const message = (talkId: number, fromUserCode: string, serNO = 1) => ({ talkId, fromUserCode, serNO, type: 1, content: '你好', time: 3000 })
  const read = { pid: Pid.Read, data: { talkId: 7, time: 5000 } }

  expect(askOlder(talk)).toEqual([])
  expect(take({ pid: Pid.Ready })).toEqual([{ pid: Pid.Open, data: talk.visitor }])
  expect(take({ pid: Pid.Open, data: { talkId: 7, visitorCode: 'me', customerLastReadTime: 2 } })).toEqual([{ pid: Pid.History, data: { talkId: 7 } }, read])
  expect([message(8, 'agent'), message(7, 'me'), message(7, 'agent')].map(data => take({ pid: Pid.Message, data }))).toEqual([[], [], [read]])
  expect(talk.arrived).toHaveLength(2)

  take({ pid: Pid.Read, data: { fromUserCode: 'me', time: 3000 } })
  expect(isRead(talk, 3000)).toBe(false)
  take({ pid: Pid.Read, data: { fromUserCode: 'agent', time: 3000 } })
  expect(isRead(talk, 3000)).toBe(true)

  take({ pid: Pid.History, data: { result: [5, 4].map(serNO => ({ data: JSON.stringify(message(7, 'me', serNO)) })) } })
  expect(askOlder(talk)[0].data).toEqual({ talkId: 7, lastSerNO: 4 })
})

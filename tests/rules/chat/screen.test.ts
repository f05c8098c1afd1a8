import type { DeskState } from '@/models/chat/desk'
import type { ChatPush } from '@/models/chat/wire/contract'
import { expect, it, vi } from 'vitest'
import { deskStateAfter } from '@/models/chat/desk'
import { groupedSessions } from '@/models/chat/sessions'
import { ViewportWatch } from '@/models/chat/viewportWatch'

it.each<[DeskState, Partial<ChatPush>, DeskState]>([
  ['robot', { content: '正在为您转接人工客服' }, 'human'],
  ['ended', { content: '正在为您转接人工客服', role: 'seat' }, 'ended'],
  ['queuing', { messageType: 'connectedToAgent' }, 'human'],
  ['human', { content: '你好', role: 'seat' }, 'human'],
  ['human', { content: '你好' }, 'robot'],
  ['human', { content: '你好', answersFormer: true }, 'human'],
  ['human', { type: 'image', content: 'a.jpg' }, 'human'],
  ['robot', { type: 'seatStatus', role: 'seat', data: { status: 'queuing' } }, 'queuing'],
  ['human', { type: 'seatStatus', data: { status: 'outSeat' } }, 'robot'],
  ['ended', { type: 'botStatus', data: { status: 'inBot' } }, 'robot'],
  ['human', { type: 'botStatus', data: { status: 'inBot' } }, 'human'],
])('the desk goes from %s by %j to %s', (before, push, after) => {
  expect(deskStateAfter(before, { type: 'content', content: '', data: {}, conversationId: '', ...push })).toBe(after)
})

it('sessions are grouped by local days', () => {
  const times = ['2026-03-10 00:00:00', '2026-03-09T23:59:59', new Date(2026, 2, 3).getTime(), '2026-03-02 23:59:59', '不详', null]
  const groups = groupedSessions(times.map((createTime, id) => ({ id, createTime })), new Date(2026, 2, 10, 8).getTime())
  expect(groups.map(({ title, sessions }) => `${title} ${sessions.map(({ id }) => id)}`)).toEqual(['今天 0', '最近一周 1,2', '更早 3,4,5'])
})

/** A step is a keyboard height from the platform, or [gap, top offset, scale] of the visible area. */
it.each<[string, (number | number[])[], string[]]>([
  ['an unreported keyboard', [[250], [320], [300]], ['opened 320']],
  ['one that the platform reports in time', [[320], 320], []],
  ['one that is gone again', [[320], [0]], []],
  ['a zoomed page', [[320, 0, 1.05]], []],
  ['a page that is pushed up and comes back', [300, [300, 120], [200, 80], [0]], ['shift 300', 'shift 80', 'closed', 'shift 0']],
  ['a keyboard that closes unreported', [300, [300], [0]], ['closed']],
])('the view tells of %s', (_, steps, expected) => {
  vi.useFakeTimers()
  const told: string[] = []
  let viewport = { gap: 0, offsetTop: 0, scale: 1 }
  const watch = new ViewportWatch(() => viewport, {
    rjsReportVpFix: shift => told.push(`shift ${shift}`),
    rjsKbFallback: gap => told.push(`opened ${gap}`),
    rjsKbClosed: () => told.push('closed'),
  })
  for (const step of steps) {
    if (typeof step === 'number') {
      watch.onKeyboardHeight(step)
      continue
    }
    viewport = { gap: step[0], offsetTop: step[1] ?? 0, scale: step[2] ?? 1 }
    watch.onChange()
  }
  vi.runAllTimers()
  vi.useRealTimers()
  expect(told).toEqual(expected)
})

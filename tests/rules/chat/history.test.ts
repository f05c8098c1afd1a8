import type { Records } from '@/mixins/chat/useRecords'
import type { ChatMessage } from '@/models/chat/message'
import { expect, it, vi } from 'vitest'
import { useHistory } from '@/mixins/chat/useHistory'
import { useRecords } from '@/mixins/chat/useRecords'
import { ASSISTANT } from '@/models/chat/message'
import { sleep } from '@/models/common/throttle'

await vi.hoisted(() => import('../fakeUni'))
const queryChatHistory = vi.hoisted(() => vi.fn())
vi.mock('@/utils/chatStream/history', () => ({ queryChatHistory }))

const said = (content: string, id?: string): ChatMessage => ({ type: 'user', content, id })
const awaited: ChatMessage = { type: ASSISTANT, content: '…', growing: true }

const shown = ({ messages }: Records) => messages.value.filter(({ type }) => type !== 'afterSale').map(({ content }) => content)

it.each([
  ['at once', [], [said('二', 'm2')], ['二', '一']],
  ['at the second try', [new Error('down')], [said('二'), awaited], ['…', '二', '一']],
  ['without it', [], [said('三', 'm3')], ['三', '二', '一']],
])('what was said before the history came %s shows once', async (_, failures, meanwhile, expected) => {
  const records = useRecords()
  const history = useHistory(records)
  failures.forEach(error => queryChatHistory.mockRejectedValueOnce(error))
  queryChatHistory.mockResolvedValueOnce({ messages: [said('二', 'm2'), said('一', 'm1')] })
  history.load('c1')
  if (failures.length)
    await history.whenOpened()
  meanwhile.forEach(records.add)
  await (failures.length ? history.loadOlder() : history.whenOpened())
  expect(shown(records)).toEqual(expected)
})

it.each([
  ['with the question', [{ type: ASSISTANT, content: '答', id: 'm3' }, said('二', 'm2'), said('一', 'm1')]],
  ['without it', [said('一', 'm1')]],
])('a question waits only a moment for the history, which then comes %s', async (_, messages) => {
  vi.useFakeTimers()
  const records = useRecords()
  const history = useHistory(records)
  queryChatHistory.mockReturnValueOnce(sleep(9000).then(() => ({ messages })))
  history.load('c1')
  const sent = history.whenOpened().then(() => [said('二'), awaited].forEach(records.add))
  await vi.advanceTimersByTimeAsync(3000)
  await sent
  await vi.advanceTimersByTimeAsync(6000)
  expect(shown(records)).toEqual(['…', '二', '一'])
  vi.useRealTimers()
})

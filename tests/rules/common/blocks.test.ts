import type { Page } from '@/models/common/paging'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import { CallError } from '@/config/callError'
import { doubts } from '@/config/doubts'
import { useAction } from '@/mixins/useAction'
import { useCountDown } from '@/mixins/useCountDown'
import { useForm } from '@/mixins/useForm'
import { useLoad } from '@/mixins/useLoad'
import { onReturn } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { usePagedList } from '@/mixins/usePagedList'
import { usePullDown } from '@/mixins/usePullDown'
import { awaitBriefly, useQuestion, whenCurrent } from '@/mixins/useQuestion'
import { useTimers } from '@/mixins/useTimers'
import { isLastPage } from '@/models/common/paging'
import { confirm, toast } from '@/platform/dialogs'
import { app } from '@/platform/runtime'
import { noteTransfer } from '@/platform/transfers'
import { $storeAccess } from '@/store'

const hooks = vi.hoisted(() => ({ pullDown: async () => {}, hide: () => {}, show: () => {} }))
vi.mock('@dcloudio/uni-app', () => ({ onHide: (hook: () => void) => hooks.hide = hook, onShow: (hook: () => void) => hooks.show = hook, onUnload: () => {}, onPullDownRefresh: (hook: () => Promise<void>) => hooks.pullDown = hook }))
vi.mock('@/platform/dialogs', () => ({ confirm: vi.fn(), toast: vi.fn(), withLoading: (_: string, work: () => unknown) => work() }))

afterEach(() => {
  vi.resetAllMocks()
  vi.useRealTimers()
})

const refusal = new CallError({ statusCode: 500 })

/** A call whose answers the test gives, in any order. */
function heldCall<T>() {
  const answers: ((value: T) => void)[] = []
  return { answers, call: () => new Promise<T>(resolve => answers.push(resolve)) }
}

describe('a paged list', () => {
  function listOf(ids: number[]) {
    const fetch = vi.fn(async (current: number, size: number) => ({ total: ids.length, records: ids.slice((current - 1) * size, current * size).map(id => ({ id })) }))
    const list = usePagedList(fetch, { size: 2, key: 'id' })
    return { list, fetch, shown: () => list.records.value.map(({ id }) => id) }
  }

  it.each<[Page<number>, boolean]>([
    [{ records: [1, 2], total: 4 }, true],
    [{ records: [1], total: 5 }, false],
    [{ records: [1, 2], total: null, pages: 2 }, true],
    [{ records: [1], pages: 3 }, false],
    [{ records: [1, 2] }, false],
    [{ records: [1] }, true],
    [{ records: [1, 2], total: 0, pages: 0 }, false],
    [{ records: null, total: 9 }, true],
  ])('ends with %j as its second page: %s', (page, ends) => {
    expect(isLastPage(page, { current: 2, size: 2, received: 4 })).toBe(ends)
  })

  it('asks again for what failed, a next page as well as a refresh', async () => {
    const { list, fetch, shown } = listOf([1, 2, 3])
    await list.reload()
    for (const load of [list.loadMore, list.refresh]) {
      fetch.mockRejectedValueOnce(refusal)
      await load()
      expect(list.state.value).toBe('failed')
      await list.loadMore()
      expect([shown(), list.state.value]).toEqual([[1, 2, 3], 'end'])
    }
    expect(fetch.mock.calls.map(([current]) => current)).toEqual([1, 2, 2, 1, 2, 1, 2])
  })

  it('stays empty while it is refreshed, but not for another buyer, nor after a failure', async () => {
    const fetch = vi.fn(async () => [])
    const list = usePagedList(fetch)
    const stateDuring = async (load: () => Promise<void>) => {
      const loaded = load()
      const state = list.state.value
      await loaded
      return state
    }
    expect([await stateDuring(list.refresh), await stateDuring(list.refresh), await stateDuring(list.reload)]).toEqual(['loading', 'empty', 'loading'])
    $storeAccess('chooseRole', { id: 2, code: 1, name: '' })
    expect(await stateDuring(list.refresh)).toBe('loading')
    fetch.mockRejectedValueOnce(refusal)
    expect([await stateDuring(list.refresh), await stateDuring(list.refresh)]).toEqual(['empty', 'loading'])
  })

  it('repeats no row when the pages move', async () => {
    const ids = [1, 2, 3]
    const { list, shown } = listOf(ids)
    await list.reload()
    ids.unshift(0)
    await list.loadMore()
    expect([shown(), list.state.value]).toEqual([[1, 2, 3], 'end'])
  })

  it.each([{ total: 2 }, {}])('ends, and shows each row once, when every answer brings the whole list with %j', async (counted) => {
    const fetch = vi.fn(async () => ({ ...counted, records: [{ id: 1 }, { id: 2 }] }))
    for (const key of ['id', undefined] as const) {
      const list = usePagedList(fetch, { size: 2, key })
      await list.reload()
      await list.loadMore()
      expect([list.records.value, list.state.value]).toEqual([[{ id: 1 }, { id: 2 }], 'end'])
    }
  })

  it('shows rows that look alike, also when they come on two pages', async () => {
    const list = usePagedList(async current => ({ records: current === 1 ? [{ points: 5 }, { points: 5 }] : [{ points: 5 }] }), { size: 2 })
    await list.reload()
    await list.loadMore()
    expect(list.records.value).toHaveLength(3)
  })

  it('is refreshed in place, three pages at a time: rows come and go, and those that stay are the same ones', async () => {
    const ids = [1, 2, 3, 4, 5, 6, 7, 8, 9]
    const { list, fetch, shown } = listOf(ids)
    await list.reload()
    while (list.state.value === 'more')
      await list.loadMore()
    const [, second] = list.records.value
    ids.splice(0, 1)
    ids.splice(4, 0, 0)
    ids.push(10, 11)
    fetch.mockClear()
    const refreshed = list.refresh()
    expect([fetch.mock.calls.length, list.records.value[1]]).toEqual([3, second])
    await refreshed
    expect([shown(), list.total.value, list.state.value]).toEqual([ids.slice(0, 10), 11, 'more'])
    expect(list.records.value[0]).toBe(second)
    // The next question ends one that is under way.
    fetch.mockClear()
    await Promise.all([list.refresh(), list.reload()])
    expect([fetch.mock.calls.length, shown()]).toEqual([4, [2, 3]])
  })

  it('keeps a change that was made while it was refreshed', async () => {
    const world = { id: 1, amount: 1 }
    const { answers, call } = heldCall<{ id: number, amount: number }[]>()
    const list = usePagedList(call, { key: 'id' })
    const asked = [list.reload()]
    answers[0]([{ ...world }])
    await asked[0]
    asked.push(list.refresh())
    list.update({ ...world }, { amount: 2 })
    answers[1]([{ ...world }])
    answers[2]([{ ...world, amount: 2 }])
    await Promise.all(asked)
    await vi.waitFor(() => expect(list.loading.value).toBe(false))
    expect(list.records.value).toEqual([{ id: 1, amount: 2 }])
  })

  it.each(['is asked for afterwards', 'had failed before'])('skips no row when shown ones have left it and the next page %s', async (when) => {
    const ids = [1, 2, 3, 4, 5]
    const { list, fetch, shown } = listOf(ids)
    await list.reload()
    if (when === 'had failed before') {
      fetch.mockRejectedValueOnce(refusal)
      await list.loadMore()
    }
    ids.shift()
    list.update({ id: 1 }, {}, { leaves: true })
    expect(shown()).toEqual([1, 2])
    await list.loadMore()
    expect(shown()).toEqual([2, 3, 4, 5])
  })

  it('asks anew when a lost answer may have changed the rows on their way', async () => {
    const { answers, call } = heldCall<string[]>()
    const list = usePagedList(call)
    list.reload()
    doubts.value++
    await nextTick()
    answers.forEach((answer, n) => answer([`answer ${n + 1}`]))
    await vi.waitFor(() => expect(list.records.value).toEqual(['answer 2']))
  })

  it('shows no rows of a former buyer while those of the next are asked for', async () => {
    const { list, shown } = listOf([1])
    await list.reload()
    $storeAccess('chooseRole', { id: 3, code: 2, name: '' })
    const loaded = list.refresh()
    expect(shown()).toEqual([])
    await loaded
    expect(shown()).toEqual([1])
  })

  it('hands an action only a current row: it waits for the list, and asks again when that failed', async () => {
    const world = [{ id: 1, price: 42 }, { id: 2, price: 5 }]
    const fetch = vi.fn(async () => world.map(row => ({ ...row })))
    const list = usePagedList(fetch, { key: 'id' })
    const act = vi.fn()
    await list.reload()
    const [row, gone] = list.records.value
    const tap = async (tapped = row) => {
      await list.withCurrent(tapped, act)
      return act.mock.calls.splice(0).map(([{ price }]) => price)
    }
    expect([await tap(), fetch.mock.calls.length]).toEqual([[42], 1])
    world[0].price = 45
    list.refresh()
    expect(await tap()).toEqual([45])
    world.splice(0, 2, { id: 1, price: 46 })
    fetch.mockRejectedValueOnce(refusal)
    await list.refresh()
    fetch.mockRejectedValueOnce(refusal)
    expect([await tap(), await tap(), await tap(gone)]).toEqual([[], [46], []])
    expect(vi.mocked(toast).mock.calls).toEqual([['数据已更新，请重新选择']])
  })

  it('lets a tap wait for a long refresh that is getting on, and begins one that hangs anew', async () => {
    vi.useFakeTimers()
    const fetch = vi.fn(async (current: number) => {
      await new Promise(resolve => setTimeout(resolve, 800))
      return { records: [{ id: current }], total: 30 }
    })
    const list = usePagedList(fetch, { size: 1, key: 'id' })
    list.reload()
    while (list.state.value !== 'end') {
      await vi.advanceTimersByTimeAsync(800)
      list.loadMore()
    }
    const act = vi.fn()
    fetch.mockClear()
    list.refresh()
    list.withCurrent({ id: 30 }, act)
    await vi.advanceTimersByTimeAsync(8800)
    expect([act.mock.calls.length, fetch.mock.calls.length]).toEqual([1, 30])

    fetch.mockImplementationOnce(() => new Promise(() => {}))
    list.reload()
    list.withCurrent({ id: 1 }, act)
    await vi.advanceTimersByTimeAsync(8800)
    expect(act).toHaveBeenCalledTimes(2)
  })

  it('shows each row that has no key', async () => {
    const list = usePagedList<{ id?: number | string }>(async current => ({ total: 5, records: current === 1 ? [{ id: 1 }, {}] : [{}, { id: '1' }] }), { size: 2, key: 'id' })
    await list.reload()
    await list.loadMore()
    expect(list.records.value).toEqual([{ id: 1 }, {}, {}])
    expect(new Set(list.records.value.map(list.keyOf)).size).toBe(3)
  })

  it('keeps no row of the former query when the new one fails, whoever asks', async () => {
    const fetch = vi.fn(async () => ['a'])
    const filter = reactive({ name: '' })
    const list = usePagedList(fetch, { query: () => filter })
    await list.reload()
    fetch.mockRejectedValue(refusal)
    await list.reload()
    expect(list.records.value).toEqual(['a'])
    filter.name = 'b'
    await list.reload()
    expect(list.records.value).toEqual([])
  })

  it('asks once for a new query, and drops the answer to the old one', async () => {
    const { answers, call } = heldCall<string[]>()
    const filter = reactive({ state: 1 })
    const list = usePagedList(call, { query: () => filter })
    const first = list.reload()
    filter.state = 0
    await nextTick()
    filter.state = 2
    const last = list.reload()
    await nextTick()
    expect(answers).toHaveLength(3)
    answers[2](['new'])
    answers[0](['old'])
    await Promise.all([first, last])
    expect([list.records.value, list.state.value]).toEqual([['new'], 'end'])
  })
})

describe('a loaded value', () => {
  it.each([[0, 'ready'], [[], 'empty'], [undefined, 'empty'], [refusal, 'failed']])('%j is %s', async (answer, state) => {
    const value = useLoad(async () => answer === refusal ? Promise.reject(answer) : answer)
    expect(value.state.value).toBe('loading')
    await value.load()
    expect(value.state.value).toBe(state)
  })

  it('stays empty while it is loaded again, but not for another query, nor after a failure', async () => {
    const fetch = vi.fn(async () => [])
    const filter = reactive({ name: '' })
    const value = useLoad(fetch, { query: () => filter })
    const seen = []
    for (const prepare of [() => {}, () => filter.name = 'a', () => fetch.mockRejectedValueOnce(refusal), () => {}]) {
      prepare()
      const loaded = value.load()
      seen.push(value.state.value)
      await loaded
    }
    expect(seen).toEqual(['loading', 'loading', 'empty', 'loading'])
  })

  it('is the latest answer', async () => {
    const { answers, call } = heldCall<string>()
    const { data, load } = useLoad(call)
    const loads = [load(), load()]
    answers[1]('new')
    answers[0]('old')
    await Promise.all(loads)
    expect(data.value).toBe('new')
  })
})

describe('an action', () => {
  it('runs one at a time, tells the success after the answer, and is free after a failure', async () => {
    const { answers, call } = heldCall<boolean>()
    const { run } = useAction()
    await expect(run(() => Promise.reject(refusal), { success: '好了' })).rejects.toBe(refusal)
    const taps = [run(call, { success: '好了' }), run(call)]
    expect(answers).toHaveLength(1)
    expect(toast).not.toHaveBeenCalled()
    answers[0](true)
    expect(await Promise.all(taps)).toEqual([true, undefined])
    expect(vi.mocked(toast).mock.calls).toEqual([['好了']])
  })

  it.each([
    { agrees: false, done: true, steps: [] },
    { agrees: true, done: false, steps: ['call', '没成'] },
    { agrees: true, done: true, steps: ['call', '好了', 'after'] },
  ])('confirmed $agrees, done $done', async ({ agrees, done, steps }) => {
    const seen: string[] = []
    vi.mocked(confirm).mockResolvedValue(agrees)
    vi.mocked(toast).mockImplementation(text => void seen.push(text))
    await useAction().run(() => seen.push('call') && done, { ask: '确定？', success: '好了', refused: '没成', after: () => seen.push('after') })
    expect(seen).toEqual(steps)
  })
})

it('a tap waits 8 seconds for a question and asks it once more, but waits for a write to its end', async () => {
  vi.useFakeTimers()
  const { answers, call } = heldCall<void>()
  const question = useQuestion(call)
  const write = { loading: ref(true) }
  question.load()
  const failed = vi.fn()
  whenCurrent([question], [write]).then(failed)
  const handy = vi.fn()
  awaitBriefly([question]).then(handy)
  await vi.advanceTimersByTimeAsync(7999)
  expect(handy).toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2000)
  expect(answers).toHaveLength(1)
  write.loading.value = false
  await vi.advanceTimersByTimeAsync(7999)
  expect([answers.length, failed.mock.calls.length]).toEqual([2, 0])
  await vi.advanceTimersByTimeAsync(1)
  expect(failed).toHaveBeenCalledWith([question])
})

it('a tap that asks for one answer again waits for another one that is asked anew meanwhile', async () => {
  const { answers, call } = heldCall<void>()
  const lines = useQuestion(call)
  const offers = useQuestion(vi.fn(call).mockRejectedValueOnce(refusal))
  await offers.load()
  const missing = whenCurrent([lines, offers])
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  lines.load()
  answers[0]()
  await new Promise(resolve => setTimeout(resolve))
  answers[1]()
  expect(await missing).toEqual([])
})

it('a form edits a copy, and is sent only when its record is there and no rule refuses', async () => {
  const record = { name: '', tags: ['a'] }
  const loaded = ref(false)
  const send = vi.fn()
  const { values, reset, submit } = useForm(() => ({ name: '新', tags: [] as string[] }), {
    ready: () => loaded.value,
    rules: ({ name, tags }) => [!name && '名称', tags.length < 2 && '标签'],
  })
  await submit(send)
  loaded.value = true
  reset(record)
  vi.stubGlobal('getCurrentPages', () => [])
  const picture = heldCall<void>()
  const upload = noteTransfer(picture.call())
  await submit(send)
  picture.answers[0]()
  await upload
  await submit(send)
  values.name = '土豆'
  values.tags.push('b')
  await submit(send)
  expect(vi.mocked(toast).mock.calls.flat()).toEqual(['数据尚未加载，请稍后重试', '图片上传中...', '名称'])
  expect(send.mock.calls).toEqual([[{ name: '土豆', tags: ['a', 'b'] }]])
  expect(record.tags).toEqual(['a'])
})

it.each([
  ['from another page', ['hide', 'show'], 1],
  ['with the whole app', ['away', 'hide', 'back', 'show'], 0],
  ['with the whole app, on another day', ['away', 'hide', 'midnight', 'back', 'show'], 1],
  ['from a page that a notification opened meanwhile', ['away', 'hide', 'hide', 'back', 'show'], 1],
])('the first show is no return; coming back %s: %j', (_, steps, returns) => {
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 23, 59) })
  const action = vi.fn()
  effectScope().run(() => onReturn(action))
  const events: Record<string, () => void> = {
    ...hooks,
    away: () => app.inFront = false,
    back: () => app.inFront = true,
    midnight: () => vi.setSystemTime(new Date(2026, 4, 2)),
  }
  for (const step of ['show', ...steps])
    events[step]()
  expect(action).toHaveBeenCalledTimes(returns)
})

it.each([
  ['ends at the next return', false, 1],
  ['stays when the part that would end it had gone', true, 0],
])('a page that was left before its work was done %s', (_, isGone, ends) => {
  vi.stubGlobal('getCurrentPages', () => [])
  const part = effectScope()
  const { leave } = part.run(usePage)!
  hooks.hide()
  if (isGone)
    part.stop()
  const end = vi.fn()
  leave(end)
  hooks.show()
  expect(end).toHaveBeenCalledTimes(ends)
})

it('a pull-down ends although a reload fails', async () => {
  vi.stubGlobal('uni', { stopPullDownRefresh: vi.fn() })
  usePullDown(() => Promise.reject(refusal))
  await hooks.pullDown()
  expect(uni.stopPullDownRefresh).toHaveBeenCalledOnce()
})

it('timers end with their page, also those that a late answer starts', () => {
  vi.useFakeTimers()
  const page = effectScope()
  const timers = page.run(useTimers)!
  const tick = vi.fn()
  timers.every(100, tick)
  vi.advanceTimersByTime(250)
  page.stop()
  timers.after(100, tick)
  vi.advanceTimersByTime(1000)
  expect(tick).toHaveBeenCalledTimes(2)
})

it('a count-down follows the clock through a sleep, and ends once', () => {
  vi.useFakeTimers()
  const deadline = Date.now() + 60_000
  const ended = vi.fn()
  const seconds = effectScope().run(() => useCountDown(() => deadline, ended))!
  vi.setSystemTime(Date.now() + 50_000)
  vi.advanceTimersByTime(1000)
  expect([seconds.value, ended.mock.calls.length]).toEqual([9, 0])
  vi.advanceTimersByTime(60_000)
  expect([seconds.value, ended.mock.calls.length]).toEqual([0, 1])
})

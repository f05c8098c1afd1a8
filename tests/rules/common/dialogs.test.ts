import { beforeEach, expect, it, vi } from 'vitest'
import { confirm, coverScreen, notice, toast } from '@/platform/dialogs'

vi.hoisted(() => vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 16)))

/** What the screen shows, in order; "-" where a cover ends. */
const seen: (string | undefined)[] = []
const show = ({ title, content }: { title?: string, content?: string }) => void seen.push(content ?? title)

let answer: ReturnType<typeof setTimeout>

beforeEach(() => {
  vi.useFakeTimers()
  seen.length = 0
  vi.stubGlobal('uni', {
    showLoading: show,
    hideLoading: () => seen.push('-'),
    showToast: show,
    // As in a browser, the answer goes to the dialog that was shown last.
    showModal(options: UniApp.ShowModalOptions) {
      show(options)
      clearTimeout(answer)
      answer = setTimeout(() => options.complete?.({ confirm: true }), 1000)
    },
  })
})

const pass = (ms = 500) => vi.advanceTimersByTimeAsync(ms)

it('each question gets its answer, and a message that waits is told once', async () => {
  const answers = Promise.all([confirm('删除？'), notice('网络异常'), notice('网络异常'), confirm('继续？')])
  await pass(3000)
  expect(await answers).toEqual([true, undefined, undefined, true])
  expect(seen).toEqual(['删除？', '网络异常', '继续？'])
})

it('a cover makes room for a question, and ends only if nothing has taken its place', async () => {
  const first = coverScreen('保存中')
  const second = coverScreen('提交中')
  first()
  await pass()
  confirm('继续？')
  await pass(1500)
  second()
  await pass()
  expect(seen.splice(0)).toEqual(['保存中', '提交中', '-', '继续？', '提交中', '-'])

  notice('网络异常')
  await pass()
  const late = coverScreen('加载中')
  await pass()
  expect(seen.splice(0)).toEqual(['网络异常'])
  await pass()
  expect(seen.splice(0)).toEqual(['加载中'])
  late()

  const third = coverScreen('打开中')
  toast('打不开')
  third()
  await pass()
  expect(seen).toEqual(['打开中', '打不开'])
})

it('a cover comes back after a message that has taken its place, as when the app goes to the background', async () => {
  const end = coverScreen('提交中')
  await pass()
  toast('已经在后台运行')
  await pass(1500)
  toast('正在提交，请稍候')
  await pass(1500)
  expect(seen).toEqual(['提交中', '已经在后台运行', '正在提交，请稍候'])
  await pass(1000)
  end()
  await pass()
  expect(seen.slice(3)).toEqual(['提交中', '-'])
})

it('a user who has been let go is not held again after a message', async () => {
  const end = coverScreen('提交中')
  await pass(10_100)
  toast('正在处理，请稍候')
  await pass(2500)
  end()
  await pass()
  expect(seen).toEqual(['提交中', '提交中', '正在处理，请稍候'])
})

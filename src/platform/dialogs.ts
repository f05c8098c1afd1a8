import { sleep } from '@/models/common/throttle'
import { onPhone } from './runtime'

const GREEN = '#07a35a'
const GREY = '#646a73'

interface ToastOptions { icon?: 'none' | 'success' | 'error', duration?: number, position?: 'bottom' }

/** Milliseconds for which the user is held: whoever waits in vain can leave then. */
const HELD = 10_000

let latest: { title: string, options: ToastOptions, end: number } | undefined

/** A short message that leaves by itself. */
export function toast(title: string, options: ToastOptions = {}) {
  const { duration = 2000 } = options
  uni.showToast({ title, icon: 'none', ...options, duration })
  latest = { title, options, end: Date.now() + duration }
}

/** Shows the latest message for the rest of its time: a phone hides it when its page closes. */
export function repeatToast() {
  const duration = latest ? latest.end - Date.now() : 0
  if (onPhone && duration > 0)
    toast(latest!.title, { ...latest!.options, duration })
}

/** What a browser says to a tap on something that only a phone can do. */
export function tellNeedsApp() {
  toast('此功能需要在App中使用')
}

/** A message that the user puts away; completes when they have. */
export function notice(content: string, options: { title?: string, confirmText?: string } = {}): Promise<void> {
  return new Promise(resolve => uni.showModal({ content, confirmText: '知道了', confirmColor: GREEN, showCancel: false, ...options, complete: () => resolve() }))
}

export function confirm(content: string, options: { title?: string, confirmText?: string, cancelText?: string } = {}): Promise<boolean> {
  return new Promise(resolve => uni.showModal({
    content,
    cancelText: '取消',
    confirmText: '确定',
    confirmColor: GREEN,
    cancelColor: GREY,
    ...options,
    success: ({ confirm }) => resolve(confirm),
    fail: () => resolve(false),
  }))
}

/** Lets the user pick one of a few texts; the index, or undefined when they pick none. */
export function choose(itemList: string[]): Promise<number | undefined> {
  return new Promise(resolve => uni.showActionSheet({ itemList, success: ({ tapIndex }) => resolve(tapIndex), fail: () => resolve(undefined) }))
}

/** Covers the screen while the work runs, and uncovers it whatever comes of it. */
export async function withLoading<T>(title: string, work: () => Promise<T>): Promise<T> {
  const uncover = coverScreen(title)
  try {
    return await work()
  }
  finally {
    await uncover()
  }
}

/** Covers the screen until the function that it returns is called. */
export function coverScreen(title: string): () => Promise<void> {
  uni.showLoading({ title, mask: true })
  latest = undefined
  const opening = setTimeout(() => latest || uni.showLoading({ title, mask: false }), HELD)
  // In the background, a browser's tab draws nothing until the user is back.
  const appeared = Promise.race([sleep(80).then(drawn), sleep(1000)])
  return async () => {
    clearTimeout(opening)
    // A toast has taken the cover's place.
    if (latest)
      return
    await appeared
    uni.hideLoading()
    // The runtime hides the cover a little later, and would hide a toast that is shown before that too.
    await sleep(20)
  }
}

/** Completes once a browser has drawn what is on the page now. Its runtime may never remove a cover that is hidden before that. */
async function drawn() {
  if (!onPhone)
    await new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))
}

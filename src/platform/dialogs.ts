import { sleep } from '@/models/common/throttle'
import { onPhone } from './runtime'

const GREEN = '#07a35a'
const GREY = '#646a73'

interface ToastOptions { icon?: 'none' | 'success' | 'error', duration?: number, position?: 'bottom' }

interface Cover {
  title: string
  /** Set while it lies over the screen. */
  appeared?: Promise<unknown>
  /** Until when the user is held. */
  end: number
}

/** Beside an icon, a phone shows one line of so many characters and cuts off the rest. */
const FITS_ICON = 7

/** Milliseconds for which the user is held: whoever waits in vain can leave then. */
const HELD = 10_000

/** The runtime shows one thing at a time in the middle of the screen: the latest message, or the newest cover. */
let latest: { title: string, options: ToastOptions, end: number } | undefined
let cover: Cover | undefined
let isAsking = false
let isOdd = false

/** A short message that leaves by itself. A cover whose work goes on comes back after it. */
export function toast(title: string, options: ToastOptions = {}) {
  const { duration = 2000 } = options
  // A browser gives a second message time of its own only if its duration differs.
  isOdd = !isOdd
  const icon = onPhone && title.length > FITS_ICON ? 'none' : options.icon ?? 'none'
  uni.showToast({ title, ...options, icon, duration: duration + Number(isOdd) })
  latest = { title, options, end: Date.now() + duration }
  if (!cover)
    return
  cover.appeared = undefined
  // By the clock, a timer may end a millisecond early.
  setTimeout(coverAgain, duration + 1)
}

function coverAgain() {
  if (cover && !cover.appeared && !isAsking && Date.now() >= (latest?.end ?? 0))
    lay(cover)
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

/** Ends when the latest system dialog has been answered. */
let turn: Promise<unknown> = Promise.resolve()
/** By text, the messages that the user hasn't put away yet. */
const unread = new Map<string, Promise<void>>()

/** One system dialog after the other: in a browser, a second one takes the place of the first, whose answer then never comes. */
function inTurn<Answer>(show: () => Promise<Answer>): Promise<Answer> {
  const answer = turn.then(() => uncovered(show))
  turn = answer
  return answer
}

/** No cover lies over the screen while the user is asked for something. */
async function uncovered<Answer>(show: () => Promise<Answer>): Promise<Answer> {
  isAsking = true
  const lifted = cover
  if (lifted?.appeared) {
    await lifted.appeared
    lifted.appeared = undefined
    uni.hideLoading()
  }
  const start = Date.now()
  const answer = await show()
  isAsking = false
  // The user has had that time.
  if (cover)
    cover.end += Date.now() - start
  // Work that a "no" ends has ended by then.
  setTimeout(coverAgain)
  return answer
}

function ask(options: UniApp.ShowModalOptions): Promise<boolean> {
  return inTurn(() => new Promise(resolve => uni.showModal({ confirmColor: GREEN, ...options, complete: (answer?: { confirm?: boolean }) => resolve(!!answer?.confirm) })))
}

/** A message that the user puts away; completes when they have. What they still have to read isn't told twice. */
export function notice(content: string, options: { title?: string, confirmText?: string } = {}): Promise<void> {
  const read = unread.get(content) ?? ask({ content, confirmText: '知道了', showCancel: false, ...options }).then(() => void unread.delete(content))
  unread.set(content, read)
  return read
}

export function confirm(content: string, options: { title?: string, confirmText?: string, cancelText?: string } = {}): Promise<boolean> {
  return ask({ content, cancelText: '取消', confirmText: '确定', cancelColor: GREY, ...options })
}

/** Lets the user pick one of a few texts; the index, or undefined when they pick none. */
export function choose(itemList: string[]): Promise<number | undefined> {
  return inTurn(() => new Promise(resolve => uni.showActionSheet({ itemList, success: ({ tapIndex }) => resolve(tapIndex), fail: () => resolve(undefined) })))
}

/** Declines the open question of a page that a browser is leaving, and closes its open picture. */
export function decline() {
  const buttons = [...document.querySelectorAll<HTMLElement>('.uni-modal__btn_default, .uni-actionsheet__action > .uni-actionsheet__cell')]
  // The page has closed by then: its answer to a "no" could be a further step back.
  for (const button of buttons.filter(button => button.getClientRects().length))
    setTimeout(() => button.click())
  uni.closePreviewImage({ fail: () => {} })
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
  const own: Cover = { title, end: Date.now() + HELD }
  cover = own
  latest = undefined
  if (!isAsking)
    lay(own)
  return async () => {
    // A message or a newer cover may take this one's place, also while it appears.
    if (cover === own)
      await own.appeared
    if (cover !== own)
      return
    cover = undefined
    if (!own.appeared)
      return
    uni.hideLoading()
    // The runtime hides the cover a little later, and would hide a toast that is shown before that too.
    await sleep(20)
  }
}

function lay(own: Cover) {
  const { title } = own
  const held = own.end - Date.now()
  uni.showLoading({ title, mask: held > 0 })
  // In the background, a browser's tab draws nothing until the user is back.
  const appeared = Promise.race([sleep(80).then(drawn), sleep(3000)])
  own.appeared = appeared
  if (held > 0)
    setTimeout(() => cover?.appeared === appeared && uni.showLoading({ title, mask: false }), held)
}

/** Completes once a browser has drawn what is on the page now: its runtime may never remove a cover that is hidden before that. */
async function drawn() {
  if (!onPhone)
    await new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))
}

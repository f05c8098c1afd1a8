/** Milliseconds without a scroll event after which the list rests. */
const PAUSE = 150

/**
 * Keeps what is read in place while a newer row of a `TurnedList` grows. Most browsers see to that by themselves; iPhones before
 * iOS 27 don't. It runs on the view's side, and `mark` stands among the rows.
 */
export function holdPlace(mark: HTMLElement): (() => void) | undefined {
  if (CSS.supports('overflow-anchor', 'auto'))
    return undefined
  const scroller = mark.closest('.uni-scroll-view')!
  const rows = mark.parentElement!
  let held: { row: Element, height: number } | undefined
  let ownScrollTop: number | undefined
  let pause: ReturnType<typeof setTimeout> | undefined

  /** How far a row reaches up from the list's lower edge on the screen. */
  const heightOf = (row: Element) => scroller.getBoundingClientRect().bottom - row.getBoundingClientRect().top

  /** Takes hold of the newest row in sight. Those out of sight aren't looked into: they may not have been laid out. */
  function hold() {
    let row: Element | undefined = scroller.scrollTop > 0 ? rows : undefined
    while (row && !row.matches('.u-turned'))
      row = [...row.children].find(each => heightOf(each) > 0)
    held = row && { row, height: heightOf(row) }
  }

  /** A correction would stop a list that is still moving. */
  function onScroll() {
    if (scroller.scrollTop === ownScrollTop)
      return
    held = undefined
    clearTimeout(pause)
    pause = setTimeout(hold, PAUSE)
  }

  const observer = new ResizeObserver(() => {
    if (!held?.row.isConnected)
      return
    scroller.scrollTop += heightOf(held.row) - held.height
    ownScrollTop = scroller.scrollTop
  })
  observer.observe(rows)
  scroller.addEventListener('scroll', onScroll, { passive: true })
  return () => {
    clearTimeout(pause)
    observer.disconnect()
    scroller.removeEventListener('scroll', onScroll)
  }
}

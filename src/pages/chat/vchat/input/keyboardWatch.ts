import { isVerticalSwipe, ViewportWatch } from '../../../../models/chat/viewportWatch'

/** Watches the web view for the keyboard and for swipes that should close it. It runs on the view's side. */
export function watchKeyboard(report: (event: string, pixels?: number) => void) {
  const { visualViewport: viewport } = window
  const measure = () => viewport ? { gap: Math.round(innerHeight - viewport.height), offsetTop: viewport.offsetTop, scale: viewport.scale } : undefined
  const watch = new ViewportWatch(measure, {
    rjsReportVpFix: shift => report('shift', shift),
    rjsKbFallback: gap => report('opened', gap),
    rjsKbClosed: () => report('closed'),
  })
  let isOpen = false
  let start: Touch | undefined

  const onChange = () => watch.onChange()
  const onTouchStart = ({ touches }: TouchEvent) => start = touches[0]

  function onTouchMove({ touches, target }: TouchEvent) {
    if (!isOpen || !start || /^(?:TEXTAREA|INPUT)$/.test((target as Element).tagName))
      return
    if (isVerticalSwipe(touches[0].clientX - start.clientX, touches[0].clientY - start.clientY)) {
      start = undefined
      report('swipe')
    }
  }

  // The list keeps its touches to itself: they are caught on their way down.
  const early = { passive: true, capture: true }
  viewport?.addEventListener('resize', onChange)
  viewport?.addEventListener('scroll', onChange)
  window.addEventListener('touchstart', onTouchStart, early)
  window.addEventListener('touchmove', onTouchMove, early)

  return {
    setHeight(height: number) {
      isOpen = height > 0
      watch.onKeyboardHeight(height)
    },
    stop() {
      viewport?.removeEventListener('resize', onChange)
      viewport?.removeEventListener('scroll', onChange)
      window.removeEventListener('touchstart', onTouchStart, early)
      window.removeEventListener('touchmove', onTouchMove, early)
    },
  }
}

/** What the web view knows of its visible area. */
export interface Viewport {
  /** The pixels of the window that are not visible. */
  gap: number
  offsetTop: number
  scale: number
}

export interface ViewportReports {
  /** The visible area was pushed up: the screen must move down by `shift` pixels. */
  rjsReportVpFix: (shift: number) => void
  /** A keyboard has opened that the platform didn't report. */
  rjsKbFallback: (height: number) => void
  rjsKbClosed: () => void
}

/** A smaller gap is a browser's bar, not a keyboard. */
const NO_KEYBOARD = 100
const JITTER = 3
const PLATFORM_DELAY = 400

/** Finds from the visible area what the platform's keyboard events miss. */
export class ViewportWatch {
  private keyboard = 0
  private previousGap = 0
  private shift = 0
  private missingReported = false
  private largestGap = 0

  constructor(private readonly measure: () => Viewport | undefined, private readonly reports: ViewportReports) {}

  onKeyboardHeight(height: number) {
    const { gap = 0, offsetTop = 0 } = this.measure() ?? {}
    this.keyboard = height
    // Reset when the keyboard closes too: browsers never report one, and need the fallback at each opening.
    this.missingReported = false
    if (height > 0)
      this.onChange()
    else if (offsetTop <= 0 && gap <= NO_KEYBOARD)
      this.unshift()
  }

  onChange() {
    const viewport = this.measure()
    if (!viewport || viewport.scale > 1.02)
      return
    const { gap, offsetTop } = viewport
    if (gap <= NO_KEYBOARD)
      return this.onUncovered()
    const growth = gap - this.previousGap
    const offset = Math.max(0, Math.round(offsetTop))
    this.previousGap = gap
    if (growth > JITTER)
      this.onGrowth(viewport)
    else
      this.shiftTo(growth < -JITTER ? offset : Math.max(this.shift, offset))
  }

  private onUncovered() {
    if (this.keyboard > 0 && this.previousGap > NO_KEYBOARD)
      this.reports.rjsKbClosed()
    this.unshift()
    this.previousGap = 0
  }

  private onGrowth({ gap, offsetTop }: Viewport) {
    if ((offsetTop > 5 || gap > 200) && this.keyboard <= 0 && !this.missingReported) {
      this.missingReported = true
      this.largestGap = 0
      setTimeout(() => this.reportMissing(), PLATFORM_DELAY)
    }
    this.largestGap = Math.max(this.largestGap, gap)
    if (offsetTop > 0)
      this.shiftTo(Math.max(this.shift, this.keyboard))
  }

  private reportMissing() {
    if (this.keyboard > 0)
      return
    if ((this.measure()?.gap ?? 0) > NO_KEYBOARD)
      this.reports.rjsKbFallback(this.largestGap)
    else
      this.missingReported = false
  }

  private unshift() {
    if (this.shift > 0)
      this.previousGap = 0
    this.shiftTo(0)
  }

  private shiftTo(shift: number) {
    if (shift !== this.shift)
      this.reports.rjsReportVpFix(this.shift = shift)
  }
}

export function isVerticalSwipe(dx: number, dy: number): boolean {
  return Math.abs(dy) > 12 && Math.abs(dy) > Math.abs(dx)
}

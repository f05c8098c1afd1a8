import type { App } from 'vue'
import { last } from '@/models/common/lists'
import { Action } from '@/models/tracking/trackingCodes'
import { pageFields, pagePosition, periodSince, submitEventData, trackStay, trackView } from '@/utils/tracking/hotTapUtils'

const STAY_EVERY = 5000
const RESTS_AFTER = 5000

/** When each page that is shown was entered. */
const entered = new WeakMap<object, number>()
let lastScroll = 0
let lastStay = 0
let restTimer: ReturnType<typeof setTimeout> | undefined

/** Records the views and stays of every page; pages need no code for it. */
export function installPageTracking(app: App) {
  app.mixin({
    onShow() {
      if (this.$mpType === 'page')
        entered.set(this, Date.now())
    },
    onHide() {
      leave(this)
    },
    onUnload() {
      leave(this)
    },
    onPageScroll: pageScrollHandle,
  })
}

/** For the scroll event of lists that scroll inside a page. */
export function pageScrollHandle() {
  lastScroll = Date.now()
  restTimer ??= setTimeout(trackRest, RESTS_AFTER)
  if (lastScroll - lastStay > STAY_EVERY) {
    lastStay = lastScroll
    trackStay(pagePosition(), pageStay())
  }
}

/** The time spent on the page on top so far, for a record. */
export function pageStay() {
  return periodSince(entered.get(last(getCurrentPages())!) ?? Date.now())
}

/** One timer serves a whole scroll: it starts again while the list still moves. */
function trackRest() {
  const rest = lastScroll + RESTS_AFTER - Date.now()
  restTimer = rest > 0 ? setTimeout(trackRest, rest) : undefined
  if (!restTimer)
    trackView(pagePosition(), pageStay())
}

/** The stay on a page that was hidden before it closed is recorded already. */
function leave(page: object) {
  const since = entered.get(page)
  if (!since)
    return
  entered.delete(page)
  clearTimeout(restTimer)
  restTimer = undefined
  lastStay = 0
  submitEventData({ ...pageFields(page), ...periodSince(since), actionType: Action.View })
}

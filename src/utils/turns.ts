/**
 * Spreads the drawing of a long list over frames, so that scrolling stays smooth. Rows queue up to be drawn or to be
 * cleared away; each frame works on the queues for a few milliseconds, drawing first.
 *
 * On a slow device, rows that fly past are not worth drawing: while rows queue up in quick succession and frames are
 * slow, nothing is drawn until the scrolling eases. Most of those rows have left the queue by then.
 */
import { nextTick } from 'vue'

type Action = () => void

// All in milliseconds.
const FRAME_BUDGET = 6
/** A frame that draws takes longer than this on a slow device. */
const SLOW_FRAME = 30
/** Rows that come closer together than this are flying past. */
const FLYING_GAP = 60
/** Scrolling has stopped when no row came for this long. */
const STOPPED_GAP = 250

const toDraw = new Set<Action>()
const toClear = new Set<Action>()
let isRunning = false
/** Running averages: how long a frame takes that draws, and how long it is from one row to the next. */
let frameTime = 0
let rowGap = STOPPED_GAP
let lastRowAt = 0
/** When the last frame began, if it drew. */
let drewAt = 0

/** On phones the script runs outside the web view, where `requestAnimationFrame` is missing. */
const nextFrame = (draw: Action) => typeof requestAnimationFrame === 'function' ? requestAnimationFrame(draw) : setTimeout(draw, 16)

/** Draws a row in one of the next frames; returns the function that takes it out of the queue. */
export function drawInTurn(draw: Action): Action {
  const now = Date.now()
  rowGap += (Math.min(now - lastRowAt, STOPPED_GAP) - rowGap) / 4
  lastRowAt = now
  return enqueue(toDraw, draw)
}

/** Clears away a row that is far from the screen once nothing is to be drawn; returns the function that takes it out of the queue. */
export const clearInTurn = (clear: Action) => enqueue(toClear, clear)

function enqueue(queue: Set<Action>, action: Action): Action {
  queue.add(action)
  if (!isRunning)
    nextFrame(workOneFrame)
  isRunning = true
  return () => queue.delete(action)
}

const nextQueue = () => [toDraw, toClear].find(({ size }) => size)
const isFlying = (now: number) => rowGap < FLYING_GAP && now - lastRowAt < STOPPED_GAP

async function workOneFrame() {
  const start = Date.now()
  if (drewAt)
    frameTime += (start - drewAt - frameTime) / 2
  drewAt = 0
  if (frameTime > SLOW_FRAME && isFlying(start))
    return setTimeout(workOneFrame, FLYING_GAP)
  if (toDraw.size)
    drewAt = start
  for (let queue = nextQueue(); queue && Date.now() - start < FRAME_BUDGET; queue = nextQueue()) {
    // Rows wait in the order in which they came near the screen: those in the middle are on it.
    const action = [...queue][Math.floor(queue.size / 2)]
    queue.delete(action)
    action()
    await nextTick()
  }
  // One more frame after the last drawing measures how long that took.
  isRunning = drewAt > 0 || nextQueue() !== undefined
  if (isRunning)
    nextFrame(workOneFrame)
}

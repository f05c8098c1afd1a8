const FRAME = 16
/** Milliseconds from turn to turn on a device that makes nothing of what flies past. */
const SLOW = 50
/** What flies past comes in quicker succession than this, and has stopped when nothing came for a while. */
const FLIES = 60
const STOPPED = 250

const waiting = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined
let pace = 0
let lastTurn = 0
let succession = STOPPED
let lastCome = 0

/** Runs actions one a frame, so that no frame takes long; what is returned takes an action back that still waits. */
export function inTurn(action: () => void): () => void {
  const now = Date.now()
  succession += (Math.min(now - lastCome, STOPPED) - succession) / 4
  lastCome = now
  waiting.add(action)
  timer ??= setTimeout(nextTurn, FRAME)
  return () => waiting.delete(action)
}

export const isSlowDevice = () => pace > SLOW

function nextTurn() {
  const now = Date.now()
  if (lastTurn)
    pace += (now - lastTurn - pace) / 2
  const waits = isSlowDevice() && succession < FLIES && now - lastCome < STOPPED
  // Lines wait in the order in which they came near the screen: those in the middle are on it.
  const action = waits ? undefined : [...waiting][waiting.size >> 1]
  lastTurn = action ? now : 0
  if (action)
    waiting.delete(action)
  timer = action || waiting.size ? setTimeout(nextTurn, FRAME) : undefined
  action?.()
}

import { nextTick } from 'vue'

type Action = () => void

/** Milliseconds that the actions of one frame may take together. */
const BUDGET = 6
/** Milliseconds of a frame with an action on a device that draws nothing of what flies past. */
const SLOW = 30
/** What flies past comes in quicker succession than this, and has stopped when nothing came for a while. */
const FLIES = 60
const STOPPED = 250

const drawing = new Set<Action>()
const clearing = new Set<Action>()
let running = false
let pace = 0
let lastDraw = 0
let succession = STOPPED
let lastCome = 0

/** The phones' script has no frames of its own. */
const nextFrame = (draw: Action) => typeof requestAnimationFrame === 'function' ? requestAnimationFrame(draw) : setTimeout(draw, 16)

/** Draws part of a long page in one of the next frames, so that no frame takes long; what is returned takes it back. */
export function drawInTurn(draw: Action): Action {
  const now = Date.now()
  succession += (Math.min(now - lastCome, STOPPED) - succession) / 4
  lastCome = now
  return wait(drawing, draw)
}

/** Clears away what is far from the screen, as soon as nothing is to be drawn; what is returned takes it back. */
export const clearInTurn = (clear: Action) => wait(clearing, clear)

function wait(actions: Set<Action>, action: Action): Action {
  actions.add(action)
  if (!running)
    nextFrame(takeTurn)
  running = true
  return () => actions.delete(action)
}

const next = () => [drawing, clearing].find(({ size }) => size)

async function takeTurn() {
  const start = Date.now()
  if (lastDraw)
    pace += (start - lastDraw - pace) / 2
  lastDraw = 0
  if (pace > SLOW && succession < FLIES && start - lastCome < STOPPED)
    return setTimeout(takeTurn, FLIES)
  if (drawing.size)
    lastDraw = start
  for (let actions = next(); actions && Date.now() - start < BUDGET; actions = next()) {
    // Rows wait in the order in which they came near the screen: those in the middle are on it.
    const action = [...actions][actions.size >> 1]
    actions.delete(action)
    action()
    await nextTick()
  }
  running = lastDraw > 0 || next() !== undefined
  if (running)
    nextFrame(takeTurn)
}

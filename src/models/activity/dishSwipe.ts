/** Distances that a finger moves, in pixels. */
const MOST_ACROSS = 20
const UP_TO_OPEN = 80
const DOWN_TO_CLOSE = 180

/** Whether a dish's details are open after a finger has moved so far from where it started. */
export function detailsAfterMove(open: boolean, across: number, down: number): boolean {
  if (Math.abs(across) >= MOST_ACROSS)
    return open
  return open ? down <= DOWN_TO_CLOSE : -down > UP_TO_OPEN
}

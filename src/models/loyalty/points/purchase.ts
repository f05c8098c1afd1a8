/** Points per yuan, until the backend has told its rate. */
export const USUAL_RATE = 79
export const FIXED_YUAN = [2, 10, 20, 50, 100, 200, 500]

const LEAST_YUAN = 2
const MOST_YUAN = 99999

/** The whole yuan that a typed amount pays. */
export function heldYuan(text: string): number {
  return Math.min(Math.max(Math.trunc(Number(text)) || 0, LEAST_YUAN), MOST_YUAN)
}

/** Rounded to six places, which leaves out the noise of binary fractions. */
export function pointsFor(yuan: number, rate: number): number {
  return Number((yuan * rate).toFixed(6))
}

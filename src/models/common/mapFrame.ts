export interface Point {
  latitude: number
  longitude: number
}

/** The share of a panel that stays free on each side, for the markers and their labels. */
const MARGIN = 0.25

/** Where points stand on a panel that frames them all, north up: in percent from its left and its top. */
export function framed(points: Point[]): { x: number, y: number }[] {
  const across = spread(points.map(({ longitude }) => longitude))
  const down = spread(points.map(({ latitude }) => -latitude))
  return points.map((_, n) => ({ x: across[n], y: down[n] }))
}

function spread(values: number[]): number[] {
  const least = Math.min(...values)
  const range = Math.max(...values) - least
  return values.map(value => 100 * (range ? MARGIN + (1 - 2 * MARGIN) * (value - least) / range : 0.5))
}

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

/** The map of a small phone, in pixels. */
const MAP = { width: 300, height: 185 }
/** Some streets around a single point. */
const CLOSEST = 16
const WIDEST = 3

/** The centre and the zoom level with which a phone's map shows all points: it can't frame them by itself. */
export function overview(points: Point[]): Point & { scale: number } {
  const east = extent(points.map(({ longitude }) => longitude))
  const north = extent(points.map(({ latitude }) => latitude))
  // At level 0 the earth is 256 pixels wide, and each level doubles that. Away from the equator, a degree to the north is longer than one to the east.
  const level = (degrees: number, pixels: number) => Math.log2((1 - 2 * MARGIN) * pixels / degrees * 360 / 256)
  const fitting = Math.min(level(east.range, MAP.width), level(north.range / Math.cos(north.middle * Math.PI / 180), MAP.height))
  return { latitude: north.middle, longitude: east.middle, scale: Math.max(WIDEST, Math.min(CLOSEST, Math.floor(fitting))) }
}

function spread(values: number[]): number[] {
  const { least, range } = extent(values)
  return values.map(value => 100 * (range ? MARGIN + (1 - 2 * MARGIN) * (value - least) / range : 0.5))
}

function extent(values: number[]) {
  const least = Math.min(...values)
  const range = Math.max(...values) - least
  return { least, range, middle: least + range / 2 }
}

import type { Code } from '../../common/codes'
import type { RaffleDraw } from './account'
import type { GoodsDraw } from './paradise'
import { isSet } from '../../common/codes'

const SECTORS = 6
export const SECTOR_ANGLE = 360 / SECTORS
/** Milliseconds. */
export const SPIN_LASTS = 4000

const EXTRA_TURNS = 8 * 360
const DRAW_FAILED = '抽奖出错了，再试一次吧！'

export interface Sector {
  /** Empty for a sector that wins nothing. */
  key: Code
  name: string
  picture?: string | null
  points?: number | null
}

/** What the backend has drawn, for either wheel. */
export type Draw
  = | { won: true, key?: Code | null, announcement?: string }
  /** `excuse` is told when the wheel has no sector for winning nothing. */
    | { won: false, excuse: string }

const FILLER: Sector = { key: '', name: '谢谢参与' }

/** Six sectors: fillers stand between the first prizes. */
export function fillProductList(prizes: Sector[]): Sector[] {
  const fillers = Math.max(SECTORS - prizes.length, 0)
  const mixed = Array.from({ length: fillers }, (_, n) => n < prizes.length ? [prizes[n], FILLER] : [FILLER]).flat()
  return [...mixed, ...prizes.slice(fillers, SECTORS)]
}

/** The sector at which the wheel stops, if it has one for the draw. */
export function findProductIndex(sectors: Sector[], draw: Draw): number | undefined {
  if (draw.won && !isSet(draw.key))
    return undefined
  const wanted = String(draw.won ? draw.key : FILLER.key)
  const index = sectors.findIndex(({ key }) => String(key) === wanted)
  return index < 0 ? undefined : index
}

/** Ends the present turn, adds eight, and brings the sector under the pointer. */
export function angleAfterSpin(angle: number, sector: number): number {
  return angle + (360 - angle % 360) + EXTRA_TURNS - SECTOR_ANGLE * sector
}

export function goodsDraw({ flag, productId, productName, msg }: GoodsDraw): Draw {
  if (!flag)
    return { won: false, excuse: msg || DRAW_FAILED }
  return { won: true, key: productId, announcement: productName ? `恭喜您获得${productName}（1份）` : undefined }
}

export function raffleDraw({ prizeId, prizeName, points }: RaffleDraw): Draw {
  if (!isSet(prizeId) && !prizeName)
    return { won: false, excuse: DRAW_FAILED }
  const greeting = Number(points) > 0 ? '恭喜您获得' : '再接再厉'
  return { won: true, key: prizeId, announcement: prizeName ? `${greeting}，${prizeName}!` : undefined }
}

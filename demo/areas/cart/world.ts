import type { World } from '../../world'
import type { Buyer } from '../account/world'
import type { Goods, Pack } from '../goods/world'
import { shortageText } from '../../../src/models/cart/cartLine'
import { Refusal } from '../../answer'

export interface Line {
  id: number
  goods: Goods
  pack: Pack
  amount: number
  /** The user who put the goods into the cart. */
  userCode: string
  /** 1 late-night goods, 2 ordinary ones. */
  bookProductSource: number
  /** Added by staff, and not merged into the cart yet. */
  waiting?: boolean
  /** 1: kept among the often bought. */
  setUse?: number
  /** Fields that the app sends with a new line, and expects back with it. */
  marks: Record<string, unknown>
}

/** What the platform keeps for one buyer. */
export interface Shelf {
  lines: Line[]
  /** Ids of the buyer's favourite products. */
  collected: Set<number>
  looked: Set<number>
  /** Norm ids with the amounts of the last month. */
  bought: Map<number, number>
  /** Goods that a unit asked for in its own words. */
  wishes: Wish[]
}

export interface Wish {
  id: number
  productName: string
  productNorm: string
  productGrade: string
  /** Absent until the platform has named a price. */
  truePrice?: number
  /** 1: the buyer accepts the price. */
  isMakeSure: number
}

export const REDUCTIONS = [
  { id: 1, fullNumber: 15000, subtractNumber: 1000 },
  { id: 2, fullNumber: 20000, subtractNumber: 3000 },
  { id: 3, fullNumber: 50000, subtractNumber: 8000 },
]

export function cartWorld() {
  return {
    shelves: new Map<string, Shelf>(),
    /** Search words by user, the latest first. */
    searches: new Map<string, string[]>(),
  }
}

/** The buyer's shelf; with a pick-up point, the one with their cart at that point. */
export function shelfOf(world: World, buyer: Buyer, storageCode?: string): Shelf {
  const key = [buyer.roleCode, buyer.relationCode, storageCode ?? []].flat().join(' ')
  if (!world.shelves.has(key))
    world.shelves.set(key, { ...newShelf(world, buyer), ...storageCode && { lines: [], wishes: [] } })
  return world.shelves.get(key)!
}

const FIRST_SHOP = 'R0001'
const SUB_SHOP = 'R0122'
const FIRST_UNIT = '101'

/**
 * Shops and units have bought before, and the first of each have something in their carts. Goods that block an order of
 * the whole cart lie in other carts: late-night goods beside ordinary ones in a sub-shop's, goods without an accepted
 * price in a second unit's.
 */
function newShelf(world: World, { roleCode, relationCode }: Buyer): Shelf {
  const known = roleCode !== 3 && relationCode
  const usual = known ? world.goods.filter((_, n) => n % 11 === 2).slice(0, 26) : []
  const line = (name: string, pack: number, amount: number, more: Partial<Line> = {}) => {
    const goods = world.goods.find(({ productName }) => productName.startsWith(name))!
    return newLine(world, goods, goods.normWeChartVo[pack], { amount, userCode: 'U13900000101', ...more })
  }
  const left: Record<string, () => Line[]> = {
    [FIRST_SHOP]: () => [
      line('普罗旺斯西红柿', 0, 12),
      line('黄心土豆', 1, 2),
      line('三黄鸡', 0, 3),
      line('鲜香菇', 0, 2),
      line('鸡枞菌', 0, 1),
      line('圆包菜', 0, 6, { waiting: true }),
      line('老姜', 0, 2, { waiting: true }),
    ],
    [SUB_SHOP]: () => [line('二荆条', 0, 5), line('麻辣小龙虾', 0, 2)],
    [FIRST_UNIT]: () => [line('大白菜', 0, 30), line('谷物鲜鸡蛋', 0, 6)],
  }
  return {
    lines: left[relationCode]?.() ?? [],
    collected: new Set(usual.slice(0, 8).map(({ id }) => id)),
    looked: new Set(),
    bought: new Map(usual.map(({ normWeChartVo: [{ id }] }, n) => [id, n % 9 + 1])),
    wishes: known && roleCode === 1 && relationCode !== FIRST_UNIT
      ? [
          { id: world.nextId(), productName: '黑糯玉米粒', productNorm: '斤', productGrade: '食堂菜', truePrice: 680, isMakeSure: 0 },
          { id: world.nextId(), productName: '手工米豆腐', productNorm: '板', productGrade: '普通', isMakeSure: 0 },
        ]
      : [],
  }
}

const MOST = 10000

/** Adds to the cart's line of the same goods, or adds a new line. */
export function putIn(shelf: Shelf, added: Line): Line {
  const kind = ({ pack, bookProductSource, marks }: Line) => [pack.id, bookProductSource, marks.govEnterId, marks.equityType].join()
  const line = shelf.lines.find(each => !each.waiting && kind(each) === kind(added)) ?? { ...added, amount: 0, waiting: false }
  setAmount(shelf, line, line.amount + added.amount)
  if (line.amount > 0 && !shelf.lines.includes(line))
    shelf.lines.push(line)
  return line
}

export function setAmount(shelf: Shelf, line: Line, amount: number) {
  const { goods: { stockSale, stockCount }, pack } = line
  if (amount > MOST)
    throw new Refusal(`最多只能购买${MOST}件`)
  if (stockSale && amount > line.amount && amount * pack.amount > stockCount)
    throw new Refusal(shortageText({ stockCount, normAmount: pack.amount }))
  line.amount = Math.max(0, amount)
  if (!line.amount)
    shelf.lines = shelf.lines.filter(each => each !== line)
}

export function newLine(world: World, goods: Goods, pack: Pack, more: Partial<Line>): Line {
  return { id: world.nextId(), goods, pack, amount: 0, userCode: '', bookProductSource: goods.bookProductSource ?? 2, marks: {}, ...more }
}

/*
 * Serves a suggested purchase list that is looked up by its help code. A list comes into being on
 * the first lookup of its code and is then kept with the world, so the add and delete requests
 * change the same array that later requests read. The goods search reads that array too and shows
 * beside each pack how much of it is on the list.
 */
import type { Answers } from '../../answer'
import type { World } from '../../world'
import type { Line } from '../cart/world'
import { sum } from '../../../src/models/common/lists'
import { found, need, paged } from '../../answer'
import { part } from '../../part'
import { withPrices } from '../../prices'
import { newLine } from '../cart/world'
import { lineRecord, listedWithNorms } from '../goods/records'
import { onSale } from '../goods/world'

/**
 * Each name is matched against the start of `productName`, and the amount counts packs of the
 * goods' first norm.
 */
const SUGGESTED: [name: string, amount: number][] = [['普罗旺斯西红柿', 10], ['黄心土豆', 20], ['三黄鸡', 4]]

/** Lines by help code. */
const helpOrdersOf = part(() => new Map<string, Line[]>())

/** The list that a shop's adviser has ready; its code is the shop's with an "H" in front. */
export function helpOrder(world: World, helpCode: string): Line[] {
  const orders = helpOrdersOf(world)
  // A list is filled once. One that has been emptied stays in the map as an empty array, so it
  // isn't filled again, and an unknown code without the "H" goes on to `found` as undefined.
  if (!orders.has(helpCode) && helpCode.startsWith('H')) {
    orders.set(helpCode, SUGGESTED.map(([name, amount]) => {
      // The world's goods must include one for each suggested name, since the next line reads its
      // first pack.
      const goods = world.goods.find(({ productName }) => productName.startsWith(name))!
      return newLine(world, goods, goods.normWeChartVo[0], { amount })
    }))
  }
  return found(orders.get(helpCode), '采买清单不存在')
}

function drop(lines: Line[], line: Line) {
  // The line must be in the list: for an absent one `indexOf` gives -1, and `splice` would take
  // out the last line instead.
  lines.splice(lines.indexOf(line), 1)
}

export const helpOrderAnswers: Answers = withPrices({
  help_order_item({ world, data, buyer }) {
    need(data, 'helpCode')
    return helpOrder(world, data.helpCode).map(line => ({ ...lineRecord(line, buyer), amount: String(line.amount) }))
  },
  help_order_item_add({ world, data }) {
    need(data, 'helpCode', 'roleCode', 'productId', 'productNormId', 'amount')
    const lines = helpOrder(world, data.helpCode)
    const goods = found(world.goods.find(({ id }) => id === data.productId), '商品不存在')
    const pack = found(goods.normWeChartVo.find(({ id }) => id === data.productNormId), '规格不存在')
    // A pack has at most one line in a list, so adding a pack that is already there reuses its
    // line.
    const line = lines.find(each => each.pack === pack) ?? newLine(world, goods, pack, {})
    // The amount replaces the old one and isn't added to it: a line of 10 that is sent 4 becomes
    // 4.
    line.amount = data.amount
    if (!lines.includes(line))
      lines.push(line)
    // This comes after the push, so `drop` finds the line even when a new pack arrives with amount
    // 0.
    if (line.amount <= 0)
      drop(lines, line)
    return true
  },
  help_order_item_del({ world, data }) {
    const isMeant = ({ id }: Line) => id === Number(data.id)
    // The request names only a line, not a help code, so the lists of all codes are searched.
    const lines = found([...helpOrdersOf(world).values()].find(each => each.some(isMeant)))
    drop(lines, lines.find(isMeant)!)
    return true
  },
  findAppPageList(ask) {
    need(ask.data.search, 'helpCode')
    const { helpCode, productName = '' } = ask.data.search
    const lines = helpOrder(ask.world, helpCode)
    const page = paged(onSale(ask.world).filter(goods => goods.productName.includes(productName)), ask.data)
    const records = page.records.map(listedWithNorms(ask)).map((product) => {
      // A pack that isn't on the list counts 0. With 10 of one pack and none of another, the
      // product's own count below is 10.
      const norms = product.normWeChartVo.map(norm => ({ ...norm, normShoppingCartCount: lines.find(({ pack }) => pack.id === norm.id)?.amount ?? 0 }))
      return { ...product, normWeChartVo: norms, shoppingCartCount: sum(norms.map(norm => norm.normShoppingCartCount)) }
    })
    return { ...page, records }
  },
})

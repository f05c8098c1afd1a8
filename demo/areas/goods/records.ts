/*
 * Turns goods, norms and cart lines into the records that the answers return. `listed` gives the
 * common part, with the buyer's marks from the shelf, and the other list mappers add prices or
 * norms to it. The records rest on spread order: blanks come first, real values replace them, and
 * prices that depend on the buyer come late.
 */
import type { CartLine } from '../../../src/models/cart/cartLine'
import type { Norm, Product } from '../../../src/models/goods/product'
import type { Ask } from '../../answer'
import type { Buyer } from '../account/world'
import type { Line } from '../cart/world'
import type { Goods } from './world'
import { sum } from '../../../src/models/common/lists'
import { blanks } from '../../answer'
import { shelfOf } from '../cart/world'
import { benefitPrices } from './world'

/**
 * Stands for stock without a limit, so that `Math.min` can treat limited and unlimited packs
 * alike.
 */
const PLENTY = 99999

const BLANK_PRODUCT = blanks<Product>('supplierId', 'supplierName', 'picList', 'normWeChartVo', 'maxPrice', 'pointsPrice', 'ratio', 'isPromotional', 'isFullGift', 'isReceiveFullGift', 'bookProductSource')
const BLANK_NORM = blanks<Norm>('originalPrice', 'originalUnitPrice', 'formerTruePrice', 'limitAmount', 'productActivityType', 'ratio', 'showUnit', 'tagTruePrice', 'promotionalCondition', 'fullPrice')
const BLANK_LINE = blanks<CartLine>('picUrl', 'promotePrice', 'govEnterId', 'isWholesale', 'instanceId', 'equityType', 'productGrade', 'isMakeSure')

/** Goods as lists show them, without prices. */
export function listed({ world, buyer }: Ask) {
  // Read once per mapper, so make a new mapper for each ask. The cart count adds up all norms of a
  // product: 2 packs of one and 3 of another give 5.
  const { bought, looked, lines } = shelfOf(world, buyer)
  return ({ normWeChartVo, ...product }: Goods) => ({
    ...BLANK_PRODUCT,
    ...product,
    isBuyed: normWeChartVo.some(({ id }) => bought.has(id)) ? 1 : 0,
    isLooked: looked.has(product.id) ? 1 : 0,
    shoppingCartCount: sum(lines, ({ goods, amount }) => goods.id === product.id ? amount : 0),
  })
}

/** Goods as lists show them, with the prices of their first norm. */
export function listedWithPrices(ask: Ask) {
  const list = listed(ask)
  // The norm goes first, so that its `id` gives way to that of the product.
  return (goods: Goods) => ({ ...goods.normWeChartVo[0], ...list(goods), noteUnitName: goods.priceUnitName })
}

export function listedWithNorms(ask: Ask) {
  const list = listed(ask)
  return (goods: Goods) => ({ ...list(goods), normWeChartVo: normsOf(ask, goods) })
}

/** A buyer without a shop or unit is offered no norm. */
export function normsOf({ world, buyer, data }: Ask, { normWeChartVo, stockSale, stockCount }: Goods) {
  if (buyer.roleCode !== 3 && !buyer.relationCode)
    return []
  const { lines } = shelfOf(world, buyer)
  return normWeChartVo.map((pack) => {
    // Compares the pack object itself, so a line must hold the very pack of the goods; a copy
    // would count as 0 in the cart.
    const line = lines.find(line => line.pack === pack && !line.waiting)
    // With 50 in stock and packs of 20, 2 packs are available, or 1 if `offered` is 1.
    return {
      ...BLANK_NORM,
      ...pack,
      ...benefitPrices(pack, data.equityType),
      stockCount: Math.min(pack.offered ?? PLENTY, stockSale ? Math.floor(stockCount / pack.amount) : PLENTY),
      normShoppingCartCount: line?.amount ?? 0,
      shoppingCartId: line?.id,
    }
  })
}

/** Above the limit of its activity a line costs the former price. */
export function lineRecord({ goods, pack, marks, ...line }: Line, { roleCode, relationCode }: Buyer) {
  const { normWeChartVo, picUrl, ...product } = goods
  // Renamed because pack and line both have an `amount`: `normAmount` is the size of the pack,
  // `amount` the number of packs.
  const { id: productNormId, amount: normAmount, ...norm } = pack
  // With a limit of 2, a line of 3 costs the former price for all its packs. Without a limit,
  // `Infinity` keeps the price as it is. `benefitPrices` is spread later, so its prices win over
  // both.
  return {
    ...BLANK_PRODUCT,
    ...BLANK_NORM,
    ...BLANK_LINE,
    ...product,
    ...norm,
    ...marks,
    ...line,
    productNormId,
    productPic: picUrl,
    normAmount,
    weightNumber: normAmount,
    productFirstType: Number.parseInt(goods.parentIds),
    ...line.amount > (pack.limitAmount ?? Infinity) && { truePrice: pack.formerTruePrice, unitPrice: pack.originalUnitPrice },
    ...benefitPrices(pack, marks.equityType),
    roleCode,
    relationCode: roleCode === 3 ? '' : relationCode,
  }
}

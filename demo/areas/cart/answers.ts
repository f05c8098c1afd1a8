/*
 * Answers the requests of the cart: lines are added, changed, copied, shared, listed and removed,
 * and collected goods and wishes are kept beside them. Lists and the total read the cart that
 * `cartIn` gives for the request. Requests that name a line by its id go through `find` or
 * `remove`, which search the shelves of the whole world, not just the buyer's. Removal replaces a
 * shelf's `lines` array, so an array taken earlier still holds the old lines.
 */
import type { Answers, Ask } from '../../answer'
import type { Line, Shelf } from './world'
import { sum } from '../../../src/models/common/lists'
import { Refusal } from '../../answer'
import { withPrices } from '../../prices'
import { couponFits, couponsOf } from '../coupon/world'
import { lineRecord } from '../goods/records'
import { onSale } from '../goods/world'
import { cartIn, pointIn, setPieces } from '../pickUp/world'
import { newLine, putIn, REDUCTIONS, setAmount, shelfOf } from './world'

/**
 * Request fields that `addCart` copies onto a new line; a missing field or a 0 leaves no mark.
 */
const MARKS = ['govEnterId', 'isWholesale', 'instanceId', 'equityType', 'isFullGift', 'storageCode', 'pointsParadiseId']

export const answers: Answers = withPrices({
  addCart({ world, buyer, user, data }) {
    // Role 3 may fill a cart without a shop, other roles need a `relationCode`.
    if (buyer.roleCode !== 3 && !buyer.relationCode)
      throw new Refusal('暂无店铺，请联系客服开通店铺!')
    const goods = onSale(world).find(({ id }) => id === Number(data.productId))
    // The product id is converted to a number above, but the pack id is compared strictly and must
    // come with the same type as in the catalogue.
    const pack = goods?.normWeChartVo.find(({ id }) => id === data.productNormId)
    if (!goods || !pack)
      throw new Refusal('商品已下架')
    // The request's source comes first, then that of the goods, then 2.
    const { amount, bookProductSource = goods.bookProductSource ?? 2 } = data
    const marks = Object.fromEntries(MARKS.filter(mark => data[mark]).map(mark => [mark, data[mark]]))
    const added = newLine(world, goods, pack, { amount, bookProductSource, marks, userCode: user.info.userCode })
    // A request with a pick-up point ends here, before the buyer's shelf is touched.
    if (pointIn({ data }))
      return setPieces(cartIn({ world, buyer, data }), added)
    const line = putIn(shelfOf(world, buyer), added)
    return data.newVersion ? { amount: line.amount, shoppingCartId: line.id } : line.amount
  },
  addAmount({ world, data }) {
    const [shelf, line] = find(world, data.id)
    setAmount(shelf, line, Number(data.amount))
    // Returns the amount read back from the line, so the app shows what the cart holds, not what
    // was asked for.
    return line.amount
  },
  delCartByIds: ({ world, list }) => remove(world, list),
  setUse({ world, data }) {
    find(world, data.id)[1].setUse = Number(data.setUse)
    return true
  },
  oneClickClearing({ world, buyer, data }) {
    const { lines } = shelfOf(world, buyer)
    // An empty list means the whole cart, yet waiting lines and withdrawn goods stay, as they
    // aren't valid.
    return remove(world, (data.list.length ? data.list : lines.filter(isValid)).map(({ id }: Line) => id))
  },

  // Adds up amounts, not lines: lines of 2 and 3 give 5.
  getAmount: ask => sum(cartIn(ask).lines.filter(isValid), ({ amount }) => amount),
  validPage(ask) {
    const { couponsId, setUse, shoppingCartIdList } = ask.data.search
    const coupon = couponsOf(ask.world).offers.find(({ id }) => id === couponsId)
    // Without `shoppingCartIdList` the `??` lets each valid line pass, but an empty list gives
    // false and hides them. An unknown coupon leaves `isCanUseCoupon` at 0.
    return records(ask, line => isValid(line) && (!setUse || line.setUse) && (shoppingCartIdList?.includes(line.id) ?? true))
      .map(line => ({ ...line, isCanUseCoupon: coupon && couponFits(coupon, line) ? 1 : 0 }))
  },
  invalidPage: ask => records(ask, ({ goods }) => goods.withdrawn),
  copyPage: ask => records(ask, ({ waiting }) => waiting),
  copyCart({ world, list }) {
    for (const { id } of list) {
      const [shelf, line] = find(world, id)
      // The copy needs a new id because `remove` goes by id and would take a copy with the old one
      // away too.
      putIn(shelf, { ...line, id: world.nextId() })
      remove(world, [id])
    }
    return true
  },

  isSharing: ({ user }) => approvedShops(user).length > 1,
  findInfoToAppByParam: ({ data }) => ({ isEnable: data.buttonCode === 'ONE_KEY_SHARE_CART' ? 2 : 1 }),
  findRestaurantOrWaiterByBdTelPageList: ({ user, data }) => ({
    records: approvedShops(user)
      .filter(({ restaurantName }) => restaurantName.includes(data.search.restaurantName))
      .map(({ restaurantCode, restaurantName, restaurantAddress }) => ({
        restaurantCode,
        restaurantName,
        restaurantAddress,
        waiterList: [{ waiterName: user.info.realname!, phone: user.info.mobile }, { waiterName: '周小满', phone: '13900000101' }],
      })),
  }),
  oneClickSharing({ world, buyer, user, data }) {
    // The originals stay where they are. The copies carry the sharing user's `userCode` and go to
    // the shelf of the buyer in the request.
    for (const { id } of data.list)
      putIn(shelfOf(world, buyer), { ...find(world, id)[1], id: world.nextId(), userCode: user.info.userCode })
    return 1
  },

  collectionProduct({ world, buyer, data }) {
    const { collected } = shelfOf(world, buyer)
    const id = Number(data.productId)
    // Other types change nothing, so the answer below simply tells whether the goods are
    // collected. It is read after the change: 1 after adding, 0 after deleting.
    if (Number(data.colloectionType) === 1)
      collected.add(id)
    if (Number(data.colloectionType) === 2)
      collected.delete(id)
    return collected.has(id) ? 1 : 0
  },
  addLackRecord: () => true,

  /** Goods that a unit has described. Only units have such goods, so the app names no role. */
  getDefinedProduct: ({ world, buyer }) => shelfOf(world, { ...buyer, roleCode: 1 }).wishes,
  enterPrice({ world, data }) {
    const wish = [...world.shelves.values()].flatMap(({ wishes }) => wishes).find(({ id }) => id === Number(data.id))
    // A price of 0 counts as no price yet, so such a wish can't be confirmed either.
    if (!wish?.truePrice)
      throw new Refusal('该商品还没有报价')
    wish.isMakeSure = 1
    return true
  },
  deleteDefinedProduct({ world, data }) {
    world.shelves.forEach(shelf => shelf.wishes = shelf.wishes.filter(({ id }) => id !== Number(data.id)))
    return true
  },

  discount_info: () => [{ detailList: REDUCTIONS }],
  /** `isRestaurantGroup`: 1 has a minimum order (units), 2 merges what its staff adds (shops). */
  getCartAddOrderTime: ({ buyer }) => ({ startTime: 0, endTime: 23 * 3600, isRestaurantGroup: [undefined, 1, 2, 0][buyer.roleCode] }),
  getDeliveryTypeSetTime: () => ({ todayDelivery: '14:00-18:00', tomorrowDelivery: '05:00-09:00' }),
  /** What shops order in the morning arrives on the same day. The app names no role. */
  getDeliveryTypeSetTimeNew: ({ world, user, buyer }) => new Date(world.now()).getHours() < 12 && approvedShops(user).some(({ restaurantCode }) => restaurantCode === buyer.relationCode)
    ? { restGroupDeliveryType: 1, isToday: 1, deliveryStartTime: '14:00', deliveryEndTime: '18:00' }
    : { restGroupDeliveryType: 2, isToday: 2, deliveryStartTime: '05:00', deliveryEndTime: '09:00' },
})

/**
 * Shared by the total, the valid page and clearing, so that these agree on which lines count.
 */
function isValid({ waiting, goods }: Line): boolean {
  return !waiting && !goods.withdrawn
}

/**
 * `shown` tests the shelf line itself, before `lineRecord` turns it into a record.
 */
function records(ask: Ask, shown: (line: Line) => unknown) {
  return cartIn(ask).lines.filter(shown).map(line => lineRecord(line, ask.buyer))
}

/**
 * Gives the shelf along with the line because `setAmount` and `putIn` need both. The id may be
 * text here, as it is converted.
 */
function find(world: Ask['world'], id: unknown): [Shelf, Line] {
  for (const shelf of world.shelves.values()) {
    const line = shelf.lines.find(line => line.id === Number(id))
    if (line)
      return [shelf, line]
  }
  throw new Refusal('该商品已不在购物车中')
}

function remove(world: Ask['world'], ids: number[]) {
  world.shelves.forEach(shelf => shelf.lines = shelf.lines.filter(({ id }) => !ids.includes(id)))
  return true
}

function approvedShops({ shops }: Ask['user']) {
  return shops.filter(({ auditState }) => auditState === 8)
}

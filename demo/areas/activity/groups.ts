/*
 * Answers calls about group offers, which are worked out on each request from a product, the clock
 * and the orders. `getThis` gives all offers and `getInfo` one, both through `offerRecord`.
 */
import type { Answers, Ask } from '../../answer'
import type { Order } from '../order/records'
import { found } from '../../answer'
import { DAY } from '../../clock'
import { groupStages } from '../goods/activity'
import { ordersOf, ordersOfBuyer } from '../order/world'

const Offer = { Open: 1, Full: 2, Ended: 3, Joined: 4 }

export const groups: Answers = {
  getThis: ask => Object.values(Offer).map(id => offerRecord(ask, id)),
  getInfo: ask => offerRecord(ask, Number(ask.data.id)),
}

/** A group offer as its buyers see it; users who have paid an order of it have joined. */
function offerRecord({ world, buyer, user }: Ask, id: number) {
  // Offer 2 shows `world.goods[20]`; with nothing there the request is refused.
  const { id: productId, productName, picUrl, normWeChartVo: [{ truePrice }] } = found(world.goods[id * 10], '拼团活动不存在')
  const joins = ({ groupPurcahseId, payTime }: Order) => groupPurcahseId === id && payTime
  // The end is a multiple of `DAY`: the start of the present day for the ended offer, two days
  // later for the others.
  return {
    id,
    endTime: (Math.floor(world.now() / DAY) + (id === Offer.Ended ? 0 : 2)) * DAY,
    groupPeople: 10,
    currentPeople: id === Offer.Full ? 10 : 3 + ordersOf(world).filter(joins).length,
    purchaseStages: groupStages(world, id),
    purchaseProductList: [{ productId, productName, productPicture: picUrl, truePrice }],
    isPartIn: id === Offer.Joined || (user && ordersOfBuyer(world, buyer).some(joins)) ? 1 : 0,
    type: id === Offer.Ended ? 1 : 0,
  }
}

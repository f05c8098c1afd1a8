import type { OpenAsk, Service } from '../../answer'
import { unique } from '../../../src/models/common/lists'
import { OrderState } from '../../../src/models/order/order'
import { ordersOf } from '../order/world'
import { waitingReturns } from '../warehouse/returns'
import { barCodeOf, holdingsOf } from '../warehouse/world'

const OFFERED = 2

/** The codes that the user would have before the camera: those of buyers at the pick-up point, those of goods in the warehouse. */
export const codesAtHand: Service = {
  at: 'GET /demo/codes',
  answer: ask => [...pickUpCodes(ask), ...barCodes(ask)],
}

function pickUpCodes({ world, user }: OpenAsk) {
  return ordersOf(world)
    .filter(({ storageCode, state }) => storageCode && storageCode === user?.storageCode && state === OrderState.Shipped)
    .map(({ relationName, bookCode, storageCode }) => ({ name: `${relationName}的取货码 ${bookCode}`, code: `${bookCode},${storageCode}` }))
}

function barCodes({ world, user }: OpenAsk) {
  if (!user?.warehouseCode)
    return []
  const stored = holdingsOf(world).slice(0, OFFERED).map(({ goods }) => ({ name: goods.productName, code: barCodeOf(goods) }))
  const returned = waitingReturns(world).map(({ line: { goods } }) => ({ name: `退货：${goods.productName}`, code: barCodeOf(goods) }))
  return [...stored, ...unique(returned, 'code').slice(0, OFFERED)]
}

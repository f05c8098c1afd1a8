import type { World } from '../../world'
import type { Buyer } from '../account/world'
import type { Draft } from './draft'
import type { Adjustment, Order } from './records'
import dayjs from 'dayjs'
import { sum } from '../../../src/models/common/lists'
import { OrderKind, OrderState } from '../../../src/models/order/order'
import { DAY, HOUR, MINUTE } from '../../clock'
import { onSale } from '../goods/world'
import { newOrder } from './draft'
import { drivers, lineTotal } from './records'

const { Unpaid, ToShip, Shipped, Received, Finished, Cancelled, Refunded } = OrderState

/** A state, how long ago the order was placed, and what is special about it. */
type Story = [state: number, age: number, more?: Partial<Draft> & { weighed?: [Adjustment['type'], Adjustment['status']] }]

/** Ends an order's time for after-sales early: the assistant shows a form for each order that still has time, and several would hide its welcome. */
const PERISHABLE = { afterSaleWithin: 12 * HOUR }

/** Every buyer's orders, the latest first: one of each kind, then a finished one every week or two of the past year. */
const STORIES: Story[] = [
  [Unpaid, 2 * MINUTE],
  [ToShip, 20 * MINUTE, { buyMessage: '请从后门送到厨房，到了打电话' }],
  [ToShip, 3 * HOUR],
  [Shipped, DAY],
  [Received, DAY + HOUR, { weighed: ['1', 1] }],
  [Finished, 2 * DAY],
  [Finished, 2 * DAY + HOUR, { ...PERISHABLE, weighed: ['2', 1] }],
  [Finished, 3 * DAY, { ...PERISHABLE, weighed: ['1', 2] }],
  [Cancelled, 4 * DAY],
  [Finished, 5 * DAY, { weighed: ['2', 2], review: { bookStarLevel: 5, deliveryStarLevel: 4, reviewLabelList: ['1', '3'], productReviewList: [] } }],
  [Refunded, 6 * DAY],
  ...Array.from({ length: 32 }, (_, n): Story => [Finished, Math.round(8 + n * 4 + n * n / 4.2) * DAY]),
]

const PICK_UP = { onlineFlag: OrderKind.PickUp, storageCode: 'ZTD001', deliveryPrice: 0 }
const PICK_UPS: Story[] = [
  [Shipped, 5 * HOUR, { ...PICK_UP, bookCode: 'ZT20260001' }],
  [Finished, 7 * DAY, { ...PICK_UP, bookCode: 'ZT20260002' }],
]

/** Shops of people who don't log in here; they keep supplier 501 busy. */
const NEIGHBOURS = ['老凯里酸汤鱼', '黔香阁私房菜', '花溪王记牛肉粉', '甲秀楼大酒店', '青岩卤猪脚', '丝恋丝娃娃']
const BUSY_SUPPLIER = 501

export function seedOrders(world: World): Order[] {
  let lastId = 30_000
  const nextId = () => ++lastId
  const goods = onSale(world).filter(each => each.bookProductSource !== 1)
  const supplied = goods.filter(each => each.supplierId === BUSY_SUPPLIER)
  const weighed = goods.filter(each => each.isMoreAndLess === 1)

  function tell(who: Omit<Draft, 'lines'>, [state, age, { weighed: outcome, ...more } = {}]: Story, n: number, choice = usualChoice(n)): Order {
    const lines = [...new Set(choice)].map((goods, k) => ({ goods, pack: goods.normWeChartVo[0], amount: 2 + (n + k * 3) % 9 }))
    const order = newOrder(world, { ...who, lines, bookTime: world.now() - age, deliveryMode: n % 5 === 4 ? 2 : 1, ...more }, nextId)
    const goodsPrice = sum(order.lines, lineTotal)
    order.deliveryPrice = more.deliveryPrice ?? (goodsPrice < 10_000 ? 800 : 0)
    if (n % 3 === 2 && goodsPrice >= 8000)
      order.discounts = [{ id: nextId(), discountName: '满减通用券', discountPrice: 500 }]
    if (state === Unpaid)
      order.payType = 1
    advance(order, state, world.now())
    if (outcome)
      weigh(order, outcome, nextId())
    order.review &&= { ...order.review, productReviewList: [{ bookProductId: order.lines[0].id, productReviewValue: '1' }] }
    return order
  }

  function usualChoice(n: number) {
    const others = Array.from({ length: 1 + n % 4 }, (_, k) => goods[(n * 37 + k * 53) % goods.length])
    return [weighed[n * 7 % weighed.length], supplied[n % supplied.length], ...others]
  }

  const own = buyersOf(world).flatMap((who, b) => {
    const stories = who.buyer.roleCode === 3 ? [...STORIES, ...PICK_UPS] : STORIES
    return stories.map((story, n) => tell(who, story, n + b * 3))
  })
  // One of the first shop's staff has ordered too.
  own[2].userCode = 'U13900000101'

  const ofNeighbours = NEIGHBOURS.flatMap((relationName, b) => {
    const address = { ...own[0].address, receiveName: `${'张刘田吴潘何'[b]}老板`, receiveTel: `1350000010${b}`, receiveAdress: `中山西路${12 + b * 17}号` }
    const who = { buyer: { roleCode: 2, relationCode: `R010${b}` }, userCode: `U${address.receiveTel}`, relationName, address, restaurantType: [1, 1, 1, 2, 1, 3][b] }
    const stories: Story[] = [[ToShip, 0], [ToShip, DAY], b % 3 ? [Shipped, DAY] : [Cancelled, DAY + HOUR], [Finished, (2 + b) * DAY]]
    return stories.map((story, s) => tell(who, story, b + s * 6, [0, 1, 2, 3].map(k => supplied[(b + s + k * 2) % supplied.length])))
  })
  return [...own, ...ofNeighbours].sort((a, b) => b.bookTime - a.bookTime)
}

/** The approved shops, the units and the personal user, each with the way it usually pays. */
function buyersOf({ users, addresses }: World): Omit<Draft, 'lines'>[] {
  return users.flatMap(({ info: { userCode }, shops, teams, warehouseCode }) => {
    const as = (buyer: Buyer, payType: number) => ({ buyer, userCode, payType })
    return [
      ...shops.filter(shop => shop.auditState === 8).map(shop => as({ roleCode: 2, relationCode: shop.restaurantCode }, shop.settlementMode === 2 ? 9 : 1)),
      ...teams.map(team => as({ roleCode: 1, relationCode: String(team.id) }, 8)),
      ...addresses.has(userCode) && !warehouseCode ? [as({ roleCode: 3, relationCode: userCode }, 2)] : [],
    ]
  })
}

/** Gives the order the times of all that has happened to it. */
function advance(order: Order, state: number, now: number) {
  const past = (time: number) => Math.min(time, now)
  const morning = dayjs(order.deliveryDate).valueOf() + order.beginTime * 1000
  const among = (...states: number[]) => states.includes(state)
  order.state = state
  if (!among(Unpaid))
    order.payTime = past(order.bookTime + MINUTE)
  if (among(Cancelled, Refunded))
    order.cancelTime = past(order.bookTime + 30 * MINUTE)
  if (among(Shipped, Received, Finished)) {
    order.shipTime = past(morning - 40 * MINUTE)
    order.driver = order.onlineFlag === OrderKind.PickUp ? undefined : drivers[order.id % drivers.length]
  }
  if (among(Received, Finished))
    order.arriveTime = past(morning + 50 * MINUTE)
  if (among(Finished))
    order.finishTime = past(morning + HOUR)
}

/** The first line has turned out heavier or lighter by a fifth of a pack. */
function weigh({ lines: [line], shipTime = 0, arriveTime }: Order, [type, status]: [Adjustment['type'], Adjustment['status']], id: number) {
  line.adjustment = {
    id,
    type,
    status,
    amount: Math.round(line.price / 5),
    quantity: line.pack.amount / 5,
    createTime: shipTime,
    payTime: status === 2 ? arriveTime : undefined,
  }
}

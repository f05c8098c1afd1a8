/*
 * Turns a draft into a complete order by laying what it says over a set of defaults. The order of
 * the spread decides which value wins: defaults first, then the draft, then the lines with their
 * ids and prices filled in. The customer's name and settings are looked up from the buyer's
 * `relationCode`.
 */
import type { World } from '../../world'
import type { Buyer } from '../account/world'
import type { BookLine, Order } from './records'
import dayjs from 'dayjs'
import { OrderKind, OrderState } from '../../../src/models/order/order'

/** What it takes to place an order; a line without a price costs that of its pack. */
export interface Draft extends Partial<Omit<Order, 'lines'>> {
  buyer: Buyer
  userCode: string
  lines: (Pick<BookLine, 'goods' | 'pack' | 'amount'> & Partial<BookLine>)[]
}

/** An unpaid order, delivered the next morning to the buyer's first address unless the draft says otherwise. */
export function newOrder(world: World, draft: Draft, nextId: () => number): Order {
  // The order takes the first id and its lines the following ones: order 41 with two lines uses
  // 41, 42 and 43.
  const id = nextId()
  const { bookTime = world.now(), buyer } = draft
  // Spreading an undefined or null value would wipe out the default, so these are dropped. A 0 or
  // an empty text is kept and does replace it.
  const said = Object.fromEntries(Object.entries(draft).filter(([, value]) => value !== undefined && value !== null))
  return {
    id,
    bookCode: `DD${dayjs(bookTime).format('YYMMDD')}${String(id).padStart(6, '0')}`,
    state: OrderState.Unpaid,
    onlineFlag: OrderKind.Online,
    ...customer(world, buyer),
    definedProducts: [],
    deliveryPrice: 0,
    discounts: [],
    usePoints: 0,
    settles: [],
    payType: 1,
    address: world.addresses.get(buyer.relationCode)?.[0] as Order['address'],
    deliveryDate: dayjs(bookTime).add(1, 'day').format('YYYY-MM-DD'),
    beginTime: 6 * 3600,
    endTime: 9 * 3600,
    deliveryMode: 1,
    lackGoodName: '缺货时电话与我沟通',
    isDeliverySaleNote: 1,
    bookTime,
    ...said as Draft,
    lines: draft.lines.map(line => ({ ...line, id: nextId(), price: line.price ?? line.pack.truePrice })),
  }
}

/**
 * The code can be that of a shop, a team or a person, and the name is taken from the first of
 * these that has one. Team ids are compared as text because the code is text. Teams and persons
 * have no shop settings, so both numbers become 1 for them.
 */
function customer({ users }: World, { relationCode }: Buyer) {
  const shop = users.flatMap(user => user.shops).find(each => each.restaurantCode === relationCode)
  const team = users.flatMap(user => user.teams).find(each => String(each.id) === relationCode)
  const person = users.find(({ info }) => info.userCode === relationCode)?.info
  return {
    relationName: shop?.restaurantName ?? team?.name ?? person?.realname ?? person?.nickname ?? '',
    restaurantType: Number(shop?.restaurantType ?? 1),
    isShowMoney: Number(shop?.isShowMoney ?? 1),
  }
}

/*
 * Answers questions about orders bought on account and the bills that gather them, and starts the
 * payment of bills. An order is open until `frontGenerateRestaurantAccount` puts it into a bill.
 * `restaurantAccountPay` then keeps the chosen bills in `paymentsOf` under a new code, and their
 * payment is recorded by the `onPaid` callback or by `paySuccessChangeSettlement`, which finds
 * them by that code. Rows and states are derived on each request from the bills and the clock, so
 * nothing has to be updated when a deadline passes.
 */
import type { BillLine, GeneratedBill } from '../../../src/models/order/bill'
import type { Answers, Area, Ask } from '../../answer'
import type { World } from '../../world'
import type { Order } from '../order/world'
import type { Bill } from './world'
import { sum } from '../../../src/models/common/lists'
import { AccountState, BillState, isPayable, LineState } from '../../../src/models/order/bill'
import { found, need, paged, Refusal } from '../../answer'
import { AMBER, artwork } from '../../artwork'
import { isWithin } from '../../clock'
import { part } from '../../part'
import { ordersOfUser } from '../order/access'
import { ordersOfBuyer, totalOf } from '../order/world'
import { prepay } from '../payment/cashier'
import { billsOf, isOnAccount, LATE_FEE_RATE, lateFeesOf, newBill, stateOf } from './world'

type Search = Ask['data']

// The demo's settings name this picture.
artwork('poster', ['账单已逾期', '请尽快结算，以免产生更多滞纳金', 'receipt', AMBER], 'bill-notice')

/** The bills that a payment settles, by the payment's code. */
const paymentsOf = part(() => new Map<string, Bill[]>())

const answers: Answers = {
  setAccountCycle_findInfo: () => ({ lateFeeRateDes: `逾期后每日按账单金额的万分之${LATE_FEE_RATE}计收滞纳金` }),
  // A late bill stops counting here once it is paid, because `stateOf` looks at the payment before
  // the deadline.
  findRestaurantAccountStatus: ask => ownBills(ask).some(bill => stateOf(ask.world, bill) === BillState.Overdue),
  findRestaurantAccountCountVo: ask => ({ dutyCount: ownBills(ask).filter(bill => isPayable(billRow(ask.world, bill))).length }),

  findRestaurantAccountTotalStaVo(ask) {
    // `accountState` comes only when order lines are searched, not bills.
    const orders = 'accountState' in ask.data ? searchLines(ask.world, ownLines(ask), ask.data) : searchBills(ask, ask.data).flatMap(bill => bill.orders)
    return { accountTotalPrice: totalOf(orders), bookInfoCount: orders.length }
  },

  findMainAccountPageList(ask) {
    const orders = searchLines(ask.world, ownLines(ask), searchOf(ask))
    // The Set keeps the order of first appearance, so the groups follow the orders found. Shops
    // are told apart by name, and paging below counts groups, not orders.
    const groups = [...new Set(orders.map(order => order.relationName))].map((relationName) => {
      const detailListVo = orders.filter(order => order.relationName === relationName).map(order => lineRow(ask.world, order))
      return { relationName, bookInfoCount: detailListVo.length, detailListVo }
    })
    return paged(groups, ask.data)
  },

  findSubAccountPageList(ask) {
    // Covers the orders of the asking shop, where the main account covers those of the owner's
    // shops.
    const orders = searchLines(ask.world, ordersOfBuyer(ask.world, ask.buyer).filter(isOnAccount), searchOf(ask))
    return paged(orders.map(order => ({ ...lineRow(ask.world, order), businessName: ask.user.info.realname })), ask.data)
  },

  findFrontPageList: ask => paged(searchBills(ask, searchOf(ask)).map(bill => billRow(ask.world, bill)), ask.data),
  findLateFeeListVoByAccountNumber: ask => lateFeesOf(ask.world, ownBill(ask, ask.data.accountNumber)),

  frontGenerateRestaurantAccount(ask) {
    // Leaving out orders that already have a bill keeps a later request from billing them again.
    const open = ownLines(ask).filter(order => !billOf(ask.world, order))
    // The codes are looked up before a bill is made, so one code that can't be billed leaves the
    // bills unchanged.
    const orders = listOf(ask, 'bookCodeList').map(code => found(open.find(({ bookCode }) => bookCode === code), `订单${code}不能对账`))
    // Added at the front to keep the latest bill first.
    billsOf(ask.world).unshift(newBill(ask.world, orders))
    return true
  },

  restaurantAccountPay(ask) {
    const { world, data } = ask
    need(data, 'waitPayPrice', 'appCode')
    const numbers = listOf(ask, 'accountNumberList')
    const bills = numbers.map(number => ownBill(ask, number))
    if (bills.some(bill => bill.paidTime))
      throw new Refusal('账单已支付')
    // Late fees aren't in this sum. It is in hundredths of a yuan and compared strictly: bills of
    // 12000 and 3000 need the number 15000, and the text "15000" is refused.
    const amount = totalOf(bills.flatMap(bill => bill.orders))
    if (amount !== data.waitPayPrice)
      throw new Refusal('支付金额与账单金额不一致')

    const orderCode = `ZF${world.nextId()}`
    paymentsOf(world).set(orderCode, bills)
    // Sets both times at once, so the bills go straight to settled and skip the state that
    // `paidTime` alone would give.
    const onPaid = () => bills.forEach(bill => bill.paidTime = bill.settlementTime = world.now())
    const parameters = prepay(world, data, { amount, subject: numbers.join(','), onPaid })
    // `prepayId` is filled for `payStyle` 1, while `remark` carries the id for the other styles as
    // well.
    return { ...parameters, prepayId: data.payStyle === 1 ? parameters.prepayId : '', remark: parameters.prepayId, orderCode, payStyle: data.payStyle }
  },

  paySuccessChangeSettlement({ world, data }) {
    need(data, 'payCode', 'payStyle')
    // `??=` keeps a time that `onPaid` has already set, so a repeated call changes nothing.
    // `settlementTime` isn't touched: a bill paid just through here counts as settling.
    for (const bill of found(paymentsOf(world).get(data.payCode), '支付单不存在'))
      bill.paidTime ??= world.now()
    return true
  },
}

function searchOf({ data }: Ask): Search {
  need(data.search, 'relationCode')
  return data.search
}

/**
 * An empty list is turned into undefined, so it is handled like a missing one.
 */
function listOf({ data }: Ask, field: string): string[] {
  return found(data[field]?.length ? data[field] : undefined, `缺少参数${field}`)
}

/** A main shop settles for all the shops of its owner. */
function ownLines({ world, user }: Ask): Order[] {
  return ordersOfUser(world, user).filter(isOnAccount)
}

/**
 * One own order is enough to make a bill one's own. Orders are compared by identity, so bills must
 * hold the same objects that `ordersOfUser` returns.
 */
function ownBills(ask: Ask): Bill[] {
  const lines = ownLines(ask)
  return billsOf(ask.world).filter(({ orders }) => orders.some(order => lines.includes(order)))
}

function ownBill(ask: Ask, number: string): Bill {
  return found(ownBills(ask).find(({ accountNumber }) => accountNumber === number), '账单不存在')
}

function billOf(world: World, order: Order): Bill | undefined {
  return billsOf(world).find(({ orders }) => orders.includes(order))
}

/**
 * A criterion that is left out lets each order pass, and the others must all hold.
 */
function searchLines(world: World, orders: Order[], search: Search): Order[] {
  return orders.filter((order) => {
    const line = lineRow(world, order)
    // The search gives its limits in yuan: a total of 12345 becomes 123.45 and lies between 100
    // and 200. The `||` below makes an empty limit count as none.
    const yuan = totalOf([order]) / 100
    return `${order.relationName} ${order.bookCode}`.includes(search.keyWord ?? '')
      && isWithin(order.bookTime, search.startBookTime, search.endBookTime)
      && yuan >= Number(search.startPayPrice || 0) && yuan <= Number(search.endPayPrice || Infinity)
      && (!search.accountState || line.accountState === search.accountState)
      && (!search.settlementState || line.settlementState === search.settlementState)
      && (!search.accountNumber || billOf(world, order)?.accountNumber === search.accountNumber)
  })
}

function searchBills(ask: Ask, { settlementState, startAccountTime, endAccountTime }: Search): Bill[] {
  return ownBills(ask).filter(bill => (!settlementState || stateOf(ask.world, bill) === settlementState) && isWithin(bill.accountTime, startAccountTime, endAccountTime))
}

function lineRow(world: World, order: Order): BillLine {
  const { id, bookCode, state, lines, deliveryPrice, bookTime } = order
  const bill = billOf(world, order)
  // Used while the bill has no `settlementTime`. An order without a bill, or with one that is paid
  // but not settled, shows as due.
  const unsettled = bill && stateOf(world, bill) === BillState.Overdue ? LineState.Overdue : LineState.Due
  return {
    ...{ bookInfoId: id, bookCode, state, deliveryPrice, bookTime },
    bookProductList: lines.map(({ goods }) => ({ productPic: goods.picUrl })),
    productCount: lines.length,
    payPrice: totalOf([order]),
    accountState: bill ? AccountState.Reconciled : AccountState.Open,
    settlementState: bill?.settlementTime ? LineState.Settled : unsettled,
    businessName: undefined,
  }
}

function billRow(world: World, bill: Bill): GeneratedBill {
  // An unpaid bill is measured against the present, so `isOverdue` turns from 1 to 2 when the
  // deadline passes; a bill that was paid late stays at 2.
  const { accountNumber, accountTime, settlementEndTime, settlementTime, orders, paidTime = world.now() } = bill
  // The late fee adds up one fee a day: with orders of 100000 and three full days past the
  // deadline, 3 × 50 = 150.
  return {
    ...{ accountNumber, accountTime, settlementEndTime, settlementTime },
    accountMoney: totalOf(orders),
    bookInfoCount: orders.length,
    isOverdue: paidTime > settlementEndTime ? 2 : 1,
    accountLateFee: sum(lateFeesOf(world, bill), fee => fee.lateFee),
    settlementState: stateOf(world, bill),
  }
}

export const bill: Area = { answers }

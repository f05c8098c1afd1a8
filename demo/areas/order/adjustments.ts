/*
 * Lists the make-up payments and refunds on a user's orders and adds them up. Both answers take
 * the same selection from `fitting`, so the totals cover the whole list and not just the page on
 * show.
 */
import type { Answers, Ask } from '../../answer'
import dayjs from 'dayjs'
import { need, pagedList } from '../../answer'
import { ordersOfUser } from './access'
import { adjustmentTotals } from './replies'
import { adjustmentsOf } from './world'

export const adjustmentAnswers: Answers = {
  getBookProductAdjustedList(ask) {
    return pagedList(fitting(ask), ask.data)
  },
  getBookProductAdjustedCountInfo: ask => adjustmentTotals(fitting(ask)),
}

/**
 * The search starts from the user's own orders, so the `relationCode` of somebody else finds
 * nothing. Both time limits are inclusive. Without an end, each order is compared with its own
 * time and passes.
 */
function fitting({ world, user, data }: Ask) {
  need(data, 'relationCode')
  const orders = ordersOfUser(world, user)
    .filter(({ buyer }) => buyer.relationCode === String(data.relationCode))
    .filter(({ bookTime }) => !dayjs(data.startTime ?? 0).isAfter(bookTime) && !dayjs(data.endTime ?? bookTime).isBefore(bookTime))
  // Without a type, make-up payments and refunds both stay in.
  return adjustmentsOf(orders)
    .filter(({ adjustment }) => !data.type || adjustment.type === data.type)
    .map(({ order, adjustment }) => ({ ...adjustment, payTime: adjustment.payTime, bookId: order.id, bookCode: order.bookCode }))
}

import type { ReturnedItem } from '../../../src/models/warehouse/returns'
import type { Answers } from '../../answer'
import type { World } from '../../world'
import type { AfterSaleCase } from '../afterSale/world'
import { ReturnState } from '../../../src/models/warehouse/returns'
import { found, need, pagedList, Refusal } from '../../answer'
import { HOUR, isWithin, timeText } from '../../clock'
import { part } from '../../part'
import { casesOf, CaseState } from '../afterSale/world'
import { barCodeOf, needStaff, OUTLET, productFields, putAway } from './world'

type Receipt = Pick<ReturnedItem, 'storageHandleAmount' | 'storageHandlePic' | 'storageHandleUser' | 'storageHandleTime'>

const NOT_DELIVERED = '3'

/** What has come back, by after-sale case. For cases that are closed from the start, everything has. */
const receiptsOf = part(world => new Map<AfterSaleCase, Receipt>(casesOf(world).filter(({ handleStatus }) => handleStatus === CaseState.Done).map(done =>
  [done, { storageHandleAmount: dueOf(done), storageHandlePic: done.productFullPic, storageHandleUser: '钱勇', storageHandleTime: timeText(done.createTime + HOUR) }],
)))

export const returns: Answers = {
  storageAfterSales_historyList(ask) {
    needStaff(ask)
    const { storageHandleStatus, productName = '', bookCode = '', startTime, endTime } = ask.data
    const fitting = returnsIn(ask.world, Number(storageHandleStatus))
      .filter(({ line, order, createTime }) => line.goods.productName.includes(productName) && order.bookCode.includes(bookCode) && isWithin(createTime, startTime, endTime))
    return pagedList(fitting.map(each => returnedItem(ask.world, each)), ask.data)
  },
  storageAfterSales_scanTake(ask) {
    needStaff(ask)
    const waiting = waitingReturns(ask.world).find(({ line }) => barCodeOf(line.goods) === ask.data.barCode)
    return waiting && returnedItem(ask.world, waiting)
  },
  storageAfterSales_storageEnterTake(ask) {
    needStaff(ask)
    const { world, data, user } = ask
    need(data, 'historyId', 'productId', 'storageHandleAmount')
    const { historyId, storageHandleAmount, storageHandlePic } = data
    const waiting = found(waitingReturns(world).find(({ id }) => id === historyId), '该售后商品已处理')
    if (storageHandleAmount > dueOf(waiting))
      throw new Refusal('实收数量不能大于应收数量')
    receiptsOf(world).set(waiting, { storageHandleAmount, storageHandlePic, storageHandleUser: user.info.realname, storageHandleTime: timeText(world.now()) })
    putAway(world, waiting.line.goods, storageHandleAmount)
    return true
  },
}

export function waitingReturns(world: World): AfterSaleCase[] {
  return returnsIn(world, ReturnState.Waiting)
}

function returnsIn(world: World, state: number): AfterSaleCase[] {
  return casesOf(world).filter(each => each.dataSource !== NOT_DELIVERED && receiptsOf(world).has(each) === (state === ReturnState.Handled))
}

function dueOf({ line }: AfterSaleCase): number {
  return line.amount * line.pack.amount
}

function returnedItem(world: World, returned: AfterSaleCase): ReturnedItem {
  const { id, order, line: { goods }, createTime } = returned
  return {
    ...productFields(goods),
    ...{ id, productPic: goods.picUrl, storageCode: OUTLET.storageCode, createName: order.relationName, createTime },
    ...{ productAmount: dueOf(returned), unitStr: goods.priceUnitName },
    ...receiptsOf(world).get(returned),
  }
}

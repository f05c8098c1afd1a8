import type { OrderLine, OrderRecord } from '../../../src/models/order/order'
import type { World } from '../../world'
import type { Adjustment, BookLine, Order } from './world'
import { sum } from '../../../src/models/common/lists'
import { CallBack, CallBackState, OrderKind, OrderState } from '../../../src/models/order/order'
import { caseOfLine } from '../afterSale/world'
import { pointOf } from '../pickUp/world'
import { isOutletOrder } from '../warehouse/world'
import { adjustmentsOf, AFTER_SALE_WITHIN, amountsOf, CANCEL_WITHIN, lineTotal, ordersOf, PAY_TYPE_NAMES, PAY_WITHIN } from './world'

/** An order as lists show it. */
export function orderRecord(world: World, order: Order): OrderRecord {
  const { id, bookCode, state, onlineFlag, relationName, userCode, isShowMoney, groupPurcahseId, storageCode } = order
  const { bookTime, payTime, finishTime, deliveryDate, beginTime, endTime, deliveryPrice, usePoints, lines, driver } = order
  const { goodsPrice, discountPrice, bookPrice } = amountsOf(order)
  const totalPrice = goodsPrice + deliveryPrice
  const { callBackType, callBackState } = callBack(order)
  const pickUp = onlineFlag === OrderKind.PickUp
  return {
    ...{ id, bookCode, state, onlineFlag, relationName, userCode, isShowMoney, groupPurcahseId, storageCode },
    ...{ bookTime, payTime, finishTime, deliveryDate, beginTime, endTime },
    ...{ totalPrice, deliveryPrice, discountPrice, usePoints, bookPrice },
    ...{ callBackType, callBackState },
    payPrice: payTime ? bookPrice : 0,
    payTypeName: PAY_TYPE_NAMES[order.payType],
    roleCode: order.buyer.roleCode,
    systemRemark: order.systemRemark,
    thirdCode: isOutletOrder(order) ? `WM${7_000_000 + id}` : undefined,
    cancelDate: bookTime + CANCEL_WITHIN,
    cancelCountDown: state === OrderState.Unpaid ? Math.ceil((bookTime + PAY_WITHIN - world.now()) / 1000) : undefined,
    afterTimeStamp: order.afterSaleWithin ?? AFTER_SALE_WITHIN,
    amount: sum(lines, line => line.amount),
    productPicList: lines.map(({ goods }) => goods.picUrl),
    checkState: pickUp && finishTime ? 1 : 0,
    trustDelivery: pickUp ? 0 : 1,
    isAfterSale: lines.some(line => caseOfLine(world, line)) ? 1 : 0,
    reviewStatus: reviewStatus(world, order),
    deliveryName: driver?.name,
    deliveryMobile: driver?.mobile,
  }
}

export function orderInFull(world: World, order: Order): OrderRecord {
  const { address, definedProducts, lackGoodName, isDeliverySaleNote, buyMessage, settles } = order
  const settled = adjustmentsOf(ordersOf(world)).filter(({ adjustment }) => settles.includes(adjustment))
  return {
    ...orderRecord(world, order),
    ...callBack(order),
    ...{ definedProducts, lackGoodName, isDeliverySaleNote, buyMessage },
    deliveryName: order.onlineFlag === OrderKind.PickUp ? '到点自提' : '电子配送单',
    receiveName: address?.receiveName,
    receiveTel: address?.receiveTel,
    receiveAdress: order.storageCode ? pointOf(order.storageCode).storageAddress : address && `${address.regionName} ${address.receiveAdress}`,
    productList: order.lines.map(line => lineRecord(world, order, line)),
    linkBookProductAdjustedInfo: settles.length ? adjustmentTotals(settles) : {},
    bookProductAdjustedList: settled.map(({ order, line, adjustment }) => ({ bookCode: order.bookCode, productName: line.goods.productName, amount: adjustment.amount })),
  }
}

export function lineRecord(world: World, { bookCode, finishTime, afterSaleWithin = AFTER_SALE_WITHIN }: Order, line: BookLine): OrderLine {
  const { id, goods, pack, amount, adjustment } = line
  const sign = adjustment?.type === '2' ? -1 : 1
  const totalWeightNumber = amount * pack.amount
  const trueWeightNumber = Number((totalWeightNumber + sign * (adjustment?.quantity ?? 0)).toFixed(2))
  const tooLate = finishTime && world.now() > finishTime + afterSaleWithin
  return {
    ...{ id, bookCode, amount, totalWeightNumber, trueWeightNumber },
    productId: goods.id,
    productNormId: pack.id,
    productName: goods.productName,
    productPic: goods.picUrl,
    tagList: goods.tagList,
    supplierId: goods.supplierId,
    supplierName: goods.supplierName,
    packgeTypeName: pack.packgeUnitName,
    confirmNorm: goods.confirmNorm,
    isMoreAndLess: Number(goods.isMoreAndLess),
    skuValue: pack.skuValue,
    normWeChartVo: { packgeUnitName: pack.packgeUnitName, priceUnitName: pack.priceUnitName, noteAmount: pack.noteAmount },
    weightNumberUnitName: pack.priceUnitName,
    unitPrice: line.price,
    price: line.price,
    totalPrice: lineTotal(line),
    truePrice: lineTotal(line) + sign * (adjustment?.amount ?? 0),
    callBackType: Number(adjustment?.type ?? CallBack.None),
    weightUrl: adjustment && `pictures/balance-scale.svg,${goods.picUrl}`,
    actualWeight: adjustment && trueWeightNumber,
    actualWeightUnitName: pack.priceUnitName,
    remarks: line.remark,
    isAfterSale: caseOfLine(world, line)?.id ?? (tooLate ? -1 : 0),
  }
}

export function adjustmentTotals(adjustments: Adjustment[]) {
  const total = (type: string, status: number) => sum(adjustments, each => each.type === type && each.status === status ? each.amount : 0)
  return { xuBu: total('1', 1), yiBu: total('1', 2), xuTui: total('2', 1), yiTui: total('2', 2) }
}

/** Only a review of a fresh order earns points. */
export function earnsPoints(world: World, { finishTime = 0 }: Order): boolean {
  return world.now() <= finishTime + AFTER_SALE_WITHIN
}

function reviewStatus(world: World, order: Order) {
  if (order.review)
    return '1'
  return order.finishTime ? earnsPoints(world, order) ? '2' : '3' : undefined
}

function callBack(order: Order): Pick<OrderRecord, 'callBackType' | 'callBackState' | 'callBackPrice' | 'callBackTime'> {
  const adjustments = adjustmentsOf([order]).map(({ adjustment }) => adjustment)
  const balance = sum(adjustments, ({ type, amount }) => type === '1' ? amount : -amount)
  if (!balance)
    return { callBackType: CallBack.None }
  return {
    callBackType: balance > 0 ? CallBack.MakeUp : CallBack.Refund,
    callBackState: adjustments.every(({ status }) => status === 2) ? CallBackState.Done : CallBackState.Open,
    callBackPrice: Math.abs(balance),
    callBackTime: adjustments[0].payTime,
  }
}

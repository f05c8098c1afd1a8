/*
 * Lets users apply for after-sale on lines of their orders, read a case and add vouchers to it.
 * `accepted` checks each requested line before `openCase` records it; the calls on an existing
 * case start at `ownCase`, which looks only among the user's own orders. The dictionary calls
 * answer with label trees.
 */
import type { AfterSaleRecord } from '../../../src/models/order/afterSale'
import type { Answers, Area, Ask } from '../../answer'
import { OrderState } from '../../../src/models/order/order'
import { found, need, Refusal } from '../../answer'
import { CITY } from '../account/people'
import { ordersOfUser, ownOrder } from '../order/access'
import { lineRecord } from '../order/replies'
import { lineTotal } from '../order/world'
import { dictionaryTree } from './dictionary'
import { casesOf, CaseState, openCase } from './world'

const answers: Answers = {
  afterSaleFindDictTree: dictionary,
  afterSaleFindDictByType: dictionary,

  clienteleAfterSale(ask) {
    if (!ask.list.length)
      throw new Refusal('请选择售后商品')
    // All lines are accepted, or none.
    for (const { order, line, application } of ask.list.map(record => accepted(ask, record)))
      openCase(ask.world, order, line, application)
    return true
  },

  afterSaleFindAppDetails(ask) {
    // What is named here stays out of `told`. The handling fields are put back in the answer
    // below, whereas `order` and `line` serve only to derive the goods and booking fields.
    const { order, line, dataSource, supplierHandleWay, handleWay, handlePrice, handleRemark, interveneResult, ...told } = ownCase(ask)
    const { productPic, productName, skuValue } = lineRecord(ask.world, order, line)
    const goods = { productPic, productName, skuValue, productAmount: line.amount, productTotalPrice: lineTotal(line) }
    return { ...told, ...goods, bookCode: order.bookCode, bookTime: order.bookTime, areaName: CITY.areaName, handleWay, handlePrice, handleRemark, interveneResult }
  },

  supplementAfterSaleVoucher(ask) {
    const { world, data } = ask
    const { handleStatus, order, progressesList } = ownCase(ask)
    if (handleStatus === CaseState.Done)
      throw new Refusal('售后已完成，不能补充凭证')
    // Appends a step to the progress of the case. Pictures that weren't sent are dropped and the
    // rest joined by commas; with none, the empty text becomes undefined and goes out as null.
    progressesList.push({
      id: world.nextId(),
      handleUserName: order.relationName,
      nodeTitle: '补充售后凭证',
      createTime: world.now(),
      nodeHandleDescription: data.description || undefined,
      nodeHandleCertificate: [data.productFullPic, data.productLabelPic, data.descriptionPic].filter(Boolean).join(',') || undefined,
    })
    return true
  },
}

function dictionary({ data }: Ask) {
  need(data, 'dictType', 'warehouseType')
  return dictionaryTree(data.dictType)
}

function ownCase({ world, user, data }: Ask) {
  const orders = ordersOfUser(world, user)
  // `includes` compares by identity, so a case must hold the order object itself, not a copy.
  // Another user's case gets the same refusal as an id that doesn't exist.
  return found(casesOf(world).find(({ id, order }) => id === Number(data.id) && orders.includes(order)), '售后单不存在')
}

function accepted(ask: Ask, record: AfterSaleRecord) {
  need(record, 'bookCode', 'productId', 'productNormId', 'afterSaleTypeParent', 'afterSaleTypeChildren', 'wantHandle', 'description')
  // `application` keeps the fields that aren't split off here; the product is identified by the
  // order line found below.
  const { bookCode, productId, productNormId, productName, ...application } = record
  const order = ownOrder(ask, bookCode)
  const line = found(order.lines.find(({ goods, pack }) => goods.id === productId && pack.id === productNormId), '订单中没有该商品')
  const mark = lineRecord(ask.world, order, line).isAfterSale!
  // A positive mark means that the line already has a case. A negative one rules it out, and with
  // 0 the order must also be finished.
  if (mark > 0)
    throw new Refusal('该商品已申请售后')
  if (mark < 0 || order.state !== OrderState.Finished)
    throw new Refusal('该订单不在售后时效内')
  return { order, line, application }
}

export const afterSale: Area = { answers }

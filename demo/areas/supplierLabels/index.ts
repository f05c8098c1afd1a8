/*
 * Joins the answers on labels, weighing and samples with one of its own, which lists the goods a
 * supplier keeps in the warehouse or on deposit for bar codes. That list combines the supplier's
 * listings with the amounts sold today.
 */
import type { Answers, Area } from '../../answer'
import { sum } from '../../../src/models/common/lists'
import { need, paged } from '../../answer'
import { dayOf } from '../../clock'
import { supplierOf } from '../supplier/world'
import { ownListings } from '../supplierGoods/world'
import { salesOf } from '../supplierOrders/world'
import { labelAnswers } from './labels'
import { sampleAnswers } from './samples'
import { weighingAnswers } from './weighing'

const barcodeAnswers: Answers = {
  findSelfOrDepositProductPage(ask) {
    const { world, data } = ask
    need(data.search, 'supplierId')
    const supplier = supplierOf(ask)
    // Filtered once ahead of the loop, so that each product below just adds up its own lines.
    const today = salesOf(world, supplier.id).filter(({ order }) => dayOf(order.payTime!) === dayOf(world.now()))
    const stored = ownListings(ask).filter(({ goods, isSelfAndDeposit, isDeposit }) => (isSelfAndDeposit || isDeposit) && goods.productName?.includes(data.search.productName ?? ''))
    // Lines are matched by the goods object itself, not by id. A sum of 0 becomes undefined, so
    // goods not sold today show no amount.
    return paged(stored.map(({ goods, picture, barCode, stockNum }) => ({
      picture,
      productName: goods.productName,
      productCode: goods.productCode,
      barCode,
      supplierName: supplier.name,
      todayAmount: sum(today, ({ line }) => line.goods === goods ? line.amount : 0) || undefined,
      stockCount: stockNum,
    })), data)
  },
}

export const supplierLabels: Area = { answers: { ...labelAnswers, ...weighingAnswers, ...sampleAnswers, ...barcodeAnswers } }

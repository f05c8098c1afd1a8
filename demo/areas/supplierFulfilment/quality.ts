/*
 * Reports on the quality of a supplier's goods: warehouse inspections, and complaints with their
 * share of sales. Inspections are seeded from STORIES on the supplier's sales. Complaints come
 * from failed inspections or from buyers' after-sale cases; both are brought into one shape, so
 * that complaintsOf can filter either through matches. The summary and the detailed list both
 * start from complaintsOf and so agree for the same search.
 */
import type { Complaint } from '../../../src/models/supplier/fulfilment/complaints'
import type { Inspection } from '../../../src/models/supplier/fulfilment/inspection'
import type { Answers, Ask } from '../../answer'
import type { Sale } from '../supplierOrders/world'
import { sum } from '../../../src/models/common/lists'
import { ComplaintStage, Span } from '../../../src/models/supplier/fulfilment/complaints'
import { InspectionState } from '../../../src/models/supplier/fulfilment/inspection'
import { need, paged } from '../../answer'
import { DAY, isWithin, MINUTE } from '../../clock'
import { afterSaleDictionary } from '../afterSale/dictionary'
import { supplierOf } from '../supplier/world'
import { casesOfSupplier } from '../supplierAfterSale/world'
import { goodsOf, salesOf } from '../supplierOrders/world'
import { onSales, ownRecords } from './world'

type Search = Ask['data']

const CHECKS = ['新鲜度', '重量', '包装']
/**
 * The failed text must equal an entry of CHECKS, because inspection compares the two to mark the
 * check that failed. A story without it has passed.
 */
const STORIES: { daysAgo: number, failed?: string, description?: string }[] = [
  { daysAgo: 0, failed: '新鲜度', description: '约两成已不新鲜' },
  { daysAgo: 0, description: '抽检3件，均符合标准' },
  { daysAgo: 0, failed: '重量', description: '抽检2件，每件少约半斤' },
  { daysAgo: 0 },
  { daysAgo: 1, failed: '包装', description: '外包装受潮破损' },
  { daysAgo: 2 },
  { daysAgo: 4 },
]

const inspectionsOf = ownRecords((world, supplierId) => onSales(world, supplierId, STORIES).map(({ daysAgo, ...story }, n) => {
  const day = world.now() - daysAgo * DAY
  // Inspections lie 17 minutes apart, going back from the present time of day, but not beyond
  // local midnight. At 00:30 the third would fall 51 minutes back, on the day before, and is set
  // to 00:00 instead.
  return { ...story, time: Math.max(day - (n + 1) * 17 * MINUTE, new Date(day).setHours(0, 0, 0, 0)) }
}))

export const quality: Answers = {
  checkTaskInspectionList(ask) {
    need(ask.data, 'supplierId')
    const { startDate, endDate, inspectionState, productName = '' } = ask.data
    // Time is checked on the stored record; state and product name exist only after inspection has
    // built the answer, hence the second filter.
    const matching = inspectionsOf(ask).filter(({ time }) => isWithin(time, startDate, endDate)).map(inspection).filter(each =>
      (!inspectionState || each.inspectionState === Number(inspectionState)) && each.productName?.includes(productName))
    return { code: 200, rows: paged(matching, ask.data).records }
  },
  findSupplierSaleAndCusStaCountVo(ask) {
    const complained = complaintsOf(ask, ask.data).map(({ sale }) => sale.line)
    // Sales are matched by payment time but complaints by their own time, so a line complained
    // about may have been sold outside the span.
    const sold = salesOf(ask.world, supplierOf(ask).id).filter(sale => matches(sale, sale.order.payTime!, ask.data)).map(({ line }) => line)
    // Adding the complained lines to the sold ones, and counting each line once, keeps the rate
    // from passing 100 per cent. With sold lines of 6 and 4, and complaints about that 4 and an
    // earlier 5, the result is 9 of 15, or 60.0%.
    const [totalSaleAmount, totalCusAmount] = [[...sold, ...complained], complained].map(lines => sum([...new Set(lines)].map(({ amount }) => amount)))
    // With nothing sold or complained about there is no rate, which avoids dividing by zero.
    return { totalSaleAmount, totalCusAmount, cusRate: totalSaleAmount ? `${(100 * totalCusAmount / totalSaleAmount).toFixed(1)}%` : undefined }
  },
  findSupplierSaleAndCusStaCusDetailListPage(ask) {
    const { name: supplierName, linkPhone: supplierPhone } = supplierOf(ask)
    const records = complaintsOf(ask, ask.data.search).map(({ sale: { order, line }, ...said }): Complaint => (
      { ...goodsOf(line), ...said, amount: line.amount, supplierName, supplierPhone, bookCode: order.bookCode, payTime: order.payTime }
    ))
    return paged(records, ask.data)
  },
}

function inspection({ id, sale: { line }, failed, description, time }: ReturnType<typeof inspectionsOf>[number]): Inspection {
  // Serves the inspection as a whole and each single check: one failed check fails the whole,
  // while the others still show as passed.
  const verdict = (fails: boolean) => Number(fails ? InspectionState.Failed : InspectionState.Passed)
  return {
    id,
    productName: goodsOf(line).productName,
    inspectionState: verdict(!!failed),
    inspectionDescription: description,
    inspectionVoucher: line.goods.picUrl,
    itemList: CHECKS.map(itemName => ({ itemName, inspectionState: verdict(itemName === failed) })),
    inspectionName: '吴晓梅',
    inspectionTel: '13700006120',
    inspectionTime: time,
  }
}

/** Complaints before the warehouse are failed inspections; those after it are buyers' after-sale cases. */
function complaintsOf(ask: Ask, search: Search) {
  need(search, 'supplierId', 'custCompType', 'dateType')
  // Any stage other than BeforeWarehouse leads to the buyers' cases.
  const complaints = search.custCompType === ComplaintStage.BeforeWarehouse ? failedInspections(ask) : buyersCases(ask)
  return complaints.filter(({ sale, cusTime }) => matches(sale, cusTime, search))
}

function failedInspections(ask: Ask) {
  return inspectionsOf(ask).filter(({ failed }) => failed).map(({ sale, failed, description, time }) => (
    { sale, afterTypeName: `${failed}不合格`, cusTime: time, smallCategory: description, descriptionPic: sale.line.goods.picUrl }
  ))
}

function buyersCases(ask: Ask) {
  const types = afterSaleDictionary.filter(({ dictType }) => dictType === 'AFTER_SALES_TYPE')
  return casesOfSupplier(ask.world, supplierOf(ask).id).map(({ order, line, afterSaleTypeParent, createTime, description, descriptionPic }) => {
    // The case stores a dictionary value; its label is looked up here and stays undefined if the
    // dictionary lacks it.
    const afterTypeName = types.find(({ dictValue }) => dictValue === afterSaleTypeParent)?.dictLabel
    return { sale: { order, line }, afterTypeName, cusTime: createTime, smallCategory: description, descriptionPic }
  })
}

function matches({ order, line }: Sale, time: number, search: Search): boolean {
  const { dateType, startTime, endTime, currentMonth, roleCode, productName = '' } = search
  // The narrowest category given decides, third before second before first. Comparing whole ids
  // split from parentIds keeps 12 from matching 123.
  const categoryId = search.thirdTypeId || search.secondTypeId || search.firstTypeId
  // Only a day span reads startTime and endTime; any other passes currentMonth as both bounds.
  return (dateType === Span.Day ? isWithin(time, startTime, endTime) : isWithin(time, currentMonth, currentMonth))
    && (!roleCode || order.buyer.roleCode === roleCode)
    && (!categoryId || line.goods.parentIds.split(',').includes(String(categoryId)))
    && goodsOf(line).productName.includes(productName)
}

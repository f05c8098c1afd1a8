import type { SupplierAfterSaleCase } from '../../../src/models/supplier/afterSale/cases'
import type { DutyDivisionRecord } from '../../../src/models/supplier/afterSale/duties'
import type { Answers, Area, Ask } from '../../answer'
import type { AfterSaleCase } from '../afterSale/world'
import type { Duty } from './world'
import { HandleWay, isBroughtBack } from '../../../src/models/supplier/afterSale/cases'
import { Appeals, canAnswer } from '../../../src/models/supplier/afterSale/duties'
import { found, need, pagedList, Refusal } from '../../answer'
import { DAY } from '../../clock'
import { afterSaleDictionary } from '../afterSale/dictionary'
import { CaseState, decideCase } from '../afterSale/world'
import { lineTotal, paidFor } from '../order/world'
import { supplierOf } from '../supplier/world'
import { goodsOf } from '../supplierOrders/world'
import { casesOfSupplier, dutiesOf } from './world'

const BRING_BACK_WITHIN = DAY
const APPEAL_WITHIN = 3 * DAY

const ownCases = (ask: Ask) => casesOfSupplier(ask.world, supplierOf(ask).id)
const ownDuties = (ask: Ask) => dutiesOf(ask.world, supplierOf(ask).id)
const secondsUntil = (time: number, now: number) => Math.max(Math.floor((time - now) / 1000), 0)

const answers: Answers = {
  afterSaleFindDictAll: () => afterSaleDictionary,
  afterSaleSupplierPageList: ask => listed(ask, ownCases(ask).filter(each => mentions(ask, each)).map(each => caseRow(each, ask.world.now()))),
  dutyDividePageListForSupplier: ask => listed(ask, ownDuties(ask).filter(({ of }) => mentions(ask, of)).map(each => dutyRow(each, ask.world.now()))),
  afterSaleFindProgress: ask => found(ownCases(ask).find(({ id }) => id === Number(ask.data.historyId))).progressesList,
  afterSaleSupplierHandle: ask => decide(ask, HandleWay.Supplier, HandleWay.Platform),
  supplierBringBackHandle: ask => decide(ask, HandleWay.TakeBack, HandleWay.LeaveToPlatform),
  supplierToughLuck(ask) {
    openDuty(ask).admitted = true
    return true
  },
  appealComplainting(ask) {
    need(ask.data, 'complaintReason', 'complaintDescription', 'complaintCertificate')
    const duty = openDuty(ask)
    duty.handling = duty.handling === Appeals.None ? Appeals.One : Appeals.Two
    duty.checkComplaint = undefined
    return true
  },
}

function mentions({ data: { keyword = '' } }: Ask, { order, line }: AfterSaleCase): boolean {
  return `${order.bookCode} ${line.goods.productName}`.includes(keyword)
}

function listed<Row>({ data }: Ask, rows: Row[]) {
  need(data, 'supplierId', 'chargePerson')
  return pagedList(rows, data)
}

function decide(ask: Ask, itself: HandleWay, platform: HandleWay) {
  const { world, data: { id, supplierHandleWay } } = ask
  const record = found(ownCases(ask).find(each => each.id === id))
  if (record.handleStatus !== CaseState.Open || ![itself, platform].includes(supplierHandleWay))
    throw new Refusal('该售后单不能这样处理')
  const takesIt = supplierHandleWay === itself
  decideCase(world, record, supplierHandleWay, takesIt ? CaseState.InHand : CaseState.WithPlatform)
  record.progressesList = [
    ...record.progressesList.filter(({ checkStatus }) => checkStatus !== '0'),
    { id: world.nextId(), handleUserName: supplierOf(ask).name, nodeTitle: '供应商处理', checkStatus: '1', createTime: world.now(), nodeHandleDescription: takesIt ? '由供应商处理' : '交由平台处理' },
  ]
  return true
}

function openDuty(ask: Ask): Duty {
  const duty = found(ownDuties(ask).find(({ id }) => id === Number(ask.data.id)))
  if (!canAnswer(dutyRow(duty, ask.world.now())))
    throw new Refusal('该责任单已不能处理')
  return duty
}

function caseRow(record: AfterSaleCase, now: number): SupplierAfterSaleCase {
  const { id, line, dataSource, createTime, description, supplierHandleWay } = record
  const left = isBroughtBack(record) ? secondsUntil(createTime + BRING_BACK_WITHIN, now) : 0
  return {
    id,
    dataSource,
    handleStatus: String(record.handleStatus),
    createTime,
    description,
    describePicUrl: record.descriptionPic || undefined,
    ...goodsOf(line),
    productAmount: line.amount,
    productUnitPrice: Math.round(paidFor(line) / line.amount),
    supplierHandleWay,
    surplusBringBackTime: left,
    isBringBackTimeout: left ? 0 : 1,
    callBackBookCode: undefined,
  }
}

function dutyRow({ of, admitted, ...duty }: Duty, now: number): DutyDivisionRecord {
  const complainAging = admitted ? 0 : secondsUntil(duty.createTime + APPEAL_WITHIN, now)
  return {
    ...duty,
    afterSaleTypeParent: of.afterSaleTypeParent,
    afterSaleTypeChildren: of.afterSaleTypeChildren,
    status: complainAging ? 0 : 1,
    bookCode: of.order.bookCode,
    chargePersonName: of.line.goods.supplierName,
    handleWay: '1',
    smallCategory: of.description,
    descriptionPic: of.descriptionPic || undefined,
    ...goodsOf(of.line),
    productAmount: of.line.amount,
    productTotalPrice: lineTotal(of.line),
    complainAging,
  }
}

export const supplierAfterSale: Area = { answers }

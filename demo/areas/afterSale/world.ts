import type { World } from '../../world'
import type { BookLine, Order } from '../order/world'
import { OrderState } from '../../../src/models/order/order'
import { DAY, MINUTE } from '../../clock'
import { part } from '../../part'
import { ordersOf, paidFor, STEP } from '../order/world'

export const CaseState = { Prepared: -1, Open: 0, InHand: 1, Done: 2, WithPlatform: 3 } as const

export interface Step {
  id: number
  handleUserName: string
  nodeTitle: string
  createTime: number
  /** "0" pending, "1" agreed, "2" refused. */
  checkStatus?: string
  nodeHandleDescription?: string
  nodeHandleCertificate?: string
}

/** What a buyer says about one line; pictures are paths with commas between. */
export interface Application {
  /** Values of the dictionary AFTER_SALES_TYPE: "1" quality, "2" quantity, "3" not delivered; below "1" come "11", "12" … */
  afterSaleTypeParent: string
  afterSaleTypeChildren: string
  /** Value of the dictionary WANT_HANDLE: "1" a refund, "2" an exchange. */
  wantHandle: string
  description: string
  productFullPic: string
  productLabelPic: string
  descriptionPic: string
}

/** A case covers one whole line of an order. */
export interface AfterSaleCase extends Application {
  id: number
  order: Order
  line: BookLine
  createTime: number
  /** `CaseState` */
  handleStatus: number
  /** "1", "2" and "4": the goods are brought back. With another value they were missing. */
  dataSource: string
  /** "0" undecided, "1" the supplier handles it, "2" the platform, "4" take back, "5" left to the platform, "6" take-back ordered. */
  supplierHandleWay: string
  /** Set when the supplier has decided: the case is done at this time. Seeded cases stay as they are. */
  closeTime?: number
  handleWay?: string
  handlePrice?: number
  handleRemark?: string
  interveneResult?: string
  progressesList: Step[]
}

const MISSING = { afterSaleTypeParent: '3', afterSaleTypeChildren: '31', wantHandle: '1', description: '清点时发现这一样没有送到' }
const SPOILT = { afterSaleTypeParent: '1', afterSaleTypeChildren: '11', wantHandle: '1', description: '打开后有一部分已经不新鲜，没法用' }
const CRUSHED = { afterSaleTypeParent: '1', afterSaleTypeChildren: '12', wantHandle: '2', description: '包装压破了，请换一份' }

const STORIES: [typeof MISSING, Partial<AfterSaleCase>][] = [
  [MISSING, { handleStatus: CaseState.Open }],
  [SPOILT, { handleStatus: CaseState.Open }],
  [CRUSHED, { handleStatus: CaseState.InHand, supplierHandleWay: '4' }],
  [SPOILT, { handleStatus: CaseState.WithPlatform, supplierHandleWay: '5', interveneResult: '平台已核实，由供应商承担本次损失' }],
  [MISSING, { handleStatus: CaseState.Prepared }],
]
const WANTS_REFUND = '1'
const REFUNDED = { handleWay: '退款', handleRemark: '情况属实，货款已原路退回' }
const EXCHANGED = { handleWay: '换货', handleRemark: '情况属实，已安排换货' }
const DONE = { handleStatus: CaseState.Done, supplierHandleWay: '1', ...REFUNDED }

const stored = part(seedCases)

/** All cases, the latest first, as the clock has left them. */
export function casesOf(world: World): AfterSaleCase[] {
  const cases = stored(world)
  for (const each of cases.filter(({ handleStatus, closeTime = Infinity }) => handleStatus !== CaseState.Done && closeTime <= world.now()))
    close(world, each)
  return cases
}

/** The supplier takes a case on or leaves it to the platform; either way the buyer soon has what they asked for. */
export function decideCase(world: World, record: AfterSaleCase, supplierHandleWay: string, handleStatus: number) {
  Object.assign(record, { supplierHandleWay, handleStatus, closeTime: world.now() + STEP })
}

function close(world: World, record: AfterSaleCase) {
  const outcome = record.wantHandle === WANTS_REFUND ? { ...REFUNDED, handlePrice: paidFor(record.line) } : EXCHANGED
  Object.assign(record, outcome, { handleStatus: CaseState.Done })
  const step = { nodeTitle: `${outcome.handleWay}完成`, nodeHandleDescription: outcome.handleRemark, createTime: record.closeTime! }
  record.progressesList.push({ id: world.nextId(), handleUserName: '平台客服', checkStatus: '1', ...step })
}

export function caseOfLine(world: World, line: BookLine): AfterSaleCase | undefined {
  return casesOf(world).find(each => each.line === line)
}

export function openCase(world: World, order: Order, line: BookLine, application: Application): AfterSaleCase {
  const opened = newCase(world.nextId(), order, line, application, world.now())
  casesOf(world).unshift(opened)
  return opened
}

function newCase(id: number, order: Order, line: BookLine, application: Application, createTime: number): AfterSaleCase {
  return {
    ...application,
    id,
    order,
    line,
    createTime,
    handleStatus: CaseState.Open,
    dataSource: application.afterSaleTypeParent === MISSING.afterSaleTypeParent ? '3' : '1',
    supplierHandleWay: '0',
    progressesList: [{ id: id * 10, handleUserName: order.relationName, nodeTitle: '提交售后申请', createTime }],
  }
}

/** Each buyer has an open case for one of the latest orders and closed ones for some older orders, about suppliers' goods where possible. */
function seedCases(world: World): AfterSaleCase[] {
  const finished = ordersOf(world).filter(({ state, driver, travels }) => state === OrderState.Finished && driver && !travels)
  const byBuyer = [...new Set(finished.map(({ buyer }) => buyer.relationCode))].map(code => finished.filter(({ buyer }) => buyer.relationCode === code))

  const seed = (order: Order, [told, outcome]: typeof STORIES[number], createTime: number) => {
    const line = order.lines.find(({ goods }) => goods.supplierId) ?? order.lines[0]
    const picture = told === MISSING ? '' : line.goods.picUrl
    const application = { ...told, productFullPic: picture, productLabelPic: picture, descriptionPic: picture }
    return withProgress({ ...newCase(line.id + 30_000, order, line, application, createTime), ...outcome })
  }
  const running = byBuyer.filter(orders => orders[1]).map((orders, n) => seed(orders[1], STORIES[n % STORIES.length], world.now() - (5 + n * 45) * MINUTE))
  const done = byBuyer.flatMap(orders => orders.filter((_, n) => n % 9 === 4)).map(order => seed(order, [SPOILT, DONE], order.finishTime! + DAY / 4))
  return [...running, ...done].sort((a, b) => b.createTime - a.createTime)
}

function withProgress(told: AfterSaleCase): AfterSaleCase {
  const { id, handleStatus, line, createTime, progressesList } = told
  const step = (handleUserName: string, nodeTitle: string, checkStatus: string, nodeHandleDescription?: string) => {
    const n = progressesList.length
    progressesList.push({ id: id * 10 + n, handleUserName, nodeTitle, checkStatus, nodeHandleDescription, createTime: createTime + n * MINUTE })
  }
  const supplier = line.goods.supplierName ?? '平台自营'
  if (handleStatus === CaseState.WithPlatform) {
    step(supplier, '供应商处理', '2', '出库时抽检合格，请平台核实')
    step('平台客服', '平台介入', '0')
  }
  else if (handleStatus !== CaseState.Prepared) {
    step(supplier, '供应商处理', handleStatus === CaseState.Open ? '0' : '1')
  }
  if (handleStatus === CaseState.Done) {
    step('平台客服', '退款完成', '1', told.handleRemark)
    told.handlePrice = paidFor(line)
  }
  return told
}

/*
 * Gives a supplier its supply tasks, lets it accept or refuse them in time, and stores what it
 * reports afterwards. tasksOf seeds the tasks from earlier sales; the handlers change them in
 * place and rely on getting the same objects again. Expiry is worked out by stateOf at each
 * reading, and the tabs and the sent records build on that. Reports on trouble or on amounts go
 * through reportedTask, which wants an accepted task, and record flattens them into the task that
 * is sent.
 */
import type { AmountReport, ExceptionReport, SupplyTask } from '../../../src/models/supplier/fulfilment/supplyTask'
import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import { DeadlineSource, defaultDeliveryDate } from '../../../src/models/supplier/fulfilment/deadlines'
import { TaskAnswer, TaskState, VOUCHER_PRINTED, WorkTab } from '../../../src/models/supplier/fulfilment/supplyTask'
import { blanks, found, need, paged, Refusal } from '../../answer'
import { HOUR, isWithin, MINUTE, timeText } from '../../clock'
import { supplierOf } from '../supplier/world'
import { vouchersOf } from '../supplierLabels/world'
import { goodsOf } from '../supplierOrders/world'
import { onSales, ownRecords } from './world'

interface Story {
  /**
   * This is the stored state; a pending task whose time is over keeps it and is only shown as
   * expired.
   */
  state: TaskState
  /** Minutes that are left to accept the task; below 0 the time is over. */
  minutes: number
  remark?: string
  exception?: ExceptionReport
  amount?: AmountReport
}

function stories(now: number): Story[] {
  const filedAt = timeText(now - HOUR)
  return [
    { state: TaskState.Pending, minutes: 45, remark: '客户要求当天采摘，请挑新鲜的' },
    { state: TaskState.Pending, minutes: 5 },
    { state: TaskState.ToDeliver, minutes: -20 },
    { state: TaskState.ToDeliver, minutes: -40, exception: { type: '2', exceptionRemark: '市场堵车，预计晚到半小时', feedbackUserName: '赵黔生', feedbackTime: filedAt } },
    { state: TaskState.Delivered, minutes: -90, amount: { weight: '20', unitPrice: '2.6', voucher: 'pictures/leafy-green.svg', inputUserName: '赵黔生', inputTime: filedAt } },
    { state: TaskState.Refused, minutes: -100 },
    { state: TaskState.Expired, minutes: -120 },
    { state: TaskState.Handled, minutes: -150 },
  ]
}

const tasksOf = ownRecords((world, supplierId) => onSales(world, supplierId, stories(world.now())).map((task) => {
  // A task has one hour from its report to its timeout: with 45 minutes left it was reported 15
  // minutes ago, and with -20 it was reported 80 minutes ago.
  const timeout = world.now() + task.minutes * MINUTE
  // The task gets a second number besides the id from onSales. Accepting and refusing go by id,
  // the later reports by selectId, so the two must not be mixed up.
  return { ...task, selectId: world.nextId(), timeout, reportTime: timeout - HOUR, deliveryDate: defaultDeliveryDate(world.now()) }
}))

type Task = ReturnType<typeof tasksOf>[number]

export const supplyTasks: Answers = {
  coordinatorTaskTime_findInfoByDataSource({ data }) {
    need(data, 'dataSource')
    return { finishTime: Number(data.dataSource) === DeadlineSource.ReportBack ? '23:30' : '3:00' }
  },
  findOrderByRepurchase(ask) {
    need(ask.data.search, 'supplierId', 'state')
    const { state, deliveryDate, productName = '', startDate, endDate } = ask.data.search
    // The tab is compared with the worked-out state, so a task moves to the done tab when its time
    // runs out, without being changed.
    const matching = tasksOf(ask).filter(task => tabOf(ask.world, task) === state
      && (!deliveryDate || task.deliveryDate === deliveryDate)
      && goodsOf(task.sale.line).productName.includes(productName)
      && isWithin(task.reportTime, startDate, endDate))
    return paged(matching.map(task => record(ask, task)), ask.data)
  },
  procInstanceOperate(ask) {
    need(ask.data, 'supplyNo', 'operateType')
    const task = found(tasksOf(ask).find(({ id }) => id === ask.data.supplyNo))
    // stateOf is asked instead of the stored state, which would still say pending after the
    // timeout.
    if (stateOf(ask.world, task) !== TaskState.Pending)
      throw new Refusal('该任务已不能接单或拒单')
    // Any operateType other than Accept refuses the task.
    task.state = ask.data.operateType === TaskAnswer.Accept ? TaskState.ToDeliver : TaskState.Refused
    return true
  },
  procInstance_supplyExceptionFeedback(ask) {
    need(ask.data, 'id', 'type')
    const { type, exceptionRemark } = ask.data
    // A new report replaces the earlier one as a whole, so a remark left out now does not survive
    // from before.
    reportedTask(ask).exception = { type, exceptionRemark, feedbackUserName: ask.user.info.realname, feedbackTime: timeText(ask.world.now()) }
    return true
  },
  procInstance_supplyRemark(ask) {
    need(ask.data, 'id', 'weight', 'unitPrice', 'totalAmount', 'voucher')
    const { weight, unitPrice, specialRemark, voucher } = ask.data
    // The name and the time come from the session and the world's clock, not from the request. The
    // entry replaces an earlier one.
    reportedTask(ask).amount = { weight, unitPrice, specialRemark, voucher, inputUserName: ask.user.info.realname, inputTime: timeText(ask.world.now()) }
    return true
  },
}

/**
 * Only a pending task can run out; an accepted one keeps its state however old it gets. At the
 * very moment of the timeout it already counts as expired.
 */
function stateOf(world: World, { state, timeout }: Task): TaskState {
  return state === TaskState.Pending && timeout <= world.now() ? TaskState.Expired : state
}

function tabOf(world: World, task: Task): WorkTab {
  return [TaskState.Pending, TaskState.ToDeliver].includes(stateOf(world, task)) ? WorkTab.Pending : WorkTab.Done
}

/**
 * The comparison rests on the order of the values in TaskState, so a state added or moved there
 * can change which tasks accept reports.
 */
function reportedTask(ask: Ask): Task {
  return found(tasksOf(ask).find(({ selectId, state }) => selectId === ask.data.id && state >= TaskState.ToDeliver), '请先接单')
}

function record(ask: Ask, task: Task): SupplyTask {
  const { id, selectId, timeout, remark, reportTime, exception, amount, sale: { order, line } } = task
  // Vouchers are matched by the order object itself, so those for other lines of the same order
  // are included. The inner line is the voucher's and hides the task's line.
  const voucherList = vouchersOf(ask.world, supplierOf(ask).id)
    .filter(voucher => voucher.order === order)
    .map(({ line, labelling }) => ({ id: line.id, bookCode: order.bookCode, productNormId: line.pack.id, printState: labelling.printed ? VOUCHER_PRINTED : 1 }))
  // The blanks come first so that the fields of a filed report replace them. Spreading a missing
  // exception or amount adds nothing, and the two flags at the end tell whether each was filed.
  return {
    ...blanks<SupplyTask>('type', 'exceptionRemark', 'weight', 'unitPrice', 'specialRemark', 'voucher'),
    ...goodsOf(line),
    ...exception,
    ...amount,
    id,
    selectId,
    handleState: stateOf(ask.world, task),
    timeoutValue: String(timeout),
    stockAmount: line.amount,
    remark,
    bookCode: order.bookCode,
    reportTime,
    voucherList,
    exceptionSubmitted: !!exception,
    remarkSubmitted: !!amount,
  }
}

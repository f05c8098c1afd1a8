/*
 * Answers the invoice requests: listing orders that can be invoiced, keeping a buyer's titles,
 * applying for an invoice and showing applications. An application passes from the month list
 * through savedTitle and invoiceableOrders into the shared applications list, after which its
 * orders no longer count as invoiceable. Two views read that list: the page list picks by the
 * buyer's relationCode, while the detail and the older record requests pick by the orders the user
 * can reach. Row builders at the end shape the replies and compute amounts from the orders instead
 * of storing them.
 */
import type { InvoiceApplication } from '../../../src/models/invoice/application'
import type { OpenInvoiceRecord } from '../../../src/models/invoice/record'
import type { Answers, Area, Ask } from '../../answer'
import type { Order } from '../order/world'
import type { Application } from './world'
import { InvoiceState, isDecided } from '../../../src/models/invoice/application'
import { isCompany } from '../../../src/models/invoice/title'
import { found, need, paged, Refusal } from '../../answer'
import { DAY, isWithin, timeText } from '../../clock'
import { ordersOfUser } from '../order/access'
import { byMonth, totalOf } from '../order/world'
import { invoiceableOrders, invoicesOf } from './world'

const answers: Answers = {
  openInvoicePlus_finAppPageList({ world, buyer, data }) {
    const { state, startApplyTime, endApplyTime } = data.search ?? {}
    // filter makes a new array, so the sort leaves the shared applications list in its own order.
    const own = invoicesOf(world).applications.filter(({ owner }) => owner === buyer.relationCode).sort((a, b) => b.applyTime - a.applyTime)
    return paged(own.filter(each => (!state || each.state === state) && isWithin(each.applyTime, startApplyTime, endApplyTime)).map(applicationRow), data)
  },

  openInvoicePlus_finAppMonthBookPageList({ world, buyer, data }) {
    const { restaurantName = '', currentMonth } = data.search ?? {}
    // The text may match part of the shop's name or of the receiver's phone. The default '' is
    // included in every string, so an absent name filters nothing.
    const orders = invoiceableOrders(world, buyer.relationCode).filter(({ relationName, address }) => `${relationName} ${address.receiveTel}`.includes(restaurantName))
    return paged(byMonth(orders).filter(([month]) => !currentMonth || month === currentMonth).map(monthRow), data)
  },

  openInvoicePlus_findInfoByParam: savedTitle,

  // A buyer keeps one title per upType. The sent id must equal the saved one's: a new title is
  // refused when one exists, and so is an id when none is saved. A null id counts as absent. The
  // two fields taken out of data beside the title are not stored.
  openInvoicePlus_saveBaseInfo(ask) {
    const { world, buyer, data: { appVersion, switchXENoRest, ...title } } = ask
    need(title, 'upType', 'invoiceCategory', 'name', 'phone', ...isCompany(title) ? ['taxpayerIdentification'] : [])
    const saved = savedTitle(ask)
    if (saved?.id !== (title.id ?? undefined))
      throw new Refusal('该类型的抬头只能保存一个')
    // The stored object is changed in place, so fields that were not sent keep their old values.
    // Applications hold their own copy of the title and don't change with it.
    if (saved)
      return Object.assign(saved, title).id
    const id = world.nextId()
    invoicesOf(world).titles.push({ owner: buyer.relationCode, title: { ...title, id } })
    return id
  },

  openInvoicePlus_addInvoiceBooks(ask) {
    const { world, user, buyer: { relationCode: owner }, data } = ask
    need(data, 'invoicePrice', 'bookCodes', 'invoiceTitleId')
    const title = savedTitle(ask)
    if (title?.id !== data.invoiceTitleId)
      throw new Refusal('发票抬头不存在')
    const open = invoiceableOrders(world, owner)
    // Codes are looked up among the orders still open to this buyer, so one foreign, unsettled or
    // already invoiced order stops the whole application before anything is stored.
    const orders = String(data.bookCodes).split(',').map(code => found(open.find(({ bookCode }) => bookCode === code), `订单${code}不能开票`))
    // The client's price is only compared; the amount shown later is again the total of the
    // orders.
    if (totalOf(orders) !== data.invoicePrice)
      throw new Refusal('开票金额与订单金额不一致')
    const applyName = user.info.realname ?? user.info.mobile
    // The title is copied to freeze it as it was on applying. Adding the application is also what
    // takes its orders out of invoiceableOrders.
    invoicesOf(world).applications.unshift({ id: world.nextId(), owner, state: InvoiceState.Waiting, orders, title: { ...title }, applyName, applyTime: world.now() })
    return true
  },

  openInvoicePlus_findInvoiceBooksDetail(ask) {
    const application = namedApplication(ask)
    const { orders, title, applyName, applyTime, remark } = application
    // Issuer fields appear only once the application is decided, with a time one day after it was
    // made.
    const issuer = isDecided(application) ? { openUserName: '黄晓岚', openPhone: '13900000020', openTime: applyTime + DAY } : {}
    const bookInfoList = orders.map(order => ({ bookCode: order.bookCode, payPrice: totalOf([order]), payTime: order.payTime, finishTime: order.finishTime }))
    return { ...applicationRow(application), ...issuer, applyName, remark, baseInfoEntity: title, bookCodesCount: orders.length, bookInfoList }
  },

  open_invoice_record: ask => paged(applicationsOfUser(ask).filter(({ state }) => state === InvoiceState.Issued).map(olderRecord), ask.data),
  getInvoiceDetail: ask => olderRecord(namedApplication(ask)),
}

/**
 * Returns the stored title itself, not a copy, which lets openInvoicePlus_saveBaseInfo update it.
 * The result is undefined when the buyer has none of this upType.
 */
function savedTitle({ world, buyer, data }: Ask) {
  need(data, 'upType')
  return invoicesOf(world).titles.find(({ owner, title }) => owner === buyer.relationCode && title.upType === Number(data.upType))?.title
}

/**
 * The first order stands for the whole application: if the user can reach it, the application is
 * listed. Orders are compared by identity.
 */
function applicationsOfUser({ world, user }: Ask): Application[] {
  const own = ordersOfUser(world, user)
  return invoicesOf(world).applications.filter(({ orders }) => own.includes(orders[0]))
}

function namedApplication(ask: Ask): Application {
  return found(applicationsOfUser(ask).find(({ id }) => id === Number(ask.data.id)))
}

function applicationRow({ id, state, orders, title: { name, phone, invoiceCategory }, applyTime, invoiceUrl }: Application): InvoiceApplication {
  return { id, state, name, phone, invoiceCategory, applyTime, invoiceUrl, invoicePrice: totalOf(orders) }
}

function monthRow([currentMonth, orders]: [string, Order[]]) {
  const bookDetailList = orders.map(order => ({
    id: order.id,
    bookCode: order.bookCode,
    currentMonth,
    productCount: order.lines.length,
    payPrice: totalOf([order]),
    payTime: timeText(order.payTime ?? order.bookTime),
  }))
  return { currentMonth, bookCount: orders.length, bookTotalPayPrice: totalOf(orders), bookDetailList }
}

function olderRecord({ id, applyTime, orders, title, remark }: Application): OpenInvoiceRecord {
  return {
    id,
    remark,
    createTime: applyTime,
    invoiceType: 1,
    amount: totalOf(orders),
    bookCodeList: orders.map(({ bookCode }) => bookCode),
    bookNum: orders.length,
    email: title.receiptEmail,
    upType: isCompany(title) ? 1 : 2,
    companyName: title.name,
    companyTax: title.taxpayerIdentification,
    companyAddr: title.companyAddress,
    companyPhone: title.companyPhone,
    companyBankName: title.bankName,
    companyBankAccount: title.bankAccount,
  }
}

export const invoice: Area = { answers }

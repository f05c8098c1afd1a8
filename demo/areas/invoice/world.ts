/*
 * Keeps the invoice titles and applications of a world and decides which orders may still be
 * invoiced. seedInvoices builds the starting state from settled orders, giving every owner a
 * personal title and applications for the oldest months. invoiceableOrders then subtracts the
 * orders of those and later applications from the settled ones. Nothing marks an order as
 * invoiced; it follows from the applications list alone.
 */
import type { InvoiceTitle } from '../../../src/models/invoice/title'
import type { World } from '../../world'
import type { Order } from '../order/world'
import { Buffer } from 'node:buffer'
import { Role } from '../../../src/models/account/role'
import { yuanText } from '../../../src/models/common/money'
import { InvoiceState } from '../../../src/models/invoice/application'
import { TitleKind } from '../../../src/models/invoice/title'
import { OrderState } from '../../../src/models/order/order'
import { DAY } from '../../clock'
import { part } from '../../part'
import { byMonth, ordersOf, totalOf } from '../order/world'

/** An order can be invoiced this long after it was finished. */
const WAIT = 7 * DAY

export interface Application {
  id: number
  /** The buyer's `relationCode`. */
  owner: string
  state: number
  orders: Order[]
  title: InvoiceTitle
  applyName: string
  applyTime: number
  invoiceUrl?: string
  remark?: string
}

/** States of the invoices for a buyer's oldest months, the latest month first. */
const SEEDED_STATES = [InvoiceState.Waiting, InvoiceState.Issuing, InvoiceState.Refused, InvoiceState.Issued, InvoiceState.Issued]

export const invoicesOf = part(seedInvoices)

/**
 * A refused application gives its orders back, so they can be applied for again. Orders are
 * matched by identity, so applications must hold the objects from ordersOf, not copies.
 */
export function invoiceableOrders(world: World, owner: string): Order[] {
  const taken = invoicesOf(world).applications.filter(({ state }) => state !== InvoiceState.Refused).flatMap(({ orders }) => orders)
  return settledOrders(world).filter(order => order.buyer.relationCode === owner && !taken.includes(order))
}

/**
 * Kept apart from invoiceableOrders because seeding needs it: invoiceableOrders reads invoicesOf,
 * the very state that seedInvoices is still building.
 */
function settledOrders(world: World): Order[] {
  return ordersOf(world).filter(({ state, finishTime, buyer }) => state === OrderState.Finished && finishTime! < world.now() - WAIT && buyer.roleCode !== Role.Government)
}

function seedInvoices(world: World) {
  const titles: { owner: string, title: InvoiceTitle }[] = []
  const applications: Application[] = []
  const all = settledOrders(world)

  for (const owner of new Set(all.map(({ buyer }) => buyer.relationCode))) {
    const own = all.filter(({ buyer }) => buyer.relationCode === owner)
    // own has at least one order, since the owner was taken from the same list.
    const { receiveName: name, receiveTel: phone } = own[0].address
    const person = { id: world.nextId(), upType: TitleKind.Personal, invoiceCategory: 1, name, phone, receiptEmail: 'caiwu@example.com' }
    titles.push({ owner, title: person })

    // With the latest month first, the negative slice takes the five oldest months and leaves
    // newer ones open to invoicing. An owner with five months or fewer has them all used, starting
    // from the first state.
    byMonth(own).slice(-SEEDED_STATES.length).forEach(([, orders], n) => {
      const title = n % 2 ? companyTitle(person, orders[0]) : { ...person }
      // Applications are dated 1, 7, 25, 55 and 97 days back for n from 0 to 4. Odd n uses a
      // company title, even n a copy of the personal one.
      const application: Application = { id: world.nextId(), owner, state: SEEDED_STATES[n], orders, title, applyName: name, applyTime: world.now() - (1 + n * n * 6) * DAY }
      if (application.state === InvoiceState.Issued)
        application.invoiceUrl = drawInvoice(world, application)
      if (application.state === InvoiceState.Refused)
        application.remark = '抬头信息有误，请核对后重新申请'
      applications.push(application)
    })
  }
  return { titles, applications }
}

/**
 * The spread of person comes first, so the company's upType and name replace the personal ones,
 * while id, phone and receiptEmail carry over.
 */
function companyTitle(person: InvoiceTitle, { relationName, address }: Order): InvoiceTitle {
  const bank = { bankName: '示例银行贵阳分行', bankAccount: '6200000000001234', companyPhone: '0851-00000000', companyAddress: address.receiveAdress }
  return { ...person, ...bank, upType: TitleKind.Company, name: `贵州${relationName}餐饮有限公司`, taxpayerIdentification: '91520100MA0000001X' }
}

/** Returns the path of the picture. */
function drawInvoice(world: World, { id, title, orders }: Application): string {
  const path = `uploads/invoice-${id}.svg`
  const lines = [`发票号码：${id}`, `购买方：${title.name}`, '项目名称：食材', `价税合计：¥${yuanText(totalOf(orders))}`]
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="700" height="440" font-family="sans-serif" font-size="24" fill="#8a4b2d">
<rect width="700" height="440" fill="#fffaf2"/><rect x="30" y="110" width="640" height="300" fill="none" stroke="#8a4b2d"/>
<text x="350" y="70" font-size="36" text-anchor="middle">电子发票（演示）</text>
${lines.map((line, n) => `<text x="56" y="${170 + n * 64}">${line}</text>`).join('')}</svg>`
  // The file is stored under a path with a leading slash, but the returned path has none; whoever
  // builds a link must add it.
  world.files.set(`/${path}`, { type: 'image/svg+xml', bytes: Buffer.from(picture) })
  return path
}

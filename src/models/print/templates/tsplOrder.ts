/*
 * Builds the bytes of TSPL labels for 70x50, 60x60 and 60x40 paper. Each exported template opens a
 * page and returns the first layout that applies: barcode, sample, then order. The three order
 * layouts draw the name and quantity at the top, a rule, and then the route, buyer and foot rows
 * placed relative to a `y` that depends on whether the order is personal. Unlike on a CPCL page,
 * the text size goes with each call, so nothing carries over from one text to the next.
 */
import type { Label } from '../label'
import type { OrderTexts } from '../labelTexts'
import type { LabelJob, Template, TsplPage } from './page'
import { displayLines, editionName, orderTexts, printTime, traceAddress } from '../labelTexts'
import { tsplBarcodeLabel } from './barcode'
import { BROAD, gp3120Page, LARGE, NORMAL, TALL, tsplPage } from './page'
import { sampleLabel, TSPL_SAMPLE, TSPL_SAMPLE_60X40 } from './sample'

export const deli886BWData: Template = (label, job) => {
  const page = tsplPage(70, 50, job)
  if (label.isBarcode)
    return tsplBarcodeLabel(page, label, { name: { x: 26, y: 10, step: 50, chunk: 20 }, supplier: { x: 26, y: 30 }, below: 50 })
  if (label.isSamplecode)
    return sampleLabel(page, label, job, TSPL_SAMPLE)
  return wideOrderLabel(page, label, job, { textX: 160, serialX: 380, areaY: 150 })
}

export const gp3120Data: Template = (label, job) => {
  // Raises the shared count in `job`, so it has to be called once per label, barcode and sample
  // labels included. Counts 0 and 1 give a page of 52 mm and count 2 one of 51; an extra call
  // would put that cycle out of step.
  const page = gp3120Page(job)
  if (label.isBarcode)
    return tsplBarcodeLabel(page, label, { name: { x: 26, y: 30, step: 50, chunk: 20 }, supplier: { x: 26, y: 50 }, below: 70 })
  if (label.isSamplecode)
    return sampleLabel(page, label, job, TSPL_SAMPLE)
  return wideOrderLabel(page, label, job, { textX: 170, serialX: 400, areaY: 140 })
}

export const paper60x60: Template = (label, job) => {
  const page = tsplPage(60, 60, job)
  if (label.isBarcode)
    return tsplBarcodeLabel(page, label, { name: { x: 20, y: 20, step: 50, chunk: 17 }, supplier: { x: 20, y: 80 }, below: 80 })
  // The lower base moves the rows under the name up by 20 dots: with one line of name they begin
  // at 30 + 28 = 58 instead of 78.
  if (label.isSamplecode)
    return sampleLabel(page, label, job, { ...TSPL_SAMPLE, base: 30 })
  return squareOrderLabel(page, label, job)
}

export const defaultPrinterData: Template = (label, job) => {
  const page = tsplPage(60, 60, job)
  if (label.isBarcode)
    return tsplBarcodeLabel(page, label, { name: { x: 26, y: 60, step: 50, chunk: 17 }, supplier: { x: 26, y: 80 }, below: 80 })
  if (label.isSamplecode)
    return sampleLabel(page, label, job, TSPL_SAMPLE)
  return squareOrderLabel(page, label, job)
}

export const paper60x40: Template = (label, job) => {
  const page = tsplPage(60, 40, job)
  // The last argument makes the bars 80 dots high instead of the default 100, for the lower paper.
  if (label.isBarcode)
    return tsplBarcodeLabel(page, label, { name: { x: 20, y: 20, step: 40, chunk: 14 }, supplier: { x: 20, y: 30 }, below: 60 }, 80)
  if (label.isSamplecode)
    return sampleLabel(page, label, job, { ...TSPL_SAMPLE_60X40, base: 20 })
  return compactOrderLabel(page, label, job)
}

/**
 * Serves both 70x50 templates; the three parameters are the only positions in which they differ.
 */
function wideOrderLabel(page: TsplPage, label: Label, job: LabelJob, { textX, serialX, areaY }: Record<'textX' | 'serialX' | 'areaY', number>) {
  const order = orderTexts(label)
  const name = displayLines(order.name, 30)
  page.qr(20, 12, order.qr, 5)
  page.text(textX, 12, order.bookCode)
  page.text(serialX, 12, order.serial)
  // Several lines are set in normal size to fit the step of 32 dots; a single line can be double
  // height.
  name.forEach((line, i) => page.text(160, 44 + 32 * i, line, name.length > 1 ? NORMAL : TALL))
  page.text(textX, 96, order.quantity, TALL)
  weightOrVip(page, order, { y: 96, weightX: 330, vipX: 360 })
  if (!order.personal) {
    page.text(20, 150, order.customer)
    page.text(400, areaY, order.area, LARGE)
    page.text(250, 150, order.slot)
  }

  // Without the row of customer, slot and area, a personal order starts its lower half 32 dots
  // higher.
  const y = order.personal ? 160 : 192
  page.rule(20, y, 508)
  page.text(20, y + 12, order.route.slice(0, 10), TALL)
  page.text(250, y + 12, order.buyer, TALL)
  vipOfWeighed(page, order, y + 12)
  // The code at the top holds `order.qr` in either case. The lower one becomes the traceability
  // link when the order is traced, and otherwise repeats `order.qr` with cell 5.
  if (isTraced(order, job)) {
    page.qr(372, y + 10, traceLink(label, job), 4)
    page.text(408, y + 156, '溯源码')
  }
  else {
    page.qr(372, y + 40, order.qr, 5)
  }
  footRows(page, order, job, [y + 64, y + 94, y + 124])
  edition(page, label, y + 152)
  return page.print()
}

function squareOrderLabel(page: TsplPage, label: Label, job: LabelJob) {
  const order = orderTexts(label)
  const name = displayLines(order.name, 22)
  // First row under the name: 106 with one line, 154 with two.
  const belowName = 58 + 48 * name.length
  page.qr(12, 20, order.qr, 5)
  page.text(162, 20, order.bookCode)
  page.text(370, 20, order.serial)
  name.forEach((line, i) => page.text(152, 52 + 48 * i, line, TALL))
  page.text(162, belowName, order.quantity, TALL)
  weightOrVip(page, order, { y: belowName, weightX: 330, vipX: 350 })
  page.text(400, belowName + 54, order.area, LARGE)
  if (!order.personal) {
    page.text(20, belowName + 54, order.customer)
    page.text(280, belowName + 54, order.slot)
  }

  const y = order.personal ? 190 : 212
  // Only the rule gives way to a longer name. For a shop's order it stands at 220 under one line
  // and at 250 under more, while the route stays at 256.
  page.rule(12, y + (name.length > 1 ? 38 : 8), 432)
  page.text(12, y + 44, order.route.slice(0, 10), TALL)
  page.text(250, y + 44, order.buyer, LARGE)
  vipOfWeighed(page, order, y + 44)
  if (isTraced(order, job)) {
    page.qr(320, y + 90, traceLink(label, job), 4)
    page.text(350, y + 232, '溯源码')
  }
  else {
    page.qr(320, y + 90, order.qr, 5)
  }
  footRows(page, order, job, [y + 100, y + 140, y + 180])
  edition(page, label, y + 210)
  return page.print()
}

function compactOrderLabel(page: TsplPage, label: Label, job: LabelJob) {
  const order = orderTexts(label)
  const name = displayLines(order.name, 26)
  page.qr(12, 12, order.qr, 4)
  page.text(138, 12, order.bookCode)
  page.text(350, 12, order.serial)
  name.forEach((line, i) => page.text(128, 40 + 28 * i, line, name.length > 1 ? NORMAL : TALL))
  page.text(138, 96, order.quantity)
  weightOrVip(page, order, { y: 96, weightX: 300, vipX: 328 })

  // The two constants nearly even out the line count: one line gives 40 + 28 + 58 = 126, two give
  // 40 + 56 + 24 = 120. Both lie below the quantity, which is fixed at 96.
  let y = 40 + 28 * name.length + (name.length > 1 ? 24 : 58)
  if (!order.personal) {
    page.text(12, y, order.customer)
    page.text(408, y - 12, order.area, LARGE)
    page.text(340, y, order.slot)
    // Makes room for the customer's row, so everything from the rule downwards moves by 28 dots; a
    // personal order skips this.
    y += 28
  }
  page.rule(12, y + 8, 432)
  page.text(12, y + 16, order.route.slice(0, 12), TALL)
  page.text(250, y + 20, order.buyer, BROAD)
  vipOfWeighed(page, order, y + 20)
  if (isTraced(order, job)) {
    page.qr(346, y + 10, traceLink(label, job), 3)
    page.text(360, y + 116, '溯源码')
  }
  else {
    page.qr(340, y + 20, order.qr, 4)
  }
  footRows(page, order, job, [y + 68, y + 96, y + 126])
  return page.print()
}

/** The weight and the VIP mark share a place beside the quantity; the weight comes first. */
function weightOrVip(page: TsplPage, { weight, vip }: OrderTexts, { y, weightX, vipX }: Record<'y' | 'weightX' | 'vipX', number>) {
  if (weight)
    page.text(weightX, y, weight)
  else if (vip)
    page.text(vipX, y, vip, TALL)
}

/** Where the weight has taken its place, the VIP mark stands beside the buyer. */
function vipOfWeighed(page: TsplPage, { weight, vip }: OrderTexts, y: number) {
  if (weight && vip)
    page.text(450, y, vip, TALL)
}

/**
 * The array holds the heights of the payment, supplier and print time rows, in that order. A
 * government-side order leaves its supplier row blank, and the print time does not move up.
 */
function footRows(page: TsplPage, order: OrderTexts, job: LabelJob, [paid, supplier, printed]: number[]) {
  page.text(12, paid, `配送：${order.payTime}`)
  if (!order.governmentSide)
    page.text(12, supplier, order.supplier.slice(0, 12))
  page.text(12, printed, printTime(job.now))
}

/**
 * Frames the edition's name in a box of 136 by 42 dots; the text starts 8 dots in and 10 down from
 * its corner.
 */
function edition(page: TsplPage, label: Label, y: number) {
  page.frame(152, y, 288, y + 42)
  page.text(160, y + 10, editionName(label))
}

/**
 * Both are needed: with tracking on, an order that is not government-side still repeats its own QR
 * code.
 */
function isTraced(order: OrderTexts, job: LabelJob): boolean {
  return order.governmentSide && job.tracking
}

/**
 * Passes the time of the job as well, so the link carries a date.
 */
function traceLink(label: Label, job: LabelJob): string {
  return `https://${traceAddress(label, job.traceHost, job.now)}`
}

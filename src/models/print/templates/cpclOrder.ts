/*
 * Builds the bytes of CPCL labels for three paper sizes. Each exported template opens a page and
 * then picks one layout: barcode first, then sample, then the order layout for that size, so a
 * label with both flags set prints as a barcode label. The order layouts share the helpers further
 * down. Magnification and boldness are state of the page that carries over from one text to the
 * next, so the order of the calls decides how a text looks, and moving a call can change the lines
 * after it.
 */
import type { Label } from '../label'
import type { OrderTexts } from '../labelTexts'
import type { CpclPage, Template } from './page'
import { orderTexts, supplierShortName } from '../labelTexts'
import { cpclBarcodeLabel } from './barcode'
import { cpclPage, LARGE, NORMAL, TALL } from './page'
import { CPCL_SAMPLE, CPCL_SAMPLE_60X40, sampleLabel, sampleLabelInFont4 } from './sample'

export const cpcl70x50Data: Template = (label, job) => {
  const page = cpclPage(550, 400, job)
  if (label.isBarcode)
    return tallBarcodeLabel(page, label)
  return label.isSamplecode ? sampleLabel(page, label, job, CPCL_SAMPLE) : wideOrderLabel(page, label)
}

export const cpcl60x60Data: Template = (label, job) => {
  const page = cpclPage(480, 480, job)
  if (label.isBarcode)
    return tallBarcodeLabel(page, label)
  return label.isSamplecode ? sampleLabelInFont4(page, label, job, CPCL_SAMPLE) : squareOrderLabel(page, label)
}

export const cpcl60x40Data: Template = (label, job) => {
  const page = cpclPage(480, 320, job)
  if (label.isBarcode)
    return cpclBarcodeLabel(page, label, { name: { x: 5, y: 10, step: 50, chunk: 14 }, supplier: { x: 5, y: 30 }, below: 60 })
  return label.isSamplecode ? sampleLabel(page, label, job, CPCL_SAMPLE_60X40) : compactOrderLabel(page, label)
}

/**
 * Sets the magnification first because `cpclBarcodeLabel` sets none itself. With a name of two
 * lines, these stand at y 20 and 70, the supplier at 80 + 50 * 2 = 180 and the barcode at 260.
 */
function tallBarcodeLabel(page: CpclPage, label: Label) {
  page.magnify(TALL)
  return cpclBarcodeLabel(page, label, { name: { x: 5, y: 20, step: 50, chunk: 16 }, supplier: { x: 26, y: 80 }, below: 80 })
}

function wideOrderLabel(page: CpclPage, label: Label) {
  const order = orderTexts(label)
  // A name of 19 characters moves the quantity row from y 200 to 236 and shrinks the QR unit from
  // 7 to 6; one of 18 still counts as short.
  const longName = order.name.length > 18
  head(page, order, { y: 20, bookCodeX: 240 })
  page.text(5, 80, party(label, order))
  page.text(5, 130, `名称：${order.name}`)

  const quantityY = longName ? 236 : 200
  page.qr(5, quantityY, order.qr, longName ? 6 : 7)
  page.text(230, quantityY, order.quantity)
  weightOrVip(page, order, { y: quantityY, weightX: 360, vipX: 430 })

  const y = longName ? 282 : 260
  page.magnify(TALL)
  page.text(220, y, order.serial)
  page.bold()
  page.magnify(LARGE)
  page.text(320, y, `编号:${order.buyer}`)
  if (!order.personal)
    page.text(400, y, order.slot)
  page.magnify(TALL)
  // Without a weight, `weightOrVip` has already drawn the VIP mark in the quantity row, so this
  // condition keeps it from being printed twice.
  if (order.weight)
    vipMark(page, order, 520, y)
  page.text(220, y + 60, order.payTime)
  if (!order.personal) {
    page.magnify(LARGE)
    page.text(460, y + 60, order.area)
    page.regular()
  }
  return page.print()
}

function squareOrderLabel(page: CpclPage, label: Label) {
  const order = orderTexts(label)
  const longName = order.name.length > 16
  const y = longName ? 246 : 210
  head(page, order, { y: 20, bookCodeX: 230 })
  page.text(5, 80, `商家：${order.customer}`)
  page.text(5, 130, `名称：${order.name}`)
  page.text(5, y, order.quantity)
  weightOrVip(page, order, { y, weightX: 150, vipX: 205 })
  // Has to come before `buyerRow`, which takes over the magnification that is left here.
  slotAndArea(page, order, { y, slotX: 400, areaX: 330 })
  page.qr(5, y + 60, order.qr, longName ? 6 : 7)
  buyerRow(page, order, 220, y + 60)
  page.text(220, y + 120, order.payTime)
  page.text(220, y + 180, order.serial)
  return page.print()
}

function compactOrderLabel(page: CpclPage, label: Label) {
  const order = orderTexts(label)
  const y = order.name.length > 16 ? 166 : 130
  head(page, order, { y: 10, bookCodeX: 230 })
  // The party and the serial stand only 20 dots above the name, so they are printed in normal
  // size; `TALL` comes back before the name.
  page.magnify(NORMAL)
  page.text(5, 60, party(label, order))
  page.text(360, 60, order.serial)
  page.magnify(TALL)
  page.text(5, 80, `名称：${order.name}`)
  slotAndArea(page, order, { y: y + 100, slotX: 300, areaX: 390 })
  page.qr(5, y, order.qr, 5)
  buyerRow(page, order, 170, y + 50)
  page.text(170, y + 100, order.payTime)
  // Drawn after `buyerRow`, which ends in `TALL`; directly after `slotAndArea` the quantity of a
  // shop's order would come out in `LARGE`.
  page.text(170, y, order.quantity)
  weightOrVip(page, order, { y, weightX: 330, vipX: 370 })
  return page.print()
}

/**
 * Prints the first ten characters of the route and the book code. It leaves the page regular and
 * `TALL`, which the callers rely on for the lines that follow.
 */
function head(page: CpclPage, order: OrderTexts, { y, bookCodeX }: Record<'y' | 'bookCodeX', number>) {
  page.magnify(LARGE)
  page.bold()
  page.text(5, y, order.route.slice(0, 10), { size: 2 })
  page.regular()
  page.magnify(TALL)
  page.text(bookCodeX, y, order.bookCode)
}

function party(label: Label, order: OrderTexts): string {
  return order.personal ? `供应商：${supplierShortName(label)}` : `商家：${order.customer}`
}

/**
 * Prints nothing for a personal order and then leaves the magnification as it was; otherwise the
 * page ends up in `LARGE` and regular.
 */
function slotAndArea(page: CpclPage, order: OrderTexts, { y, slotX, areaX }: Record<'y' | 'slotX' | 'areaX', number>) {
  if (order.personal)
    return
  page.magnify(LARGE)
  page.bold()
  page.text(slotX, y, order.slot)
  page.text(areaX, y, order.area)
  page.regular()
}

/**
 * Sets no magnification before the buyer's number, so that is `LARGE` after the slot and area of a
 * shop's order and `TALL` for a personal one. Afterwards the page is `TALL` in both cases.
 */
function buyerRow(page: CpclPage, order: OrderTexts, x: number, y: number) {
  page.bold()
  page.text(x, y, `编号:${order.buyer}`)
  page.regular()
  page.magnify(TALL)
  if (order.weight)
    vipMark(page, order, x + 200, y)
}

function weightOrVip(page: CpclPage, order: OrderTexts, { y, weightX, vipX }: Record<'y' | 'weightX' | 'vipX', number>) {
  if (order.weight)
    page.text(weightX, y, order.weight)
  else
    vipMark(page, order, vipX, y)
}

function vipMark(page: CpclPage, { vip }: OrderTexts, x: number, y: number) {
  if (!vip)
    return
  page.bold()
  page.text(x, y, vip)
  page.regular()
}

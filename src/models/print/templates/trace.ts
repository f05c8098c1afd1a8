/*
 * Draws the traceability label on 60 by 40 mm TSPL paper, or hands a sample over to the shared
 * sample layout.
 */
import type { Template } from './page'
import { orderTexts, textChunks, traceAddress } from '../labelTexts'
import { LARGE, tsplPage } from './page'
import { sampleLabel, TSPL_SAMPLE } from './sample'

/** The traceability label; unlike that of the order labels, its link is plain HTTP and has no date. */
export const getTracePrintDataByModel: Template = (label, job) => {
  const page = tsplPage(60, 40, job)
  if (label.isSamplecode)
    return sampleLabel(page, label, job, TSPL_SAMPLE)
  const order = orderTexts(label)
  const name = textChunks(`商品名称：${order.name}`, 19)
  // The rows below hang on this value: a name of two lines stands at 10 and 50, which puts the
  // customer at 90 and the QR code at 130.
  const y = 10 + 40 * name.length
  name.forEach((line, i) => page.text(10, 10 + 40 * i, line))
  page.text(10, y, `商家：${order.customer}`)
  page.qr(10, y + 40, `http://${traceAddress(label, job.traceHost)}`, 4)
  page.text(180, y + 40, `规格：${order.quantity}`)
  page.text(180, y + 80, `编号:${order.buyer}`)
  page.text(300, y + 80, order.serial)
  page.text(50, y + 180, '溯源单')
  // A personal order gets neither area nor slot.
  if (!order.personal) {
    page.text(360, y + 120, order.area, LARGE)
    page.text(260, y + 120, order.slot)
  }
  return page.print()
}

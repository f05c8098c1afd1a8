/*
 * Keeps the product samples that suppliers send for inspection, and answers the requests that list
 * them and mark them as printed. The samples are derived from the goods on sale, and both handlers
 * reach them through ownSamples. Marking writes straight into the record, so the list handler sees
 * the change only because samplesOf gives back the same records. Whether a sample is printed is
 * not stored as a flag but read from its printTime.
 */
import type { SampleRecord } from '../../../src/models/supplier/printing/samples'
import type { Answers, Ask } from '../../answer'
import { PrinterState } from '../../../src/models/supplier/printing/printList'
import { ScanStatus } from '../../../src/models/supplier/printing/samples'
import { found, need, paged } from '../../answer'
import { dayOf, HOUR, timeText } from '../../clock'
import { part } from '../../part'
import { onSale } from '../goods/world'
import { supplierOf, suppliersOf } from '../supplier/world'

/** Of each supplier's samples, four are still to print; the others have gone to the inspection room. */
const STORIES = [undefined, undefined, undefined, undefined, ScanStatus.Waiting, ScanStatus.Scanned, ScanStatus.Abnormal]

/**
 * A sample's place in the supplier's goods picks its story, so there are at most seven. A supplier
 * with five goods on sale gets four samples to print and one that is waiting.
 */
const samplesOf = part(world => suppliersOf(world).records.flatMap(supplier =>
  onSale(world).filter(goods => goods.supplierId === supplier.id).slice(0, STORIES.length).map((goods, n): SampleRecord & { supplierId: number } => {
    const scanStatus = STORIES[n]
    const [pack] = goods.normWeChartVo
    // The times hang on scanStatus: without one there is no printTime, and only a scanned sample
    // has a scanTime and a document. Printing lies three hours back and scanning one, so the order
    // of events holds.
    return {
      id: world.nextId(),
      supplierId: supplier.id,
      supplierName: supplier.name,
      productId: goods.id,
      productNormId: pack.id,
      productName: goods.productName,
      skuValue: pack.skuValue,
      imgUrl: goods.picUrl,
      weight: n % 2 ? 300 : 500,
      amount: 1,
      sendDate: dayOf(world.now()),
      scanStatus,
      printTime: scanStatus && timeText(world.now() - 3 * HOUR),
      scanTime: scanStatus === ScanStatus.Scanned ? timeText(world.now() - HOUR) : undefined,
      qualificationsUrl: scanStatus === ScanStatus.Scanned ? 'pictures/page-facing-up.svg' : undefined,
    }
  })))

/**
 * Both handlers search only this list, so a supplier can't mark another's sample by its id.
 */
function ownSamples(ask: Ask) {
  const { id } = supplierOf(ask)
  return samplesOf(ask.world).filter(({ supplierId }) => supplierId === id)
}

export const sampleAnswers: Answers = {
  sendQualificationsRecord_list(ask) {
    need(ask.data.search, 'supplierId', 'printStatus', 'deliveryDate')
    const { printStatus, scanStatus, startDate, endDate } = ask.data.search
    // Any printStatus other than Printed asks for the samples without a printTime. Dates are
    // compared as strings with both ends included, so startDate and endDate must have the same
    // form as sendDate.
    return paged(ownSamples(ask).filter(sample => Boolean(sample.printTime) === (printStatus === PrinterState.Printed)
      && (!scanStatus || sample.scanStatus === scanStatus)
      && (!startDate || sample.sendDate! >= startDate)
      && (!endDate || sample.sendDate! <= endDate)), ask.data)
  },
  sendQualificationsRecord_updatePrintStatus(ask) {
    const sample = found(ownSamples(ask).find(({ id }) => id === Number(ask.data.id)))
    sample.printTime = timeText(ask.world.now())
    // Only a sample without a status becomes Waiting. Printing a scanned one again renews its
    // printTime but keeps the scan result.
    sample.scanStatus ??= ScanStatus.Waiting
    return true
  },
}

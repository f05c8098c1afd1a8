/** The page that parts the labels of one product spec from those of the next. */
import type { Label } from '../label'
import type { StoredPaperSize } from '../settings'
import type { LabelJob } from './page'
import { displayLines, normCount, quantityText, textChunks } from '../labelTexts'
import { PaperSize } from '../settings'
import { cpclPage, LARGE, TALL, tsplPage } from './page'
import { CPCL_SAMPLE, sampleLabel, sampleLabelInFont4, TSPL_SAMPLE } from './sample'

/**
 * Only the spec id of each label is needed, for counting the bags of that spec.
 */
type Batch = Pick<Label, 'productNormId'>[]

const CPCL_SIZES: number[] = [PaperSize.Cpcl70x50, PaperSize.Cpcl60x60, PaperSize.Cpcl60x40]
/**
 * Millimetres; a size without an entry, such as 60x40, gets the fallback of 40 where the page is
 * made.
 */
const HEIGHTS: Record<number, number> = { [PaperSize.First70x50]: 50, [PaperSize.Second70x50]: 50, [PaperSize.First60x60]: 60, [PaperSize.Second60x60]: 60 }

const bags = (label: Label, batch: Batch) => `本次打印 ${normCount(label, batch)} 袋`

/** No bytes for CPCL paper. */
export function getDivisionPrintDataByModel(label: Label, batch: Batch, paperSize: StoredPaperSize, job: LabelJob): number[] {
  // An unset size counts as the first 70x50 paper. The conversion matters because `includes`
  // compares strictly and would not find a size held as a string.
  const size = Number(paperSize || PaperSize.First70x50)
  if (CPCL_SIZES.includes(size))
    return []
  const page = tsplPage(60, HEIGHTS[size] ?? 40, job)
  if (label.isSamplecode)
    return sampleLabel(page, label, job, TSPL_SAMPLE)
  page.rule(10, 32, 160)
  page.text(200, 10, '换品', TALL)
  page.rule(280, 32, 160)
  // Name lines start at y 70 and 120, while the quantity stays at 190 however many lines there
  // are.
  displayLines(label.productName ?? '', 32).forEach((line, i) => page.text(10, 70 + 50 * i, line, TALL))
  page.text(80, 190, quantityText(label), TALL)
  page.rule(10, 240, 440)
  page.text(60, 250, bags(label, batch), LARGE)
  return page.print()
}

/**
 * Takes no paper size: the page is 480 by 320 dots in every case.
 */
export function getCpclDivisionPrintDataByModel(label: Label, batch: Batch, job: LabelJob): number[] {
  const page = cpclPage(480, 320, job)
  // Only the line step differs from `CPCL_SAMPLE`, so the rows below a name of two lines begin at
  // 50 + 28 * 2 = 106 instead of 150.
  if (label.isSamplecode)
    return sampleLabelInFont4(page, label, job, { ...CPCL_SAMPLE, step: 28 })
  const name = textChunks(label.productName || ' - ', 18)
  // The rows below follow the name: one line gives y 70, with the quantity at 120 and the bags at
  // 170; each further line adds 35.
  const y = 35 + 35 * name.length
  page.magnify(LARGE)
  page.bold()
  page.text(5, 5, '-------- 换品 --------')
  name.forEach((line, i) => page.text(5, 35 + 35 * i, line))
  page.text(5, y + 50, quantityText(label))
  page.text(5, y + 100, bags(label, batch))
  return page.print()
}

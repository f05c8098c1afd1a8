import type { Label } from '../label'
import type { CpclPage, LabelJob, Page } from './page'
import { editionName, printTime, textChunks } from '../labelTexts'

export interface SampleLayout {
  /** The distance between two lines of the name. */
  step: number
  /** The rows below the name begin here, plus a `step` for each line of the name. */
  base: number
  /** `below` is the distance from the beginning of those rows. */
  qr: { x: number, below: number, cell: number }
}

export const TSPL_SAMPLE: SampleLayout = { step: 28, base: 50, qr: { x: 320, below: 120, cell: 5 } }
export const TSPL_SAMPLE_60X40: SampleLayout = { ...TSPL_SAMPLE, qr: { x: 350, below: 80, cell: 4 } }
export const CPCL_SAMPLE: SampleLayout = { step: 50, base: 50, qr: { x: 320, below: 120, cell: 6 } }
export const CPCL_SAMPLE_60X40: SampleLayout = { ...CPCL_SAMPLE, qr: { x: 340, below: 60, cell: 6 } }

/** The label of a sample that goes to the quality inspection. */
export function sampleLabel(page: Page, label: Label, job: LabelJob, { step, base, qr }: SampleLayout, footText = page.text): number[] {
  const name = textChunks(`商品名称：${label.productName ?? ''}`, 16)
  name.forEach((line, i) => page.text(12, 20 + step * i, line))
  const y = base + step * name.length
  page.text(12, y, `供应商：${label.supplierName ?? ''}`)
  page.text(12, y + 50, `送检重量:${label.weight || '0'}${label.weightUnitName || '克'}`)
  page.text(12, y + 100, printTime(job.now))
  page.qr(qr.x, y + qr.below, String(label.id ?? ''), qr.cell)
  footText(160, y + 160, editionName(label))
  return page.print()
}

/** `sampleLabel` in CPCL's font 4, with the edition in font 1. */
export function sampleLabelInFont4(page: CpclPage, label: Label, job: LabelJob, layout: SampleLayout): number[] {
  const inFont = (font: number): Page['text'] => (x, y, text) => page.text(x, y, text, { font })
  return sampleLabel({ ...page, text: inFont(4) }, label, job, layout, inFont(1))
}

import type { Label } from '../label'
import { jpPrinter as cpclPrinter } from '../commands/cpcl'
import { jpPrinter as tsplPrinter } from '../commands/tspl'

/** What a label depends on beside its record. */
export interface LabelJob {
  now: Date
  /** Government-side suppliers print the traceability code. */
  tracking: boolean
  traceHost: string
  /** How many labels the GP-3120 templates have made; the templates increase the count. */
  gp3120: { count: number }
  /** Dots that are added to every position. */
  shift?: { x: number, y: number }
}

export type Template = (label: Label, job: LabelJob) => number[]

/** Magnification across and down. */
export type TextSize = readonly [number, number]
export const NORMAL: TextSize = [1, 1]
export const TALL: TextSize = [1, 2]
export const BROAD: TextSize = [2, 1]
export const LARGE: TextSize = [2, 2]

/** What pages of both languages can do; positions are dots from the top left corner. */
export interface Page {
  text: (x: number, y: number, text: string) => void
  qr: (x: number, y: number, content: string, cell: number) => void
  /** Ends the page and gives its bytes. */
  print: () => number[]
}

/** Width and height in millimetres. */
export function tsplPage(width: number, height: number, { shift: { x: left, y: top } = { x: 0, y: 0 } }: LabelJob) {
  const tspl = tsplPrinter.createNew()
  tspl.setSize(width, height)
  tspl.setGap(1)
  tspl.setReference(0, 0)
  tspl.setCls()
  return {
    text: (x: number, y: number, text: string, size = NORMAL) => tspl.setText(left + x, top + y, 'TSS24.BF2', ...size, text),
    qr: (x: number, y: number, content: string, cell: number) => tspl.setQR(left + x, top + y, 'L', cell, 'A', content),
    barcode: (x: number, y: number, content: string, height: number) => tspl.setBarCode(left + x, top + y, '128M', height, 1, 2, 2, content),
    rule: (x: number, y: number, length: number) => tspl.setBar(left + x, top + y, length, 1),
    frame: (x0: number, y0: number, x1: number, y1: number) => tspl.setBox(left + x0, top + y0, left + x1, top + y1, 2),
    print() {
      tspl.setPagePrint()
      return tspl.getData()
    },
  }
}

/** Every third label of a GP-3120 is 1 mm shorter, which keeps its feed in step with the paper. */
export function gp3120Page(job: LabelJob, { counts = true } = {}) {
  const height = job.gp3120.count % 3 === 2 ? 51 : 52
  if (counts)
    job.gp3120.count++
  return tsplPage(70, height, job)
}

/** Width and height in dots. */
export function cpclPage(width: number, height: number, { shift: { x: left, y: top } = { x: 0, y: 0 } }: LabelJob) {
  const cpcl = cpclPrinter.createNew()
  cpcl.init(height)
  cpcl.setWidth(width)
  return {
    magnify: (size: TextSize) => cpcl.setSize(...size),
    bold: () => cpcl.setBold(2),
    regular: () => cpcl.setBold(0),
    text: (x: number, y: number, text: string, { font = 0, size = 0 } = {}) => cpcl.setText(left + x, top + y, font, size, text),
    qr: (x: number, y: number, content: string, unit: number) => cpcl.setQR(left + x, top + y, content, 2, unit),
    barcode: (x: number, y: number, content: string) => cpcl.setBarCode(left + x, top + y, content),
    print() {
      cpcl.setPagePrint()
      return cpcl.getData()
    },
  }
}

export type TsplPage = ReturnType<typeof tsplPage>
export type CpclPage = ReturnType<typeof cpclPage>

import type { Label } from '../label'
import type { CpclPage, Page, TsplPage } from './page'
import { supplierShortName, textChunks } from '../labelTexts'
import { TALL } from './page'

interface BarcodeLayout {
  name: { x: number, y: number, step: number, chunk: number }
  /** The place of the supplier's line; each line of the name moves it down by a step. */
  supplier: { x: number, y: number }
  /** The distance from the supplier's line to the barcode. */
  below: number
}

export function tsplBarcodeLabel(page: TsplPage, label: Label, layout: BarcodeLayout, height = 100): number[] {
  const bars = drawTexts((x, y, text) => page.text(x, y, text, TALL), label, layout)
  page.barcode(bars.x, bars.y, barcodeContent(label), height)
  return page.print()
}

export function cpclBarcodeLabel(page: CpclPage, label: Label, layout: BarcodeLayout): number[] {
  const bars = drawTexts(page.text, label, layout)
  page.barcode(bars.x, bars.y, barcodeContent(label))
  return page.print()
}

/** Returns the position of the barcode. */
function drawTexts(text: Page['text'], label: Label, { name, supplier, below }: BarcodeLayout) {
  const lines = textChunks(`名称：${label.productName ?? ''}`, name.chunk)
  lines.forEach((line, i) => text(name.x, name.y + name.step * i, line))
  const y = supplier.y + name.step * lines.length
  text(supplier.x, y, `供应商：${supplierShortName(label)}`)
  return { x: supplier.x, y: y + below }
}

function barcodeContent({ barCode, productCode }: Label): string {
  return String(barCode || productCode || '')
}

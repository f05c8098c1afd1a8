import type { Label } from './label'
import { sameCode } from '../common/codes'
import { parseTime } from '../common/dates'
import { getProductNumber } from '../goods/units'

const PERSONAL = 3
const GOVERNMENT_SIDE = 4
const VIP_MARKS: Record<string, string> = { 2: 'VIP普', 3: 'VIP优' }
const SLOT_LETTERS: Record<string, string> = { 1: '早', 2: '晚', 3: '凌' }
const WIDE = /[\u3000-\u303F\u3400-\u4DBF\u4E00-\u9FFF\uFF00-\uFFEF]/

/** What the order labels say of a record, in whatever layout. A text that doesn't apply is empty. */
export function orderTexts(label: Label) {
  const personal = sameCode(label.roleCode, PERSONAL)
  return {
    personal,
    governmentSide: sameCode(label.supplierType, GOVERNMENT_SIDE),
    qr: [label.bookCode, label.productId, label.productNormId, label.id].join(','),
    bookCode: String(label.bookCode ?? ''),
    serial: `序号:${label.supplierLabelSort ?? ''}`,
    name: label.productName ?? '',
    quantity: quantityText(label),
    weight: label.actualWeight ? `实重:${label.actualWeight}${label.actualWeightUnitName ?? ''}` : '',
    vip: VIP_MARKS[String(label.restaurantType)] ?? '',
    customer: customerName(label),
    buyer: `${personal ? 'C' : 'B'}${label.count ?? ''}`,
    route: label.routeName ?? '',
    area: label.routeNameArea ?? '',
    slot: SLOT_LETTERS[String(label.restGroupDeliveryType)] ?? '',
    payTime: label.payTime ?? '',
    supplier: label.supplierName ?? '',
  }
}

export type OrderTexts = ReturnType<typeof orderTexts>

export function quantityText(label: Label): string {
  return getProductNumber(label, true)
}

export function customerName({ relationName, supplierType }: Label): string {
  const name = relationName ?? ''
  return name.length > 3 && !sameCode(supplierType, GOVERNMENT_SIDE) ? masked(name) : name
}

/** A product named "【maker】…" names its supplier itself. */
export function supplierShortName({ productName, supplierName }: Label): string {
  return masked(productName?.includes('】') ? productName.split('】')[0].replace('【', '') : supplierName ?? '')
}

function masked(name: string): string {
  return `${name.slice(0, 1)}***${name.slice(-1)}`
}

export function editionName({ appCode }: Pick<Label, 'appCode'>): string {
  return appCode === 'KELVAR_APP' ? 'Tarsel进货' : 'Tarsel优选'
}

export function printTime(now: Date): string {
  return `打印：${parseTime(now)}`
}

/** The traceability address without its scheme; the order labels put the day of printing behind the product. */
export function traceAddress({ productCode, bookCode }: Label, host: string, day?: Date): string {
  return `${host}/tracking/show/code_${productCode ?? ''}${parseTime(day, 'y-m-d').replace(/-/g, '')}?order=${bookCode ?? ''}`
}

/** An empty text is one empty chunk. */
export function textChunks(text: string, size = 18): string[] {
  return text.length <= size ? [text] : [text.slice(0, size), ...textChunks(text.slice(size), size)]
}

/** Breaks a text into lines. A Chinese character is 2 wide, any other 1; the first one of a line isn't counted. */
export function displayLines(text: string, limit: number): string[] {
  const lines: string[] = []
  let width = Infinity
  for (const character of text) {
    width += WIDE.test(character) ? 2 : 1
    if (width > limit) {
      lines.push('')
      width = 0
    }
    lines[lines.length - 1] += character
  }
  return lines
}

export function normCount(label: Label, batch: Pick<Label, 'productNormId'>[] = []): number {
  return batch.filter(({ productNormId }) => productNormId === label.productNormId).length
}

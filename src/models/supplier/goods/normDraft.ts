import type { Fen } from '../../common/money'
import type { Unit } from '../priceUnits'
import type { NormTerms, SupplierNorm } from './product'
import type { TemplateNorm } from './template'
import { sameCode } from '../../common/codes'
import { plainYuan } from '../../common/money'
import { isQuantity } from '../../common/texts'
import { PriceEnum } from '../priceUnits'
import { pricingUnit, salePriceFrom, twoDecimals, unitPriceFrom, wrongPrice } from './prices'

/** A norm in the editor: what can be typed is text, prices are yuan. */
export interface NormDraft {
  /** Identifies the norm while it is edited. */
  key?: number
  /** Only of a norm that is saved. */
  normId?: number
  /** What stood here before the channel was changed. It is kept until the content, a price or a unit is changed. */
  former?: NormDraft
  pkgUnit: string
  pkgUnitName: string
  priceUnit: number
  priceUnitName: string
  calcUnitName: string
  unitCount: string
  unitPrice: string
  truePrice: string
  weight: string
  volume: string
  ratePer?: number | null
  promotePrice?: Fen
}

export type TypedField = 'unitCount' | 'unitPrice' | 'truePrice' | 'weight' | 'volume'
export type UnitField = 'priceUnitName' | 'pkgUnitName' | 'calcUnitName'
/** The units by which a category may be priced, as values or labels; an empty list allows all. */
export type BoundUnits = (number | string)[]

export interface UnitBinding {
  priceUnit?: number | string | null
}

export type UnitBindings = UnitBinding[] | { data?: UnitBinding[] | null, records?: UnitBinding[] | null }

const NEEDED: [TypedField, string][] = [['truePrice', '商品售价'], ['unitPrice', '商品单价'], ['unitCount', '规格数量'], ['weight', '规格重量'], ['volume', '规格体积']]

export function defaultNorm(): NormDraft {
  const units = { pkgUnit: '6', pkgUnitName: '袋', priceUnit: 1, priceUnitName: '斤', calcUnitName: '斤' }
  return { ...units, unitCount: '', unitPrice: '', truePrice: '', weight: '', volume: '' }
}

export function storedNorm(norm: SupplierNorm): NormDraft {
  return { ...draftOf(norm, norm.unitCount, norm.notePackageUnit, norm.notePackageUnitName), normId: norm.normId }
}

/** The copy is not saved yet: it never takes the id of the template's norm. */
export function copiedNorm(norm: TemplateNorm): NormDraft {
  return draftOf(norm, norm.noteAmount, norm.notePackgeUnit, norm.notePackgeUnitName)
}

export function withTyped(norm: NormDraft, field: TypedField, text: string): NormDraft {
  if (field === 'truePrice')
    return { ...norm, truePrice: text, unitPrice: unitPriceFrom(text, norm), former: undefined }
  if (field === 'weight' || field === 'volume') {
    const size = { [field]: text.replace(/[^\d.]/g, '').replace(/\.{2,}/g, '.').replace(/^0+(?=\d)/, '') }
    return { ...norm, ...size, former: norm.former && { ...norm.former, ...size } }
  }
  return recomputed({ ...norm, [field]: text })
}

export function unitChoices(norm: NormDraft, field: UnitField, bound: BoundUnits): Unit[] {
  if (field === 'calcUnitName')
    return PriceEnum.filter(unit => [norm.priceUnitName, norm.pkgUnitName].includes(unit.label) && isAdmitted(unit, bound))
  const taken = field === 'priceUnitName' ? norm.pkgUnitName : norm.priceUnitName
  return PriceEnum.filter(({ label }) => label !== taken)
}

export function withUnit(norm: NormDraft, field: UnitField, { label, value }: Unit, bound: BoundUnits): NormDraft {
  const { calcUnitName, pkgUnitName, priceUnitName } = norm
  const changes = {
    priceUnitName: { priceUnit: value, priceUnitName: label, calcUnitName: calcUnitName === pkgUnitName ? calcUnitName : label },
    pkgUnitName: { pkgUnit: String(value), pkgUnitName: label, calcUnitName: calcUnitName === priceUnitName ? calcUnitName : label },
    calcUnitName: { calcUnitName: label },
  }
  return recomputed(withAdmittedUnit({ ...norm, ...changes[field] }, bound))
}

/** A norm that is priced by a unit which its category does not admit loses its prices. */
export function withAdmittedUnit(norm: NormDraft, bound: BoundUnits): NormDraft {
  const choices = unitChoices(norm, 'calcUnitName', bound)
  if (choices.some(({ label }) => label === norm.calcUnitName))
    return norm
  const choice = choices.find(({ value }) => sameCode(value, norm.pkgUnit)) ?? choices[0]
  return { ...norm, calcUnitName: choice?.label ?? '', unitPrice: '', truePrice: '' }
}

/** Shops buy by the price unit, every other channel by the package. A channel that was left by mistake gets back what was typed for it. */
export function normForChannel(norm: NormDraft, forShops: boolean): NormDraft {
  return norm.former ?? { ...recomputed({ ...norm, calcUnitName: forShops ? norm.priceUnitName : norm.pkgUnitName }), former: norm }
}

export function boundUnits(reply: UnitBindings): BoundUnits {
  const bindings = Array.isArray(reply) ? reply : reply.data ?? reply.records ?? []
  return bindings.flatMap(({ priceUnit }) => priceUnit || [])
}

/** Why the norms can't be saved; when several are incomplete, the last one is named. */
export function wrongNorm(norms: NormDraft[]): string | undefined {
  const gaps = norms.map((norm, index) => {
    const gap = NEEDED.find(([field]) => !isQuantity(norm[field]))
    return gap && `请填写规格${index + 1}${gap[1]}`
  })
  return gaps.reverse().find(Boolean) ?? norms.map(({ unitPrice, truePrice }) => wrongPrice(unitPrice, truePrice)).find(Boolean)
}

function draftOf(norm: NormTerms, content: number | null | undefined, pkgUnit: number, pkgUnitName: string): NormDraft {
  const { priceUnit, priceUnitName, ratePer, promotePrice } = norm
  return {
    priceUnit,
    priceUnitName,
    ratePer,
    promotePrice,
    pkgUnit: String(pkgUnit),
    pkgUnitName,
    calcUnitName: pricingUnit(norm, pkgUnitName),
    unitCount: String(content ?? ''),
    unitPrice: String(plainYuan(norm.unitPrice) || ''),
    truePrice: String(plainYuan(norm.truePrice) || ''),
    weight: String(norm.weight ?? ''),
    volume: String(norm.volume ?? ''),
  }
}

function recomputed(norm: NormDraft): NormDraft {
  return { ...norm, truePrice: salePriceFrom(norm.unitPrice, norm), weight: derivedWeight(norm) ?? norm.weight, former: undefined }
}

function derivedWeight({ unitCount, priceUnitName }: NormDraft): string | undefined {
  const kilograms: Record<string, string> = { 斤: twoDecimals(Number(unitCount) / 2), 千克: unitCount, 克: twoDecimals(Number(unitCount) / 1000) }
  return isQuantity(unitCount) ? kilograms[priceUnitName] : undefined
}

function isAdmitted({ label, value }: Unit, bound: BoundUnits): boolean {
  return !bound.length || bound.some(unit => unit === label || sameCode(unit, value))
}

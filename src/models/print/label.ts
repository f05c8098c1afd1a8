import type { Code } from '../common/codes'
import type { QuantityLine } from '../goods/units'

/** One property of a product, such as its shelf life. */
export interface ProductProperty {
  propertiesId: number
  extPro?: string | null
  propertiesName?: string | null
}

/** What a label is made from, as the backend sends it or a page builds it. */
export interface LabelRecord extends QuantityLine {
  isBarcode?: boolean | null
  isSamplecode?: boolean | null
  id?: Code | null
  bookCode?: Code | null
  productId?: Code | null
  productNormId?: Code | null
  productName?: string | null
  productCode?: Code | null
  barCode?: Code | null
  actualWeight?: number | string | null
  actualWeightUnitName?: string | null
  relationName?: string | null
  roleCode?: Code | null
  restaurantType?: Code | null
  /** The buyer's number. */
  count?: Code | null
  supplierLabelSort?: Code | null
  routeName?: string | null
  routeNameArea?: string | null
  restGroupDeliveryType?: Code | null
  payTime?: string | null
  supplierName?: string | null
  appCode?: string | null
  proExtEntities?: ProductProperty[] | null
  /** The weight of an inspection sample. */
  weight?: number | string | null
  weightUnitName?: string | null
  printCount?: number | null
  /** Loose goods: each copy is followed by an attribute label. */
  isScattered?: boolean | number | null
  voucherId?: number | null
  scanCodeId?: number | null
  aliasName?: string | null
}

/** A record ready for the templates: its properties are found by their id. */
export interface Label extends Omit<LabelRecord, 'proExtEntities'> {
  proExtEntities?: Record<number, ProductProperty>
}

export type PropertyDictionary = Record<number, { propertiesName?: string | null } | undefined>

export function fillAttrData(properties?: ProductProperty[] | null, dictionary: PropertyDictionary = {}): Record<number, ProductProperty> {
  return Object.fromEntries((properties ?? []).map(property => [
    property.propertiesId,
    { ...property, propertiesName: dictionary[property.propertiesId]?.propertiesName ?? '' },
  ]))
}

export function printableName(productName?: string | null): string {
  return (productName ?? '').replace(/[\n\t'"\\]/g, '')
}

/** The labels of one record in printing order: each copy, followed by its attribute label for loose goods. */
export function labelsOf({ printCount, isScattered }: LabelRecord): { copy: number, isAttr: boolean }[] {
  const copies = Array.from({ length: Math.max(Number(printCount) || 1, 1) }, (_, copy) => copy)
  return copies.flatMap(copy => (isScattered ? [false, true] : [false]).map(isAttr => ({ copy, isAttr })))
}

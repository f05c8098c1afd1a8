import type { Norm, Product, Property } from './product'
import { isSet, sameCode } from '../common/codes'
import { DESCRIPTION } from './product'

/** Origin, storage and the like: shown among the attributes whatever their source. */
const ATTRIBUTES = new Set(['10', '11', '26'])
/** Shown elsewhere, or meant for the platform. */
const UNLISTED = new Set(['商品描述', '标签', '地址', '联系方式'])

/** The attributes in the strip below the name. */
export function attributeStrip({ proList = [] }: Product): Property[] {
  return proList.filter(({ propertiesId, sourceType }) =>
    !sameCode(propertiesId, DESCRIPTION) && (sameCode(sourceType, 2) || ATTRIBUTES.has(String(propertiesId))))
}

export function descriptionOf({ proList = [] }: Product): string | undefined {
  return proList.find(({ propertiesId }) => sameCode(propertiesId, DESCRIPTION))?.extPro
}

/** The properties that are listed by name and value. */
export function listedProperties({ proList = [] }: Product): Property[] {
  return proList.filter(({ propertiesName, extPro }) => !UNLISTED.has(propertiesName!) && isSet(extPro) && extPro !== 'Invalid date')
}

/** First levels whose pictures show the goods themselves, unless the version service names others. */
const UNMARKED = [14045, 12599, 12900]

/** Whether the buyer is told that the pictures are examples. */
export function hasExamplePictures({ parentIds }: Product, unmarked = UNMARKED): boolean {
  const root = Number.parseInt(parentIds)
  return root > 0 && !unmarked.some(id => sameCode(id, root))
}

/** A norm without a stock of its own is never sold out. */
export function isNormSoldOut({ stockCount }: Norm): boolean {
  return isSet(stockCount) && Number(stockCount) <= 0
}

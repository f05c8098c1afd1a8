import type { ChosenRole } from '../account/role'
import type { Norm, Product } from '../goods/product'
import { sameCode } from '../common/codes'
import { hasMarkup } from '../common/markup'
import { removeHtmlTags } from '../common/texts'
import { shortageText as lineShortage } from './cartLine'

/** How the cart buttons change a count: a norm's by one, or a whole product's to a new count. */
export const Step = { NormDown: 0, NormUp: 1, ProductDown: 2, ProductUp: 3 } as const
export type StepCode = typeof Step[keyof typeof Step]

/** Norm steps send a change, whole-product steps the new count. */
export function stepAmount(product: Product, step: StepCode): number {
  const count = whole(product.shoppingCartCount)
  return [-1, 1, count - 1, count + 1][step]
}

/** The count to which a step leads: a norm's or a whole product's. */
export function countAfter(product: Product, norm: Norm, step: StepCode): number {
  const ofNorm = step === Step.NormDown || step === Step.NormUp
  return (ofNorm ? whole(norm.normShoppingCartCount) : 0) + stepAmount(product, step)
}

/** The text that refuses a step up when the stock does not cover it. */
export function shortageText(product: Product, norm: Norm, step: StepCode): string | undefined {
  if (!sameCode(product.stockSale, 1))
    return undefined
  if (step === Step.NormUp && demand(norm, whole(norm.normShoppingCartCount) + 1) > product.stockCount!)
    return lineShortage({ stockCount: product.stockCount, normAmount: norm.amount })
  if (step === Step.ProductUp && demand(norm, whole(product.shoppingCartCount) + 1) > product.stock!)
    return '库存不足啦！'
}

const PRODUCT_MARKS = ['instanceId', 'isFullGift', 'storageCode', 'pointsParadiseId', 'equityType', 'govEnterId', 'isWholesale', 'deliveryType'] as const

/** The record that adds goods to the cart. */
export function addCartRecord(product: Product, norm: Norm, amount: number, role?: ChosenRole) {
  const first = product.normWeChartVo?.[0]
  return {
    relationCode: role?.id,
    roleCode: role?.code,
    ...present('trafficSource', product.trafficSource),
    productId: product.id,
    productNormId: norm.id,
    productName: plainName(product),
    productPic: product.picUrl,
    bookProductSource: product.bookProductSource || 2,
    amount,
    isSelfExtract: Number.parseInt(String(product.isSelfExtract)) || 2,
    ...Object.assign({}, ...PRODUCT_MARKS.map(mark => present(mark, product[mark]))),
    ...present('promotionalCondition', first?.promotionalCondition),
    ...present('fullPrice', first?.fullPrice),
    newVersion: 1,
  }
}

/** In names from a search, the found text is marked with tags. */
function plainName({ productName }: Product): string {
  return hasMarkup(productName) ? removeHtmlTags(productName) : productName
}

function demand(norm: Norm, count: number): number {
  return Math.floor(count * (norm.amount ?? 1))
}

function whole(count: unknown): number {
  return Number.parseInt(String(count)) || 0
}

function present(name: string, value: unknown) {
  return value ? { [name]: value } : {}
}

/** Goods that the catalogue lacks, in the buyer's own words. */
export interface WantedProduct {
  productName: string
  productAmount: string
  /** The unit or pack. */
  productNorm: string
}

export const PRODUCT_GRADES = ['普通', '食堂菜', '优质菜']

export function cleanAmount(typed: string): string {
  return typed.replace(/[^\d.]/g, '').replace(/\.{2,}/g, '.').replace(/^0+(?=\d)/, '')
}

/** Why the block at this index can't be sent. */
export function wantedRefusal({ productName, productAmount, productNorm }: WantedProduct, index: number): string | undefined {
  const block = `商品${index + 1}`
  if (!productName.trim())
    return `${block}名称不能为空`
  if (!(Number(productAmount) > 0))
    return `${block}数量必须大于0`
  if (!productNorm.trim())
    return `${block}规格不能为空`
}

/** The backend reads the norm from between round brackets, so the norm itself has none. */
export function withSquareBrackets(norm: string): string {
  return norm.replace(/\(/g, '[').replace(/\)/g, ']')
}

export function wantedRequest({ productName, productAmount, productNorm }: WantedProduct): WantedProduct {
  return { productName, productAmount, productNorm: `${productAmount}(${withSquareBrackets(productNorm)})` }
}

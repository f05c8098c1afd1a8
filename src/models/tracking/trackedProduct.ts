import type { Norm, Product } from '../goods/product'
import { priceValue } from '../common/money'
import { getNormSkuValue } from '../goods/units'

/** What tracking records tell of a product: a cart or activity line, or a catalogue product with one of its norms. */
export function getProductParams(product: Partial<Product> & { normId?: number }, norm: Partial<Norm> = {}) {
  const { productCode, productName, supplierId } = product
  if (product.productId) {
    return {
      srcType: '1',
      srcId: product.id,
      productId: product.productId,
      productCode,
      picUrl: product.productPic || product.picUrl,
      productNormId: product.normId || product.productNormId,
      productName,
      skuValue: product.skuValue || getNormSkuValue(product),
      productTruePrice: priceValue(product.truePrice),
      supplierId,
      productTypeId: product.thirdTypeId || product.secondTypeId || product.typeId,
    }
  }
  return {
    srcType: '1',
    productId: product.id,
    picUrl: getProductImg(product.picList) || product.picUrl,
    productCode,
    productNormId: norm.id,
    skuValue: norm.skuValue,
    productTruePrice: priceValue(norm.truePrice),
    productTypeId: product.typeId,
    supplierId,
    supplierName: product.supplierName,
    productName,
  }
}

/** The main picture of a product, else its first one. */
export function getProductImg(pictures: Product['picList']): string {
  return (pictures?.find(({ thumbnailType }) => thumbnailType === 1) ?? pictures?.[0])?.thumbnailUrl ?? ''
}

/*
 * Reads products, orders and coupons that travel in chat messages and brings their varying field
 * names down to one value each: a name, a picture, an amount, a norm or a label. For a product,
 * `offeredSku` or `sentSku` first picks the norm, which `attributeLine` then takes along with the
 * product. Fields may be missing throughout, so the functions fall back step by step instead of
 * failing.
 */
import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import { isSet, sameCode } from '../common/codes'
import { removeHtmlTags } from '../common/texts'

export interface ChatSku {
  id?: Code | null
  skuId?: Code | null
  skuValue?: string | null
  truePrice?: Fen
  unitPrice?: Fen
  originalPrice?: Fen
}

/** A product in a message. Other apps of the platform send them too, each with its own names. */
export interface ChatProduct extends ChatSku {
  productId?: Code | null
  productName?: string | null
  shopName?: string | null
  productThumbnailPicUrl?: string | null
  productThumbnailPic?: string | null
  productThumbnail?: string | null
  thumbnailUrl?: string | null
  picUrl?: string | null
  productPic?: string | null
  normWeChartVo?: ChatSku[] | null
  skuList?: ChatSku[] | null
  activeSku?: ChatSku | null
  activeSkuId?: Code | null
  attributeList?: { attributeValue?: string | null }[] | null
}

export interface ChatOrder {
  id?: Code | null
  orderId?: Code | null
  bookCode?: string | null
  state?: Code | null
  isAfterSale?: Code | boolean | null
  productList?: ChatProduct[] | null
  orderAmount?: Fen
  totalPrices?: Fen
  totalPrice?: Fen
}

export interface PackCoupon {
  /** 1 takes yuan off, 2 is a discount in percent of the price. */
  discountType?: Code | null
  discountValue?: string | null
  title?: string | null
  description?: string | null
  remark?: string | null
}

export const nameOf = ({ productName }: ChatProduct) => removeHtmlTags(productName ?? '')

export function pictureOf(product: ChatProduct) {
  // An empty address is passed over like a missing one.
  return product.productThumbnailPicUrl || product.productThumbnailPic || product.productThumbnail || product.thumbnailUrl || product.picUrl || product.productPic
}

/**
 * Only null and undefined move on to the next field, so an order of 0 keeps its 0.
 */
export const amountOf = (order: ChatOrder) => order.orderAmount ?? order.totalPrices ?? order.totalPrice

/** The norm of a product that is offered for sending. */
export function offeredSku(product: ChatProduct): ChatSku {
  // With a `skuId` and a norm list, the norm must come from that list. If none matches, the result
  // is empty and `activeSku` isn't tried.
  return (isSet(product.skuId) && product.normWeChartVo ? ownNorm(product) : product.activeSku) ?? {}
}

/** The norm of a product that was sent. */
export function sentSku(product: ChatProduct): ChatSku {
  const { skuId, normWeChartVo, skuList, activeSkuId } = product
  // Without a norm list the product itself serves as the norm, since it can carry the price fields
  // of a `ChatSku`.
  if (isSet(skuId))
    return normWeChartVo ? ownNorm(product) ?? {} : product
  // The first of `skuList` stands in only when no active id is set; an id that matches nothing
  // gives an empty norm.
  return (isSet(activeSkuId) ? skuList?.find(sku => sameCode(sku.skuId, activeSkuId)) : skuList?.[0]) ?? {}
}

function ownNorm({ normWeChartVo, skuId }: ChatProduct) {
  return normWeChartVo?.find(({ id }) => sameCode(id, skuId))
}

export function attributeLine({ skuValue, attributeList }: ChatProduct, sku: ChatSku): string {
  // The product's own `skuValue` wins outright. Otherwise the norm's value and the attributes are
  // joined without the empty ones, as in "500g | mild".
  return skuValue || [sku.skuValue, ...(attributeList ?? []).map(({ attributeValue }) => attributeValue)].filter(Boolean).join(' | ')
}

export function couponTexts({ discountType, discountValue }: PackCoupon) {
  // Only a closing ".00" is cut: "20.00" becomes ￥20, while "20.50" stays whole.
  if (sameCode(discountType, 1))
    return { value: `￥${String(discountValue ?? '').replace(/\.00$/, '')}`, type: '满减券' }
  // Percent become tenths with at most one decimal: 85 gives 8.5折 and 80 gives 8折.
  if (sameCode(discountType, 2))
    return { value: `${Math.round(Number(discountValue ?? 0)) / 10}折`, type: '折扣券' }
  return { value: '折', type: '' }
}

const STATE_COLOURS = ['#ff9900', '#fa3534', '#19be6b', '#909399', '#2979ff', '#aa00ff', '#ff5500', '#ffff00']

/**
 * The state is the index, so 0 takes the first colour; a state past 7 or one that is no number
 * gets the red.
 */
export const stateColour = (state: Code) => STATE_COLOURS[Number(state)] ?? '#fa3534'

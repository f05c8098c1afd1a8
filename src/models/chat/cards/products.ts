import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { price, priceValue } from '../../common/money'

interface AgentGoods {
  id: Code
  productName?: string | null
  /** 1: bought before. */
  isBuyed?: Code | null
}

interface AgentNorm {
  productId?: Code | null
  skuValue?: string | null
  truePrice?: Fen
}

export interface ListedProduct extends AgentGoods {
  picUrl?: string | null
  /** `unit` is the whole text of the unit price. */
  minNormVo?: AgentNorm & { productNormId?: Code | null, unit?: string | null } | null
}

export interface MoreProduct extends AgentGoods, AgentNorm {
  picUrl?: string | null
  productNormId?: Code | null
  unitPrice?: Fen
}

export interface Recommendation extends AgentGoods, AgentNorm {
  productPic?: string | null
  /** The id of the product's norm. */
  skuId?: Code | null
  unitPrice?: Fen
  noteAmount?: number | null
  ratio?: number | null
  supplierId?: number | null
  priceUnitName?: string | null
  packgeUnitName?: string | null
  amount?: number | null
}

/** What a row shows and adds to the cart, whichever of the agent's three lists it comes from. */
export interface Offer extends AgentGoods, Pick<AgentNorm, 'productId' | 'skuValue'> {
  productNormId?: Code | null
  productPic?: string | null
  unitText: string
  saleText: string
}

export function listedOffer({ picUrl, minNormVo, ...goods }: ListedProduct): Offer {
  const { productId, productNormId, skuValue, unit, truePrice } = minNormVo ?? {}
  return { ...goods, productId, productNormId, skuValue, productPic: picUrl, unitText: unit ?? '', saleText: `${price(truePrice)}` }
}

export function moreOffer(item: MoreProduct): Offer {
  return { ...item, productId: item.productId || item.id, productPic: item.picUrl, unitText: `${price(item.unitPrice)}`, saleText: `${price(item.truePrice)}` }
}

export function recommendedOffer(item: Recommendation): Offer {
  const saleText = `${price(item.truePrice)}元${item.packgeUnitName ? `/${item.packgeUnitName}` : ''}`
  return { ...item, productNormId: item.skuId, unitText: recommendedUnitPrice(item), saleText }
}

function recommendedUnitPrice({ truePrice, unitPrice, noteAmount, ratio, supplierId, priceUnitName, packgeUnitName }: Recommendation): string {
  const onePrice = priceValue(truePrice) === priceValue(unitPrice)
  const byPackage = onePrice && Number(noteAmount) > 1
  const shown = byPackage || Number(ratio) > 0 ? truePrice : unitPrice
  const quantity = supplierId && onePrice && priceUnitName === packgeUnitName ? noteAmount : ''
  return `${price(shown)}元${quantity ?? ''}/${(byPackage ? packgeUnitName : priceUnitName) ?? ''}`
}

export const wasBought = ({ isBuyed }: Offer) => sameCode(isBuyed, 1)

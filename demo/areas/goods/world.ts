import type { Norm, Product } from '../../../src/models/goods/product'
import type { ProductDetail } from '../../../src/models/goods/productDetail'
import { EquityType } from '../../../src/models/member/membership'
import { catalogueTable } from './catalogueTable'

export interface Category {
  id: number
  parentId: number
  typeName: string
  firstTypeUrl: string
}

/** A norm as it goes into a cart; its prices are those of the running activity. */
export interface Pack extends Norm {
  productId: number
  skuValue: string
  amount: number
  unitPrice: number
  truePrice: number
  formerTruePrice?: number
  /** How many packs the supplier offers, where the supplier has set a number. */
  offered?: number
}

export interface Goods extends ProductDetail {
  picUrl: string
  stockCount: number
  proList: NonNullable<Product['proList']>
  minPrice: number
  monthSaleCount: number
  typeId: number
  normWeChartVo: Pack[]
  /** Ids of the three category levels. */
  parentIds: string
  /** No longer sold; carts may still hold it. */
  withdrawn?: boolean
  /** When the platform approves new goods. */
  approveTime?: number
}

export const suppliers = [
  { supplierId: 501, supplierName: '黔味农产品有限公司' },
  { supplierId: 4, supplierName: '惠水鲜菜合作社' },
  { supplierId: 502, supplierName: '南明冷鲜肉食批发部' },
  { supplierId: 503, supplierName: '老街坊粮油调味商行' },
]

const GRADES = ['优质', '食堂菜', '原包', '普通', '精品']
const ORIGINS = ['贵州惠水', '贵州修文', '云南元谋', '四川彭州', '山东寿光', '广西百色', '海南三亚']
const LABELS = ['新品', '热卖', '产地直发', '厨师推荐']
/** Late-night goods, which can't be ordered together with others. */
const BARGAIN_TYPE = 11066
const WITHDRAWN = '鸡枞菌'
/** First-level categories without goods in an activity. */
const PLAIN_TYPES = new Set([11002, 11005, BARGAIN_TYPE])
/** First-level categories whose goods are paid by the weight that arrives. */
const WEIGHED_TYPES = new Set([11002, 11003])

/** The goods and their categories; marks and stocks are spread evenly over the table. */
export function catalogueWorld() {
  const categories: Category[] = []
  const goods: Goods[] = []
  const path: number[] = []
  for (const words of catalogueTable.trim().split(/\n+/).map(line => line.split(' '))) {
    if (words[0].startsWith('#')) {
      const [{ length: level }, picture, typeName, id] = words
      const parentId = path[level - 2] ?? 0
      path.splice(level - 1, 3, Number(id) || parentId * 10 + 1 + categories.filter(each => each.parentId === parentId).length)
      categories.push({ id: path[level - 1], parentId, typeName, firstTypeUrl: `pictures/${picture}.svg` })
    }
    else {
      goods.push(makeGoods(goods.length, path, words))
    }
  }
  return { categories, goods }
}

/** What is on sale. */
export function onSale({ goods, now }: { goods: Goods[], now: () => number }): Goods[] {
  return goods.filter(({ withdrawn, approveTime = 0 }) => !withdrawn && approveTime <= now())
}

export function isIn({ parentIds }: Goods, typeId: unknown): boolean {
  return parentIds.split(',').includes(String(typeId))
}

function makeGoods(n: number, path: number[], words: string[]): Goods {
  const id = 2001 + n
  const priceAt = words.findIndex(word => word.includes('/'))
  const [yuan, unit] = words[priceAt].split('/')
  const [first] = path
  const supplier = n % 3 === 1 ? suppliers[n % suppliers.length] : undefined
  const productActivityType = n % 4 === 2 && !PLAIN_TYPES.has(first) ? Math.floor(n / 4) % 5 + 1 : undefined
  const normWeChartVo = makePacks(id, Number(yuan) * 100, unit, words.slice(priceAt + 1), !!supplier)
    .map(pack => ({ ...pack, ...productActivityType && reduced(pack, productActivityType), ...n % 17 === 3 && { ratio: 9.5 } }))
  const prices = normWeChartVo.map(({ unitPrice }) => unitPrice)
  const minPrice = Math.min(...prices)
  const labels = LABELS.filter((_, i) => (n + i) % 7 === 0)
  const stockSale = n % 5 === 0 ? 1 : 0
  const weighed = WEIGHED_TYPES.has(first) && unit === '斤'
  return {
    id,
    productCode: `SP${id}`,
    productName: words.slice(1, priceAt).join(' '),
    picUrl: `pictures/${words[0]}.svg`,
    parentIds: path.join(),
    typeId: path[2],
    ...supplier,
    minPrice,
    ...n % 6 === 1 && new Set(prices).size > 1 && { maxPrice: Math.max(...prices) },
    floorPrcie: minPrice,
    priceUnitName: priceUnitOf(normWeChartVo[0]),
    stockSale,
    stockCount: stockSale && [60, 8, 200, 0, 500][n / 5 % 5],
    proList: properties(n),
    tagList: labels.length ? labels.map(tagName => ({ tagName })) : undefined,
    productActivityType,
    isMinPrice: n % 13 === 0 ? '1' : '0',
    isUseCoupons: n % 4 === 0 ? '1' : '0',
    ...n % 17 === 3 && { ratio: 9.5 },
    ...first === BARGAIN_TYPE ? { bookProductSource: 1, deliveryType: 1 } : { deliveryType: [1, 1, 2, 1, 2, undefined][n % 6] as Product['deliveryType'] },
    isNextDayProduct: n % 41 === 7 ? 1 : 0,
    withdrawn: words[1] === WITHDRAWN || undefined,
    isMoreAndLess: weighed ? 1 : 0,
    confirmNorm: weighed ? 0 : 1,
    ...supplier && n % 12 === 4 && { isFullGift: 2, isReceiveFullGift: 2, fullGiftCount: 1 },
    monthSaleCount: n * 37 % 900 + 20,
    newMonthSaleCount: n * 37 % 900 + 20,
    normWeChartVo,
  }
}

/** One unit loose, then the packs; a supplier sells counted goods by the pack alone, at a price for the pack. */
function makePacks(productId: number, fen: number, unit: string, packs: string[], bySupplier: boolean): Pack[] {
  const weighed = unit === '斤'
  const wholePacks = bySupplier && !weighed && packs.length > 0
  const loose = { count: 1, name: unit, skuValue: weighed ? '散装 1斤' : `单${unit}` }
  const bulk = packs.map((pack) => {
    const count = Number.parseInt(pack)
    const name = pack.replace(/\d+/, '')
    return { count, name, skuValue: weighed ? `整${name} 约${count}斤` : `整${name} ${count}${unit}` }
  })
  return (wholePacks ? bulk : [loose, ...bulk]).map(({ count, name, skuValue }, k) => {
    const unitPrice = Math.round(fen * (count > 1 ? 0.93 : 1))
    return {
      id: productId * 10 + k,
      productId,
      skuValue,
      amount: wholePacks ? 1 : count,
      noteAmount: count,
      priceUnitName: unit,
      packgeUnitName: name,
      notePackgeUnitName: name,
      noteUnitName: unit,
      unitPrice: wholePacks ? unitPrice * count : unitPrice,
      truePrice: unitPrice * count,
    }
  })
}

/** The unit that a product's price is for: the pack, where the supplier sells whole packs alone. */
export function priceUnitOf({ amount, noteAmount, priceUnitName, packgeUnitName }: Pack) {
  return amount === noteAmount ? priceUnitName : packgeUnitName
}

export function reduced({ unitPrice, truePrice, amount }: Pack, productActivityType: number) {
  const price = Math.round(unitPrice * 0.85)
  return {
    productActivityType,
    limitAmount: 5,
    unitPrice: price,
    truePrice: price * amount,
    formerTruePrice: truePrice,
    originalPrice: truePrice,
    originalUnitPrice: unitPrice,
  }
}

function properties(n: number) {
  const origin = ORIGINS[n % ORIGINS.length]
  return [
    { propertiesId: 30, propertiesName: '等级', sourceType: 1, extPro: GRADES[n % GRADES.length] },
    { propertiesId: 10, propertiesName: '产地', sourceType: 2, extPro: origin },
    { propertiesId: 11, propertiesName: '储存方式', sourceType: 2, extPro: n % 2 ? '冷藏' : '阴凉通风' },
    { propertiesId: 31, propertiesName: '标签', sourceType: 3, extPro: n % 2 ? '当季' : '现货' },
    { propertiesId: 12, propertiesName: '商品描述', sourceType: 1, extPro: `<p>产自<b>${origin}</b>，清晨到仓，分拣后配送到店。</p>` },
  ]
}

/** The member prices of a pack; undefined where the benefit doesn't change its prices. */
export function benefitPrices({ truePrice, unitPrice }: Pack, equityType: unknown) {
  return Number(equityType) === EquityType.MemberPrice ? { truePrice: Math.round(truePrice * 0.9), unitPrice: Math.round(unitPrice * 0.9) } : undefined
}

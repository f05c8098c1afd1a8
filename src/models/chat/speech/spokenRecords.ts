/** Puts the agent's goods and orders into sentences, to be read aloud. */
import type { Json } from '../../common/json'
import type { KnownOrder } from '../cards/order'
import { orderState } from '../../common/codeTexts'
import { parseTime } from '../../common/dates'
import { isRecord, listOf, recordOf, textOf } from '../../common/json'
import { sum } from '../../common/lists'
import { decryptData, lineTotal } from '../../common/money'
import { deliveryTimeText } from '../cards/order'

/** Nobody listens to more entries than these. */
export const SPOKEN_ENTRIES = 5

/** A whole number is fen, a fraction is yuan. NaN for what is no price. */
function fenOf(price: string): number {
  const amount = Number.isNaN(Number(price)) ? Number.parseFloat(decryptData(price)) : Number(price)
  return Number.isInteger(amount) ? amount : Math.round(amount * 100)
}

export function spokenPrice(value: unknown): string {
  const price = textOf(value)
  const fen = fenOf(price)
  return !price || Number.isNaN(fen) ? price : String(fen / 100)
}

function part(label: string, value: unknown, unit = ''): string {
  return textOf(value) && `${label}：${value}${unit}`
}

const pricePart = (label: string, value: unknown, per = '') => part(label, spokenPrice(value), `元${per}`)
const statePart = (label: string, { state }: Json) => part(label, orderState(textOf(state)))
const timePart = ({ bookTime }: KnownOrder) => part('下单时间', parseTime(bookTime, 'y-m-d h:i'))
const clauses = (...parts: string[]) => parts.filter(Boolean).join('，')
const sections = (...parts: string[]) => parts.filter(Boolean).join('。')

export function numbered(list: unknown, words: (item: Json) => string): string {
  return listOf(list).slice(0, SPOKEN_ENTRIES).map((item, n) => `${n + 1}、${words(recordOf(item))}`).join('；')
}

export function productWords(item: Json): string {
  const { unitPrice, truePrice, packgeUnitName, priceUnitName } = item
  const packageUnit = textOf(packgeUnitName, priceUnitName, '份')
  const isPricedByPackage = spokenPrice(unitPrice) === spokenPrice(truePrice)
  return clauses(
    part('商品名称', textOf(item.productName, item.name)),
    part('规格', textOf(item.skuValue, item.spec)),
    pricePart('单价', unitPrice, `/${isPricedByPackage ? packageUnit : textOf(priceUnitName, packageUnit)}`),
    pricePart('售价', truePrice, `/${packageUnit}`),
  )
}

/** A found product has its prices in its cheapest norm, whose `unit` may come as "¥2.50/斤". */
export function foundProductWords({ productName, minNormVo, packgeUnitName, priceUnitName }: Json): string {
  const { skuValue, unit, unitPrice, truePrice } = recordOf(minNormVo)
  return productWords({ productName, skuValue, unitPrice, truePrice, packgeUnitName, priceUnitName: textOf(unit).split('/').pop() || priceUnitName })
}

export function cartWords(lines: unknown): string {
  const total = sum(listOf(lines).map(recordOf), ({ truePrice, amount }) => lineTotal(fenOf(textOf(truePrice)), textOf(amount)))
  const lineWords = (line: Json) => productWords(line) && clauses(productWords(line), part('数量', line.amount))
  return `商品清单：${numbered(lines, lineWords)}。合计：${spokenPrice(total)}元`
}

export function orderWords(order: Json): string {
  return clauses(part('订单编号', order.bookCode), pricePart('金额', order.bookPrice), part('商品数量', order.amount), statePart('状态', order), timePart(order))
}

export function afterSaleWords(data: unknown): string {
  const order = isRecord(data) ? data : {}
  const lineWords = (line: Json) => clauses(
    part('商品名称', line.productName),
    part('规格', line.skuValue),
    pricePart('单价', line.unitPrice),
    pricePart('售价', line.truePrice),
    part('数量', line.amount, textOf(line.packgeTypeName, '份')),
  )
  return sections(
    part('订单编号', order.bookCode),
    timePart(order),
    statePart('订单状态', order),
    pricePart('优惠金额', order.discountPrice),
    pricePart('订单金额', order.bookPrice),
    pricePart('实付金额', order.payPrice),
    part('下单店铺', order.relationName),
    part('商品清单', numbered(order.productList, lineWords)),
  ) || '售后服务信息'
}

export function orderDetailWords(data: unknown): string {
  const order = isRecord(data) ? data : {}
  const lineWords = (line: Json) => clauses(
    part('商品名称', line.productName),
    part('规格', line.skuValue),
    part('数量', line.amount),
    pricePart('小计', line.totalPrice),
  )
  return sections(
    clauses(part('订单号', order.bookCode), statePart('状态', order), timePart(order), part('配送时间', deliveryTimeText(order)), part('配送方式', order.deliveryName)),
    part('商品清单', numbered(order.productList, lineWords)),
    clauses(
      pricePart('商品总额', order.totalPrice),
      pricePart('运费', order.deliveryPrice),
      pricePart('优惠', order.discountPrice),
      pricePart('实付金额', order.bookPrice),
    ),
    part('支付方式', order.payTypeName),
    clauses(part('收货人', order.receiveName), part('联系电话', order.receiveTel), part('收货地址', order.receiveAdress)),
  ) || '订单详情'
}

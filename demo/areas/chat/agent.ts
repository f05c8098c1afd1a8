import type { World } from '../../world'
import type { Goods } from '../goods/world'
import type { Order } from '../order/world'
import type { Question } from './world'
import { isSoldOut } from '../../../src/models/goods/product'
import { OrderState } from '../../../src/models/order/order'
import { jsonWithPrices } from '../../prices'
import { caseOfLine } from '../afterSale/world'
import { newLine, putIn, shelfOf } from '../cart/world'
import { lineRecord } from '../goods/records'
import { onSale } from '../goods/world'
import { orderInFull, orderRecord } from '../order/replies'
import { amountsOf, ordersOfBuyer } from '../order/world'

interface Context extends Question {
  world: World
  orders: Order[]
  /** The order whose code the question holds. */
  named?: Order
}

const card = (record: object, attributes = '') => `<card content-type="json"${attributes}>${jsonWithPrices(record)}</card>`

const HELP = `我可以帮您做这些事：

- **找商品**：比如“有土豆吗”“帮我推荐商品”“把鸡蛋加入购物车”
- **看订单**：查订单、看物流、去支付
- **办售后**：商品有问题，直接告诉我

需要人工服务，请说“转人工”。`

const MENU = `### 今日推荐菜单

| 菜品 | 主料 | 每份用量 |
|---|---|---|
| 酸辣土豆丝 | 黄心土豆 | 300g*1份 |
| 西红柿炒蛋 | 西红柿、鸡蛋 | 250g*1份 |
| 回锅肉 | 五花肉 | 200g*1份 |

**备货建议：**按 30~50 份准备。

1. 土豆切丝后泡水，口感更脆
2. 五花肉先煮后切，出成率更高

> 想买哪样食材，直接告诉我名字就行。`

/** The first topic whose words are in the question answers it. */
const TOPICS: [words: RegExp, answer: (context: Context) => string | undefined][] = [
  [/电话|联系客服/, () => '<card action="callService" content-type="text">400-000-0000,400-000-0001</card>'],
  [/优惠券/, () => JSON.stringify({ openpage: { path: '/pages/coupons/myCoupons', name: '我的优惠券' } })],
  [/售后.*进度/, afterSaleProgress],
  [/售后|退换|退货/, afterSaleGuide],
  [/支付|付款/, payment],
  [/物流|到哪/, ({ named, orders, world }) => delivery(world, named ?? orders.find(({ state }) => state === OrderState.Shipped))],
  [/订单/, orderAnswer],
  [/加入购物车|加购/, addToCart],
  [/购物车/, cart],
  [/菜谱|菜单|吃喝玩乐/, () => MENU],
  [/图片|照片/, context => pictures(goodsNamed(context).goods)],
  [/推荐|热销/, recommendations],
  [/./, products],
]

const ATTACHED = { picture: '图片收到了。', voice: '语音收到了。', file: '文件收到了。' }

/** The agent's whole answer. */
export function answerTo(world: World, question: Question): string {
  const orders = ordersOfBuyer(world, question.buyer)
  const context = { ...question, world, orders, named: orders.find(({ bookCode }) => question.content.includes(bookCode)) }
  const answer = TOPICS.find(([words]) => words.test(question.content))?.[1](context)
  return answer ?? (question.attached ? ATTACHED[question.attached] : '') + HELP
}

export function reasoningOn({ content }: Question): string {
  return `老板问的是“${content}”。\n先查一下店铺的商品、购物车和订单。\n再挑最有用的内容回答。`
}

const offered = (world: World) => onSale(world).filter(goods => !isSoldOut(goods))

/** The goods whose names contain the longest part of the question. */
function goodsNamed({ world, content }: Context): { keyword: string, goods: Goods[] } {
  for (let length = Math.min(content.length, 8); length >= 2; length--) {
    for (let at = 0; at + length <= content.length; at++) {
      const keyword = content.slice(at, at + length)
      const goods = offered(world).filter(({ productName }) => productName.includes(keyword))
      if (goods.length && /^\p{Script=Han}+$/u.test(keyword))
        return { keyword, goods }
    }
  }
  return { keyword: '', goods: [] }
}

function item({ world, buyer }: Context, { id, productName, picUrl, supplierId, priceUnitName, normWeChartVo: [pack] }: Goods) {
  const { skuValue, packgeUnitName, unitPrice, truePrice, amount } = pack
  const isBuyed = shelfOf(world, buyer).bought.has(pack.id) ? 1 : 0
  return { id, productId: id, productNormId: pack.id, productName, picUrl, supplierId, priceUnitName, packgeUnitName, skuValue, unitPrice, truePrice, amount, isBuyed }
}

function products(context: Context) {
  const { keyword, goods } = goodsNamed(context)
  const items = goods.map(each => item(context, each))
  if (!items.length)
    return undefined
  if (context.content.includes('更多'))
    return `“${keyword}”全部在这里了：\n${card({ type: 'productMoreList', data: items })}`
  const data = items.slice(0, 3).map(({ productId, productNormId, skuValue, unitPrice, truePrice, ...product }) => ({
    ...product,
    minNormVo: { productId, productNormId, skuValue, unitPrice, truePrice, unit: `¥${(unitPrice / 100).toFixed(2)}/${product.priceUnitName}` },
  }))
  return `为您找到 **${items.length}** 款${keyword}，都是今天的新货，现在下单明天上午就能送到：\n${card({ type: 'productList', keyword, data })}\n看中哪款，直接加入购物车就行。`
}

function recommendations(context: Context) {
  const bestSold = offered(context.world).sort((a, b) => b.monthSaleCount - a.monthSaleCount).slice(0, 4)
  const data = bestSold.map(goods => item(context, goods)).map(({ productNormId, picUrl, ...rest }) => ({ ...rest, skuId: productNormId, productPic: picUrl }))
  return `这几样是同行最近买得最多的：\n${card({ type: 'recommend', data })}`
}

function pictures(goods: Goods[]) {
  return goods.length ? JSON.stringify({ imageUrls: goods.slice(0, 3).map(({ picUrl }) => picUrl) }) : undefined
}

function addToCart(context: Context) {
  const { world, buyer, user } = context
  const [goods] = goodsNamed(context).goods
  if (!goods)
    return '想加什么？告诉我商品的名字就行。'
  const { productName, picUrl, supplierName, normWeChartVo: [pack] } = goods
  putIn(shelfOf(world, buyer), newLine(world, goods, pack, { amount: 1, userCode: user.info.userCode }))
  const data = { message: '已加入购物车', productName, picUrl, supplierName, skuValue: pack.skuValue, quantity: 1, price: pack.truePrice, unit: pack.packgeUnitName }
  return JSON.stringify({ code: 200, type: 'cart', data, msg: '还需要别的吗？' })
}

function cart({ world, buyer }: Context) {
  const lines = shelfOf(world, buyer).lines.filter(({ waiting, goods, bookProductSource }) => !waiting && !goods.withdrawn && bookProductSource !== 1)
  return lines.length ? `购物车里有 ${lines.length} 种商品：\n${card({ cartList: lines.map(line => lineRecord(line, buyer)) })}` : '购物车还是空的，想买点什么？'
}

function orderAnswer({ world, orders, named, content }: Context) {
  const one = named ?? (content.includes('详情') ? orders[0] : undefined)
  if (one)
    return card({ type: 'orderDetail', data: orderInFull(world, one) })
  return orders.length ? `这是您最近的订单：\n${card({ type: 'orderList', data: { records: orders.slice(0, 3).map(order => orderRecord(world, order)) } })}` : '您还没有下过单。'
}

function delivery(world: World, order?: Order) {
  return order ? jsonWithPrices({ success: true, type: 'orderDetail', data: [orderInFull(world, order)], desc: '送达前司机会给您打电话。' }) : '现在没有配送中的订单。'
}

function payment({ orders, named }: Context) {
  const order = (named ? [named] : orders).find(({ state }) => state === OrderState.Unpaid)
  if (!order)
    return '您没有待支付的订单。'
  return card({ type: 'payOrder', data: { bookCode: order.bookCode, waitPayPrice: amountsOf(order).bookPrice, interfaceType: 33, payStyle: 1, payType: 1 } }, ' action="openPay"')
}

function lastFinished({ orders }: Context): Order | undefined {
  return orders.filter(({ state }) => state === OrderState.Finished).sort((a, b) => b.finishTime! - a.finishTime!)[0]
}

function afterSaleGuide(context: Context) {
  const order = context.named ?? lastFinished(context)
  return order ? `是这一单有问题吗？请选择要售后的商品：\n${card({ type: 'afterSaleGuide', data: orderInFull(context.world, order) })}` : '订单完成后才能申请售后。'
}

function afterSaleProgress(context: Context) {
  const cases = casesOfBuyer(context)
  return cases.length ? `您有 **${cases.length}** 条售后记录，可在“售后记录”里查看进度。\n${card({ type: 'bookAfterSaleList', data: cases })}` : '您还没有售后记录。'
}

function casesOfBuyer({ world, orders }: Context) {
  return orders.flatMap(({ bookCode, lines }) => lines.filter(line => caseOfLine(world, line)).map(({ goods }) => ({ bookCode, productName: goods.productName })))
}

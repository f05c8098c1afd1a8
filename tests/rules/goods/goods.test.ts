/*
 * Checks the rules behind a goods page: which product, sale or group a link leads to, what a norm
 * costs and how it is labelled, and which properties and pictures are shown. The functions take
 * plain records, and the current time and the text measure are passed in, so no page or clock is
 * needed. The records at the top of each group are spread with a few changed fields for each case.
 */
import type { GroupOffer } from '@/models/goods/groupPurchase'
import type { Norm, Property } from '@/models/goods/product'
import { expect, it } from 'vitest'
import { getAllUrlParams } from '@/models/common/route'
import { twoLines } from '@/models/common/texts'
import { saleTimeLeft } from '@/models/goods/flashSale'
import { groupPrice, groupState } from '@/models/goods/groupPurchase'
import { attributeStrip, hasExamplePictures, isNormSoldOut, listedProperties } from '@/models/goods/productDetail'
import { readGoodsLink, sharePath } from '@/models/goods/shareLink'
import { normCaption, normPriceText } from '@/models/goods/units'

const sale = { endTime: 68400, productId: 9, instanceId: 4, isActivity: 1 }

// A scene is split at its hyphens into product, recommending user, new-user mark, pre-sale mark
// and group, and its product wins over id. The group is parsed as JSON, which turns '45' into a
// number, and a text that can't be parsed is dropped while the other fields stay.
it.each([
  ['a scene of four fields', { scene: '123-U88-1-', id: '5' }, { id: '123', recommentUserCode: 'U88', isNewUserProduct: '1', isPreSale: '' }],
  ['a scene with a group', { scene: '123-U88---45' }, { id: '123', recommentUserCode: 'U88', isNewUserProduct: '', isPreSale: '', groupId: 45 }],
  ['a scene whose group is no JSON', { scene: '123-U88-0-0-{' }, { id: '123', recommentUserCode: 'U88', isNewUserProduct: '0', isPreSale: '0' }],
  ['the product of a sale comes first', { id: '5', timeInfo: JSON.stringify(sale) }, { id: 9, isNewUserProduct: '', isPreSale: '', sale }],
  ['a broken sale counts as none', { id: '5', timeInfo: '{"endTime"', normId: '7' }, { id: '5', isNewUserProduct: '', isPreSale: '', normId: '7' }],
  ['a sale that is no record', { id: '5', timeInfo: '7', isPreSale: '1' }, { id: '5', isNewUserProduct: '', isPreSale: '1' }],
  ['texts that stand for nothing', { id: '5', groupId: 'undefined', role: 'null', paradiseId: '' }, { id: '5', isNewUserProduct: '', isPreSale: '' }],
])('a link to goods: %s', (_, params, link) => {
  expect(readGoodsLink(params)).toEqual(link)
})

// The & in the user code must be encoded, or it would end the parameter early. The role goes in as
// the number 2 and comes back as text.
it('a shared path is read back as it was', () => {
  const path = sharePath({ id: 9, isNewUserProduct: '1', isPreSale: '', sale }, 'U&88', 2)
  expect(path).toMatch(/^\/pages\/index\/index\?id=9&/)
  expect(readGoodsLink(getAllUrlParams(path))).toMatchObject({ id: 9, isNewUserProduct: '1', sale, recommentUserCode: 'U&88', role: '2' })
  expect(sharePath({ id: 9, groupId: 45 })).toBe('/pages/goodsModule/goodsInfo?id=9&isNewUserProduct=&isPreSale=&timeInfo=%7B%7D&recommentUserCode=&groupId=45&role=')
})

const offer: GroupOffer = {
  id: 1,
  endTime: 0,
  groupPeople: 10,
  currentPeople: 3,
  purchaseStages: [{ id: 1, stageStartPeople: 1, stageEndPeople: 5, stagePrice: 1000 }, { id: 2, stageStartPeople: 6, stageEndPeople: 10, stagePrice: 900 }],
  purchaseProductList: [],
}

// The price is the one for the next person to join: with 5 people the sixth falls into the stage
// from 6 to 10 and pays 900. Past the last stage its price stays. Type 1 ends even a full group,
// but whoever has isPartIn 1 sees it as joined.
it.each([
  [{}, 1000, 'open'],
  [{ currentPeople: 5 }, 900, 'open'],
  [{ currentPeople: 12 }, 900, 'full'],
  [{ currentPeople: 12, type: 1 }, 900, 'ended'],
  [{ type: 1, isPartIn: 1 }, 1000, 'joined'],
] as const)('a group purchase with %o costs %i and is %s', (fields, price, state) => {
  expect([groupPrice({ ...offer, ...fields }), groupState({ ...offer, ...fields })]).toEqual([price, state])
})

it('a sale ends at its time of this day', () => {
  // endTime counts seconds from midnight: 68400 / 3600 = 19, so at 18:59:30 there are 30,000 ms
  // left. Later the result stays at 0 and doesn't go negative.
  expect(saleTimeLeft(sale, new Date(2026, 4, 1, 18, 59, 30))).toBe(30_000)
  expect(saleTimeLeft(sale, new Date(2026, 4, 1, 19, 0, 1))).toBe(0)
})

const ofPlatform: Norm = { id: 1, amount: 1, unitPrice: 280, truePrice: 280, priceUnitName: '斤', packgeUnitName: '斤' }
/**
 * The size of a supplier's pack is in noteAmount, that of the platform's in amount.
 */
const ofSupplier: Norm = { ...ofPlatform, supplierId: 4, noteAmount: 1 }

// Prices are in hundredths, so 280 reads 2.80. Where unitPrice and truePrice differ, a supplier's
// pack shows 260 per 斤, and as personal price 2600 per 袋. Where both are 5600, the price is for
// the pack in either text. Without noteAmount the caption is empty and the price falls back to the
// plain unit.
it.each([
  ['loose', ofPlatform, '1斤', '2.80元/斤', '2.80元/斤'],
  ['a pack', { ...ofPlatform, amount: 10, truePrice: 2600, unitPrice: 260, packgeUnitName: '袋' }, '每袋(10斤)', '2.60元/斤', '2.60元/斤'],
  ['a supplier\'s loose goods', ofSupplier, '1斤', '2.80元/1斤', '2.80元/1斤'],
  ['a supplier\'s pack, priced by unit', { ...ofSupplier, noteAmount: 10, truePrice: 2600, unitPrice: 260, packgeUnitName: '袋' }, '每袋(10斤)', '2.60元/斤', '26.00元/袋'],
  ['a supplier\'s pack, priced as such', { ...ofSupplier, noteAmount: 40, truePrice: 5600, unitPrice: 5600, priceUnitName: '根', packgeUnitName: '件' }, '每件(40根)', '56.00元/件', '56.00元/件'],
  ['a supplier\'s pack of unknown size', { ...ofSupplier, noteAmount: undefined }, '', '2.80元/斤', '2.80元/斤'],
])('the button of a norm: %s', (_, norm, caption, price, personalPrice) => {
  expect([normCaption(norm), normPriceText(norm, false), normPriceText(norm, true)]).toEqual([caption, price, personalPrice])
})

it('only a norm with a stock of its own can be sold out', () => {
  // Number(null) is 0, so a missing stock has to be told apart before the comparison, or such
  // norms would show as sold out.
  expect([0, '0', -1, 3, undefined, null].map(stockCount => isNormSoldOut({ id: 1, stockCount: stockCount as number }))).toEqual([true, true, true, false, false, false])
})

it('properties are listed by their names, and shown as attributes by their kind', () => {
  const property = (propertiesId: number, propertiesName: string, sourceType: number, extPro = '有'): Property => ({ propertiesId, propertiesName, sourceType, extPro })
  const proList = [property(12, '商品描述', 2), property(10, '产地', 1), property(40, '包装', 2), property(41, '标签', 3), property(42, '生产日期', 2, 'Invalid date'), property(43, '品牌', 1, '')]
  const names = (list: Property[]) => list.map(({ propertiesName }) => propertiesName)
  expect(names(listedProperties({ id: 1, productName: '', proList }))).toEqual(['产地', '包装'])
  // The production date appears in this strip but not in the list above, while a property with an
  // empty extPro is in neither.
  expect(names(attributeStrip({ id: 1, productName: '', proList }))).toEqual(['产地', '包装', '生产日期'])
})

it('pictures are examples but for some categories', () => {
  const examples = (parentIds?: string, unmarked?: number[]) => hasExamplePictures({ id: 1, productName: '', parentIds }, unmarked)
  // Only the first of the parentIds decides: 14045 in second place doesn't count. A passed list
  // replaces the default one, and without parentIds the answer is false.
  expect([examples('14045,2,3'), examples('11001,14045'), examples(), examples('11001', [11001])]).toEqual([false, true, false, false])
})

it('a drawn text takes two lines at most', () => {
  // The measure is passed in, here as the number of characters, so a line holds five of them and
  // no canvas is needed.
  const lines = (text: string) => twoLines(text, 5, ({ length }) => length)
  expect([lines('三黄鸡'), lines('三黄鸡净膛冷鲜'), lines('三黄鸡净膛冷鲜整只约二斤')]).toEqual([['三黄鸡'], ['三黄鸡净膛', '冷鲜'], ['三黄鸡净膛', '冷鲜整...']])
})

import type { DepositDeliveryLine } from '@/models/supplier/delivery/note'
import type { SupplierProduct } from '@/models/supplier/goods/product'
import { expect, it } from 'vitest'
import { lineFault, lineToSave, withProducts } from '@/models/supplier/delivery/note'

const line: DepositDeliveryLine = { productId: 1, productName: '大白菜', produceTime: '2026-03-05', warrantyNum: '12天', distributionNum: 3 }

it.each<[Partial<DepositDeliveryLine>, string | undefined]>([
  [{}, undefined],
  [{ produceTime: null, warrantyNum: 0 }, '生产日期不能为空，请检查!'],
  [{ produceTime: '2026-03-06', distributionNum: 0 }, '生产日期无效，请检查!'],
  [{ warrantyNum: '', distributionNum: 0 }, '保质期天数必须大于0,请检查!'],
  [{ warrantyNum: '0.5' }, '保质期天数必须大于0,请检查!'],
  [{ distributionNum: 0 }, '送货数量必须大于0,请检查!'],
])('checks a line early in the morning: %j', (changes, fault) => {
  expect(lineFault({ ...line, ...changes }, '2026-03-05 07:00:00')).toBe(fault)
})

it('takes 7 and "7" for one product', () => {
  const asText = [{ productId: '1', productName: '' }, { productId: '3', productName: '' }] as unknown as SupplierProduct[]
  expect(withProducts([line], asText, [{ ...line, id: 7, productId: 3 }]).map(({ id }) => id)).toEqual([undefined, 7])
})

it('keeps the lines that name no product', () => {
  const unnamed = { ...line, productId: null } as unknown as DepositDeliveryLine
  expect(withProducts([unnamed, unnamed], [], [])).toHaveLength(2)
})

it('adds products to the lines; only what the note has saved has an id', () => {
  const products = [2, 1, 3].map(productId => ({ id: 900 + productId, productId, productName: '' }) as unknown as SupplierProduct)
  const lines = withProducts([line], products, [{ ...line, id: 7, productId: 3 }])
  expect(lines.map(lineToSave)).toMatchObject([
    { id: undefined, productId: 1, warrantyNum: 12, distributionNum: 3 },
    { id: undefined, productId: 2, distributionNum: 0 },
    { id: 7, productId: 3 },
  ])
})

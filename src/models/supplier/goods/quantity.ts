import type { Choice } from '../../common/choices'
import type { SupplierNorm, SupplierProduct } from './product'
import { sameCode } from '../../common/codes'
import { sum } from '../../common/lists'

export const ChangeType = { Increase: 1, Decrease: 2 } as const
export const CHANGE_TYPES: Choice<number>[] = [{ value: ChangeType.Increase, label: '增加' }, { value: ChangeType.Decrease, label: '减少' }]

export type StockedNorm = Pick<SupplierNorm, 'normId' | 'productId' | 'skuValue' | 'stockCount' | 'amount' | 'normState'>

/** What a change of quantities needs of a product. */
export interface StockedProduct extends Pick<SupplierProduct, 'productId' | 'productName' | 'isSelfAndDeposit' | 'stockNum' | 'todayAmount' | 'estimateStockNum'> {
  norms?: StockedNorm[] | null
}

export interface QuantityChange extends StockedNorm {
  type: number
  /** The typed number by which the stock changes. */
  stockCountInput: string
  /** The supplier has touched this norm. */
  isupdate: boolean
}

export function noChanges({ norms }: StockedProduct): QuantityChange[] {
  return (norms ?? []).map(norm => ({ ...norm, type: ChangeType.Increase, stockCountInput: '', isupdate: false }))
}

export function quantityAfter(change: QuantityChange): number {
  const direction = change.type === ChangeType.Increase ? 1 : -1
  return Number(change.stockCount ?? 0) + direction * difference(change)
}

/** Whether more would be offered than the warehouse expects to have left. */
export function risksOverselling({ isSelfAndDeposit, estimateStockNum }: StockedProduct, changes: QuantityChange[]): boolean {
  const offered = sum(changes, change => quantityAfter(change) * (change.amount ?? 0))
  return sameCode(isSelfAndDeposit, 1) && offered > (estimateStockNum ?? 0)
}

export function wrongQuantity(changes: QuantityChange[]): string | undefined {
  const wrong = changes.find(change => difference(change) < 0 || quantityAfter(change) < 0)
  return wrong && `请输入正确库存量,规格(${wrong.skuValue})`
}

/** The request names every norm, with the change of its quantity and not with the new quantity. */
export function quantityRequest({ productId }: StockedProduct, changes: QuantityChange[]) {
  const normList = changes.map(change => ({ normId: change.normId, productId: change.productId, type: change.type, stockCount: difference(change) }))
  return { id: productId ?? '', productId: productId ?? '', normList }
}

function difference({ stockCountInput }: QuantityChange): number {
  return Number.parseInt(stockCountInput) || 0
}

import type { Statement } from '@/models/supplier/finance/statements'
import type { Supplier } from '@/models/supplier/supplier'
import { isOpen } from '@/models/supplier/supplier'

const KEY = 'supplierInfo'
const STATEMENT = 'STATEMENTINFO'

/** The open supplier whose workspace this is; empty when there is none. */
export function storedSupplier(): Partial<Supplier> {
  return uni.getStorageSync(KEY) || {}
}

/** Only an open supplier is stored, and no page may go on working for the former one. */
export function keepSupplier(supplier: Supplier) {
  if (isOpen(supplier))
    uni.setStorageSync(KEY, supplier)
  else if (storedSupplier().id !== supplier.id)
    forgetSupplier()
}

export function forgetSupplier() {
  uni.removeStorageSync(KEY)
  uni.removeStorageSync(STATEMENT)
}

/** Hands a statement to its detail page. */
export function keepStatement(statement: Partial<Statement>) {
  uni.setStorageSync(STATEMENT, statement)
}

export function storedStatement(): Partial<Statement> {
  return uni.getStorageSync(STATEMENT) || {}
}

import type { Statement } from '@/models/supplier/finance/statements'
import type { Supplier } from '@/models/supplier/supplier'
import { isOpen } from '@/models/supplier/supplier'
import { ofUser } from '@/store/stored'

/** The open supplier whose workspace this is; empty when there is none. */
export function storedSupplier(): Partial<Supplier> {
  return ofUser.supplier.read() || {}
}

/** Only an open supplier is stored. When the user changes to one that isn't open, the former one is forgotten. */
export function keepSupplier(supplier: Supplier) {
  if (isOpen(supplier))
    ofUser.supplier.write(supplier)
  else if (storedSupplier().id !== supplier.id)
    forgetSupplier()
}

export function forgetSupplier() {
  ofUser.supplier.remove()
  ofUser.statement.remove()
}

/** Hands a statement to its detail page. */
export function keepStatement(statement: Partial<Statement>) {
  ofUser.statement.write(statement)
}

export function storedStatement(): Partial<Statement> {
  return ofUser.statement.read() || {}
}

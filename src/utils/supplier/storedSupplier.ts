import type { Statement } from '@/models/supplier/finance/statements'
import type { Supplier } from '@/models/supplier/supplier'
import { isAdmitted } from '@/models/supplier/supplier'
import { ofUser } from '@/store/stored'

/** The supplier whose workspace this is; empty when there is none. */
export function storedSupplier(): Partial<Supplier> {
  return ofUser.supplier.read() || {}
}

/** A supplier that has closed is stored too: it still ships what was ordered. When the user changes to one that isn't admitted, the former one is forgotten. */
export function keepSupplier(supplier: Supplier) {
  if (isAdmitted(supplier))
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

import type { ApplicationField, SupplierApplication } from '@/models/supplier/application'
import { computed, reactive, watch } from 'vue'
import { sameCode } from '@/models/common/codes'
import { faultsOf, formOf } from '@/models/supplier/application'
import { SupplierState } from '@/models/supplier/supplier'

export type Application = ReturnType<typeof useApplication>

/** These fields are checked at every change, the others only when they are left. */
const CHECKED_ON_CHANGE = ['merchantTaxId', 'loginName', 'adress', 'bankNumber', 'bankAccount', 'payeeName', 'unifiedCreditCode'] as const

/** The application as it is edited. A field shows its error once the user has been in it. */
export function useApplication(stored: SupplierApplication) {
  const form = reactive(formOf(stored))
  const faults = computed(() => faultsOf(form))
  const checked = reactive(new Set<string>())

  for (const name of CHECKED_ON_CHANGE)
    watch(() => form[name], () => checked.add(name))

  /** The props of a field's row. */
  function rowOf(name: ApplicationField) {
    return { required: true, error: checked.has(name) ? faults.value[name] : '', onBlur: () => checked.add(name) }
  }

  /** Shows all errors, and returns the first. */
  function checkAll(): string | undefined {
    Object.keys(faults.value).forEach(name => checked.add(name))
    return Object.values(faults.value).find(Boolean)
  }

  /** Once approved, a supplier can change only its telephone, its tax data and its pictures. */
  const locked = sameCode(stored.state, SupplierState.Open)

  return { form, locked, rowOf, checkAll }
}

import type { Route } from '@/config/pageTable'
import type { RouteParams } from '@/models/common/route'
import type { Supplier } from '@/models/supplier/supplier'
import { api } from '@/config/http.api'
import { isAdmitted } from '@/models/supplier/supplier'
import { toast } from '@/platform/dialogs'
import { openPage } from '@/utils/navigation'

/** The supplier in use. The password of its tax bureau goes no further than here. */
export async function fetchSupplier(): Promise<Supplier | undefined> {
  const found = await api.getSupplierByUser()
  if (!found)
    return undefined
  const { loginPassword: _, ...supplier } = found
  return supplier
}

/** Opens a page of the workspace with the supplier's `id` and `areaCode`, or with the parameters given instead. */
export function openSupplierPage(supplier: Supplier | undefined, route: Route, params?: RouteParams) {
  if (!supplier)
    return
  if (isAdmitted(supplier))
    openPage(route, params ?? { id: supplier.id, areaCode: supplier.areaCode })
  else
    toast('还未入驻供应商！')
}

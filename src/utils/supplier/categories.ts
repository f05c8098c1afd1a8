import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'

/** The categories below `parentId`, where 0 gives the first level; without a role, those of every channel. */
export function supplierCategories(parentId: number | string, roleCode: number | '' = '') {
  return api.findListToSupplier({ parentId, state: 1, roleCode }).catch(noneYet)
}

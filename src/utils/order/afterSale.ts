import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'

const FOR_BUYERS = { warehouseType: '1' }

/** What a buyer chooses from: the tree of types, and what can be asked for. */
export async function fetchClaimChoices() {
  const types = await api.afterSaleFindDictTree({ dictType: 'AFTER_SALES_TYPE', ...FOR_BUYERS }).catch(noneYet)
  const wishes = await api.afterSaleFindDictByType({ parentId: 0, dictType: 'WANT_HANDLE', ...FOR_BUYERS }).catch(noneYet)
  return { types, wishes }
}

import { relation } from '@/models/account/role'
import { store } from '@/store'

/** Who asks for alternatives: a shop that is parked counts too. */
export function asker() {
  const { chooseRole, userRole } = store
  return chooseRole ? relation(chooseRole, userRole) : { relationCode: null, roleCode: null }
}

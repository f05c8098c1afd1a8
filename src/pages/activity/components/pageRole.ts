import type { PageAddress } from '@/config/pageTable'
import type { RouteParams } from '@/models/common/route'
import { config } from '@/config'
import { canActAs } from '@/models/account/role'
import { filled } from '@/models/common/codes'
import { buildRoute } from '@/models/common/route'
import { store } from '@/store'
import { exchangeCurrentRole, roleCode } from '@/utils/account/roles'

/** The role that a link names, if it is one that the user has. */
export function ownRole(named?: number): number | undefined {
  return named && canActAs(named, store.chooseRole, store.userRole) ? named : undefined
}

/** Before the first load, the buyer changes to the role of the link, else to the page's own. The earlier role is parked. */
export function takePageRole(named?: number, usual?: number) {
  const code = ownRole(named) ?? usual
  if (code && store.chooseRole)
    exchangeCurrentRole(code)
}

/** Who asks, once a role is chosen. */
export function chosenBuyer() {
  const role = store.chooseRole
  return role && { relationCode: role.id, roleCode: role.code }
}

/** Who asks, for calls that always take a role. */
export function buyerOrGuest() {
  return { roleCode: roleCode(), relationCode: store.chooseRole?.id || null }
}

/** The share record of a page: it opens in the role of who shared it. */
export function shareWithRole(route: PageAddress, more?: () => RouteParams) {
  return () => ({ title: config.appName, path: buildRoute(route.slice(1), filled({ role: roleCode(), ...more?.() })) })
}

import type { ChosenRole } from '@/models/account/role'
import { config } from '@/config'
import { isPersonal, isShop, personalRole, placeholderShop, relation, Role, shopRole } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { $storeAccess, store } from '@/store'
import { ofUser } from '@/store/stored'
import { resetChatSessionAndIm } from '@/utils/im'
import { installBuyer, installRole, switchSession } from './session'

/** A guest counts as a personal user. */
export const roleCode = () => store.chooseRole?.code ?? Role.Personal

/** Tells the buyers apart that a user can be: a person, and each shop or enterprise. */
export function buyerKey(): string {
  const { roleCode, relationCode } = relation(store.chooseRole)
  return `${roleCode} ${relationCode}`
}

/**
 * Switches between the personal role and the parked shop or enterprise, parking the present one.
 * Returns whether it switched; `flag` goes out with the event "roleChange".
 */
export function exchangeCurrentRole(code: number | string, flag: unknown = false): boolean {
  const { chooseRole: present, userRole: parked } = store
  const toPersonal = sameCode(code, Role.Personal)
  if (isPersonal(present) === toPersonal || !(Number(code) <= Role.Personal))
    return false
  if (toPersonal) {
    $storeAccess('userRole', { ...present! })
    installRole(parkedPersonalRole())
  }
  else {
    parkPersonalRole()
    $storeAccess('hideProductPriceText', '开通店铺可见')
    if (parked?.code) {
      installRole({ ...parked })
      $storeAccess('hideProductPrice', !parked.id || !sameCode(store.userInfo?.roleCode, parked.code))
    }
    else {
      installPlaceholderShop('欢迎光临')
    }
  }
  uni.$emit('roleChange', flag)
  return true
}

/** The user has picked a shop or an enterprise to buy as; it becomes the role once the backend's session has followed. */
export async function takeRole(role: ChosenRole) {
  const changed = !sameCode(role.id, store.chooseRole?.id)
  const wasPersonal = isPersonal(store.chooseRole)
  if (isShop(role))
    await switchSession(role.id)
  const hasTurnedPersonal = !wasPersonal && isPersonal(store.chooseRole)
  parkPersonalRole()
  installBuyer(role)
  $storeAccess('loginRole', role.code)
  $storeAccess('userInfo', { ...store.userInfo, roleCode: role.code })
  // The next order to review may be offered again today.
  ofUser.reviewReminders.remove()
  if (changed)
    resetChatSessionAndIm()
  // Who has gone over to their own goods or orders meanwhile stays there; the shop waits.
  if (hasTurnedPersonal)
    exchangeCurrentRole(Role.Personal, true)
}

/** A placeholder until the user has a shop; its prices stay masked. */
export function installPlaceholderShop(greeting: '欢迎光临' | '欢迎使用') {
  installRole(shopRole(placeholderShop(greeting, config.appName), store.userInfo))
  $storeAccess('hideProductPrice', true)
  $storeAccess('hideProductPriceText', '开通店铺可见')
}

/** Back to the parked personal role, prices masked. */
export function setUserRoleC() {
  installRole(parkedPersonalRole())
  $storeAccess('hideProductPrice', true)
}

function parkedPersonalRole(): ChosenRole {
  return store.userRoleC?.code ? { ...store.userRoleC } : personalRole()
}

function parkPersonalRole() {
  const { chooseRole } = store
  if (chooseRole && isPersonal(chooseRole))
    $storeAccess('userRoleC', { ...chooseRole })
}

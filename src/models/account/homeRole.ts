import type { ChosenRole } from './role'
import type { UserInfo } from './session'
import { isSet, sameCode } from '../common/codes'
import { isPersonal, isShop, Role } from './role'

/** What is known of who might be buying. */
export interface Buyers {
  chooseRole?: ChosenRole
  /** The shop or enterprise that waits while its buyer acts as personal user. */
  userRole?: ChosenRole
  /** The personal role that waits meanwhile the other way round. */
  userRoleC?: ChosenRole
  userInfo?: UserInfo
  /** The role code of the login. */
  loginRole?: number
  /** Whether the user lets the app know the position; absent until they were asked. */
  locationAuthInited?: boolean
  /** False where the app sells to buyers from afar, who all buy as personal users. */
  islocalModel?: boolean
}

/** How somebody comes to be buying: as before, as the one who waits, or as the first of the user's shops or enterprises. */
export type RoleSource = 'keep' | 'parked' | 'personal' | 'shop' | 'enterprise'

/** A start of the app begins in the user's own kind of role. */
export function roleAtStart(buyers: Buyers): RoleSource {
  const { chooseRole, userRole, userInfo } = buyers
  if (!userInfo?.userCode || sameCode(userInfo.roleCode, Role.Personal))
    return chooseRole && isPersonal(chooseRole) ? 'keep' : 'personal'
  if (!isPersonal(chooseRole) || !userRole?.code)
    return roleToTake(buyers)
  // The placeholder has no id. The user's shop may have been approved since.
  return isSet(userRole.id) ? 'parked' : roleToTake({ ...buyers, chooseRole: userRole, userRole: undefined })
}

/** A shop, an enterprise and who acts as personal user for a while stay; what has no id yet is looked up. */
export function roleToTake({ chooseRole, userRole, userInfo, loginRole, islocalModel = true }: Buyers): RoleSource {
  const own = userInfo?.roleCode
  if (isSet(chooseRole?.id) || userRole?.code || (chooseRole?.code && !own))
    return 'keep'
  if (isShop(chooseRole))
    return sameCode(own, Role.Shop) ? 'shop' : 'keep'
  const looksUp = userInfo?.userCode && islocalModel
  if (looksUp && sameCode(loginRole, Role.Shop))
    return 'shop'
  if (looksUp && sameCode(loginRole, Role.Government))
    return 'enterprise'
  return chooseRole?.code ? 'keep' : 'personal'
}

/** A link may switch to the personal role or to the one that waits; a role that the user doesn't have is ignored. */
export function canTakeRole(code: unknown, { chooseRole, userRole }: Buyers): boolean {
  return !sameCode(code, chooseRole?.code) && (sameCode(code, Role.Personal) || sameCode(code, userRole?.code))
}

const HOME_CITY = '贵阳市'

/** The line at the top: where the goods go, or the shop that buys; `asks` when the position would tell more. */
export function placeLine({ chooseRole, userRoleC, userInfo, locationAuthInited }: Buyers, position: string, appName: string): { text: string, asks?: boolean } {
  const personal = isPersonal(chooseRole)
  const own = userInfo?.roleCode
  if (!personal && sameCode(own, Role.Shop))
    return { text: chooseRole!.name }
  const ownPersonal = sameCode(own, Role.Personal)
  const address = personal || ownPersonal ? (personal ? chooseRole : userRoleC)?.receiveAdress || position : ''
  if (address)
    return { text: address }
  return ownPersonal && !(personal && locationAuthInited)
    ? { text: HOME_CITY, asks: !locationAuthInited }
    : { text: `欢迎使用${appName}` }
}

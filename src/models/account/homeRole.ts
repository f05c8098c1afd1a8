import type { ChosenRole } from './role'
import type { UserInfo } from './session'
import { isSet, sameCode } from '../common/codes'
import { isPersonal, isShop, Role } from './role'

/** What decides as whom the user buys. */
export interface Buyers {
  chooseRole?: ChosenRole
  /** The shop or enterprise role, parked while the user buys as a person. */
  userRole?: ChosenRole
  /** The personal role, parked while the user buys for a shop or an enterprise. */
  userRoleC?: ChosenRole
  userInfo?: UserInfo
  /** The role code of the login. */
  loginRole?: number
  /** Whether the user lets the app know the position; absent until they were asked. */
  locationAuthInited?: boolean
  /** False where the app sells to buyers from afar, who all buy as personal users. */
  islocalModel?: boolean
}

/** The role to buy as: the present one, the parked one, a personal one, or the first of the user's shops or enterprises. */
export type RoleSource = 'keep' | 'parked' | 'personal' | 'shop' | 'enterprise'

/** The role that the app starts with is of the kind that the user's account has. */
export function roleAtStart(buyers: Buyers): RoleSource {
  const { chooseRole, userRole, userInfo } = buyers
  if (!userInfo?.userCode || sameCode(userInfo.roleCode, Role.Personal))
    return chooseRole && isPersonal(chooseRole) ? 'keep' : 'personal'
  if (!isPersonal(chooseRole) || !userRole?.code)
    return roleToTake(buyers)
  if (isSet(userRole.id))
    return 'parked'
  // Who has no role of their own yet has only looked at the goods for shops.
  return userInfo.roleCode ? roleToTake({ ...buyers, chooseRole: userRole, userRole: undefined }) : 'keep'
}

/** The role to go on with. One with an id stays, as does any role while another is parked; else the login's role is looked up. */
export function roleToTake({ chooseRole, userRole, userInfo, loginRole, islocalModel = true }: Buyers): RoleSource {
  const own = userInfo?.roleCode
  if (isSet(chooseRole?.id) || userRole?.code)
    return 'keep'
  // Without an id it is only a placeholder: the user's shop may have been approved since.
  if (isShop(chooseRole))
    return userInfo?.userCode ? 'shop' : 'keep'
  if (chooseRole?.code && !own)
    return 'keep'
  const looksUp = userInfo?.userCode && islocalModel
  if (looksUp && sameCode(loginRole, Role.Shop))
    return 'shop'
  if (looksUp && sameCode(loginRole, Role.Government))
    return 'enterprise'
  return chooseRole?.code ? 'keep' : 'personal'
}

/** A link may switch to the personal role or to the parked one; a role that the user doesn't have is ignored. The placeholder, which has no id, is none. */
export function canTakeRole(code: unknown, { chooseRole, userRole }: Buyers): boolean {
  return !sameCode(code, chooseRole?.code) && (sameCode(code, Role.Personal) || (sameCode(code, userRole?.code) && isSet(userRole?.id)))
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

import type { Code } from '@/models/common/codes'
import { failedCall, ifEmpty, noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { Role } from '@/models/account/role'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { exchangeCurrentRole, roleCode } from './account/roles'
import { openPage } from './navigation'

/** The points games are for the personal role: that of a shop or an enterprise is parked. */
export const actAsPersonal = () => exchangeCurrentRole(Role.Personal)

export const userCode = () => store.userInfo?.userCode

export function fetchParadiseGoods(pointsParadiseId: Code | null) {
  return api.findListByPointsParadiseId1({ pointsParadiseId, roleCode: roleCode() }).catch(noneYet)
}

export function fetchPrizes(pointsParadiseId: Code) {
  return api.findRewardInfoByUserCode({ pointsParadiseId, userCode: userCode(), roleCode: roleCode() }).catch(noneYet)
}

export function openPrizes(pointsParadiseId?: Code) {
  openPage('/pages/points/goodsRecords/goodsRecords', { pointsParadiseId })
}

/** For calls of the newer points account, which give the reason of a failure in `message`. No answer gives an empty record. */
export async function explained<T extends object>(call: Promise<T | undefined>): Promise<Partial<T>> {
  try {
    return await ifEmpty<Partial<T> | undefined>(call, {})
  }
  catch (error) {
    const message = failedCall(error).reply.data?.message
    if (message)
      toast(message)
    throw error
  }
}

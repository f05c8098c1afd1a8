import type { Code } from '@/models/common/codes'
import type { OfferedNorm } from '@/models/goods/activity'
import { api } from '@/config/http.api'
import { relation } from '@/models/account/role'
import { store } from '@/store'
import { openForResult } from '../navigation'

export function fetchActivity(restaurantActivityId?: Code, supplierId?: Code) {
  const relationCode = store.chooseRole ? relation(store.chooseRole, store.userRole).relationCode : null
  return api.restaurantActivityDetail({ relationCode, restaurantActivityId, supplierId })
}

/** Lets the supplier pick norms of its own; for "fullGift" they are its gifts. */
export function pickNorms(supplierId: Code | undefined, type: 'activity' | 'seckill' | 'fullGift', onPicked: (norms: OfferedNorm[]) => void) {
  openForResult('/pages/supplier/activityManage/chooseActivityProduct', { supplierId, type }, onPicked)
}

import { sameCode } from '@/models/common/codes'
import { confirm } from '@/platform/dialogs'
import { store } from '@/store'
import { getSaleCity } from '@/utils/account/user'
import { openPage } from '@/utils/navigation'

/** Whether the user has bound a mobile; one who has not is shown the way. */
export async function hasMobile(): Promise<boolean> {
  if (store.userInfo?.mobile)
    return true
  if (await confirm('', { title: '为了更好的为您服务，请先绑定手机号' }))
    openPage('/pages/minePack/bindMobile')
  return false
}

/** Where an order comes from; "B" marks a shop or an enterprise that buys as a person. */
export function orderOrigin() {
  const { chooseRole, userRole: parked } = store
  return { isSwitch: parked?.code && !sameCode(parked.code, chooseRole?.code) ? 'B' : '', saleCity: getSaleCity() }
}

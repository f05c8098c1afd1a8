import type { AddressForm, ReceiveAddress } from '@/models/account/address'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { deliverTo, isDeliveredTo, savedAddress } from '@/models/account/address'
import { relation } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { $storeAccess, store } from '@/store'

/** Saves an address. Orders that go to it, or whose goods its person collects, follow the correction. */
export async function saveAddress(form: AddressForm, before?: ReceiveAddress) {
  const role = store.chooseRole
  const edited = savedAddress(form, role)
  await api.edit_restaurant_receive(edited)
  const isSaved = (address?: ReceiveAddress) => !!before && sameCode(address?.id, before.id)
  if (!before || !(isSaved(store.curPickUpUserInfo) || isDeliveredTo(role, before)))
    return
  // Another warehouse may serve the new place.
  const saved = (await api.restaurant_receive({ ...relation(role), noTip: true }).catch(orElse([]))).find(isSaved) ?? edited
  if (isSaved(store.curPickUpUserInfo))
    $storeAccess('curPickUpUserInfo', { ...store.curPickUpUserInfo, ...saved })
  if (isDeliveredTo(store.chooseRole, before))
    $storeAccess('chooseRole', deliverTo(store.chooseRole!, saved))
}

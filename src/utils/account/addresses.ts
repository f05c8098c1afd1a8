import type { AddressForm, ReceiveAddress } from '@/models/account/address'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { deliverTo, isDeliveredTo, savedAddress } from '@/models/account/address'
import { relation } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { $storeAccess, store } from '@/store'
import { buyerKey } from './roles'

const isCollector = ({ id }: ReceiveAddress) => sameCode(store.curPickUpUserInfo?.id, id)

/** Orders that go to an address, or whose goods its person collects, follow its correction. */
export function followCorrection(before: ReceiveAddress, now: ReceiveAddress) {
  if (isCollector(before))
    $storeAccess('curPickUpUserInfo', { ...store.curPickUpUserInfo, ...now })
  if (isDeliveredTo(store.chooseRole, before))
    $storeAccess('chooseRole', deliverTo(store.chooseRole!, now))
}

export async function saveAddress(form: AddressForm, before?: ReceiveAddress) {
  const role = store.chooseRole
  const buyer = buyerKey()
  const edited = savedAddress(form, role)
  await api.edit_restaurant_receive(edited)
  if (!before || !(isCollector(before) || isDeliveredTo(role, before)))
    return
  // Another warehouse may serve the new place.
  const addresses = await api.restaurant_receive({ ...relation(role), noTip: true }).catch(orElse([]))
  // Another shop of the user may be at the same place.
  if (buyerKey() === buyer)
    followCorrection(before, addresses.find(({ id }) => sameCode(id, before.id)) ?? edited)
}

import type { AdviserUser } from '@/models/account/adviser'
import { api } from '@/config/http.api'
import { isShop } from '@/models/account/role'
import { $storeAccess, store } from '@/store'

/** The messaging record of the chosen shop's sales adviser, kept in the store. Not every shop has one. */
export async function getBdInfo(): Promise<AdviserUser | undefined> {
  const shop = store.chooseRole
  if (!isShop(shop) || !shop?.id)
    return undefined
  const adviser = await api.getBdInfo({ joint: shop.id, noTip: true })
  if (!adviser?.bdTel)
    return undefined
  const [user] = await api.synchronizeTqOtherUser({ username: adviser.bdTel, noTip: true })
  if (store.chooseRole?.id === shop.id)
    $storeAccess('BDmainUserInfo', user)
  return user
}

/** The adviser's phone number, when the chosen role is a shop that has one. */
export async function getCurrentBdTel(): Promise<string | undefined> {
  const shop = store.chooseRole
  if (!isShop(shop) || !shop?.id)
    return undefined
  return (await api.getBdTel({ joint: shop.id, noTip: true }))?.bdTel ?? undefined
}

/** The messaging account of the headquarters' customer service. */
export async function getImUserId(): Promise<string> {
  const answer = await api.getImUserId({ noTip: true })
  const { data } = typeof answer === 'string' ? JSON.parse(answer) : answer
  $storeAccess('imUserId', data)
  return data
}

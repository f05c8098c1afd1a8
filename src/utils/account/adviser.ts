import type { AdviserUser } from '@/models/account/adviser'
import { api } from '@/config/http.api'
import { isShop } from '@/models/account/role'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'

/** The messaging record of the chosen shop's sales adviser, kept in the store. */
export async function getBdInfo(): Promise<AdviserUser | undefined> {
  const shop = store.chooseRole
  if (!isShop(shop) || !shop?.id)
    return undefined
  const adviser = await api.getBdInfo({ joint: shop.id, noTip: true })
  if (!adviser?.bdTel) {
    toast('获取顾问信息失败，请稍后重试！')
    return undefined
  }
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

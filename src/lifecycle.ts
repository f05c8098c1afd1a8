import { $storeAccess, store } from './store'
import { getBdInfo, getImUserId } from './utils/adviser'
import { checkPuhuoUser } from './utils/consignment'
import { refreshShopData, tokenRenew } from './utils/session'
import { getSubVersion, setEdition } from './utils/version'

export function launch() {
  uni.setStorageSync('imgcompress', false)
  uni.hideTabBar({ animation: false, fail: () => {} })
  setEdition()
  $storeAccess('shopCount', 0)
  if (store.userInfo?.id)
    refreshAccount()
  getSubVersion(store.userInfo?.mobile)
  quietly(tokenRenew)
}

export function show() {}

export function hide() {}

/** What is known of a logged-in user and grows old: the service account, the adviser, the shop, the staff record. */
export function refreshAccount() {
  for (const refresh of [getImUserId, getBdInfo, refreshShopData, checkPuhuoUser])
    quietly(refresh)
}

function quietly(work: () => unknown) {
  Promise.resolve().then(work).catch(error => console.warn('启动步骤失败', error))
}

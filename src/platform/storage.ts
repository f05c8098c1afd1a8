/** Removes what is stored under every key that begins so. */
export function removeStoredUnder(prefix: string) {
  for (const key of uni.getStorageInfoSync().keys.filter(key => key.startsWith(prefix)))
    uni.removeStorageSync(key)
}

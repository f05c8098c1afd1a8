import { removeStoredUnder } from '@/platform/storage'

const PREFIX = 'vchat-asr-'

/** The query of an address is its signature, which changes. */
const keyOf = (address: string) => PREFIX + address.split('?')[0]

export function getCachedVoiceText(address: string): string {
  return (address && uni.getStorageSync(keyOf(address))) || ''
}

/** A transcript that can't be stored is asked for again. */
export function cacheVoiceText(address: string, text: string) {
  uni.setStorage({ key: keyOf(address), data: text, fail: () => {} })
}

export const forgetTranscripts = () => removeStoredUnder(PREFIX)

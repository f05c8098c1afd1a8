import { store } from '@/store'

/** A text in local storage that each user has for themselves. */
function userText(name: string) {
  const key = () => store.userInfo?.userCode ? `${name}-${store.userInfo.userCode}` : name
  return {
    read: (): string => uni.getStorageSync(key()) || '',
    write: (text: string) => uni.setStorageSync(key(), text),
    remove: () => uni.removeStorageSync(key()),
  }
}

export const storedChatId = userText('vchat-currentchatId')
export const storedDeskState = userText('vchat-deskstate')
/** The conversation of a message that came while the screen was hidden. */
export const pendingChatId = userText('vchat-pendingConvId')

/** Older releases kept one id for all users of the phone. */
export function legacyChatId(): string {
  const id: string = uni.getStorageSync('vchat-currentchatId') || ''
  return store.userInfo?.userCode && id.startsWith(`${store.userInfo.userCode}_`) ? id : ''
}

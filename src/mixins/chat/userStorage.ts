import { store } from '@/store'
import { ofPhone } from '@/store/stored'

/** A stored text that each user has for themselves. */
function userText(texts: typeof ofPhone.chatId) {
  const text = () => texts(store.userInfo?.userCode ? `-${store.userInfo.userCode}` : '')
  return {
    read: () => text().read() || '',
    write: (changed: string) => text().write(changed),
    remove: () => text().remove(),
  }
}

export const storedChatId = userText(ofPhone.chatId)
export const storedDeskState = userText(ofPhone.deskState)
/** The conversation of a message that came while the screen was hidden. */
export const pendingChatId = userText(ofPhone.pendingChatId)

/** Older releases kept one id for all users of the phone. */
export function legacyChatId(): string {
  const id = ofPhone.chatId('').read() || ''
  return store.userInfo?.userCode && id.startsWith(`${store.userInfo.userCode}_`) ? id : ''
}

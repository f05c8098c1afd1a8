import { notice, tellNeedsApp } from './dialogs'
import { inDemo, onPhone } from './runtime'

export async function dial(phoneNumber: string) {
  if (onPhone || !inDemo)
    await uni.makePhoneCall({ phoneNumber })
  else
    await notice(`正在呼叫 ${phoneNumber}`, { confirmText: '挂断' })
}

/** Whether the contact is in the phone's address book now. */
export async function addContact(firstName: string, mobilePhoneNumber: string): Promise<boolean> {
  if (onPhone)
    await uni.addPhoneContact({ firstName, mobilePhoneNumber })
  else
    tellNeedsApp()
  return onPhone
}

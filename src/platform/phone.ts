import { notice } from './dialogs'
import { inDemo, onPhone } from './runtime'

export async function dial(phoneNumber: string) {
  if (onPhone || !inDemo)
    await uni.makePhoneCall({ phoneNumber })
  else
    await notice(`正在呼叫 ${phoneNumber}`, { confirmText: '挂断' })
}

import { isWebAddress } from '@/models/common/route'
import { sleep } from '@/models/common/throttle'
import { toast, withLoading } from './dialogs'
import { onPhone, systemName } from './runtime'

/** Hands a web address to the system, and no other: those could start any app. */
export async function openOutside(address: unknown) {
  if (!isWebAddress(address))
    return toast('链接无效，无法打开')
  const url = address.trim()
  const inBrowser = () => plus.runtime.openURL(url, error => console.warn('打开失败:', error))
  if (!onPhone)
    window.open(url, '_blank', 'noopener')
  else if (systemName() === 'ios')
    plus.runtime.launchApplication({ action: url }, inBrowser)
  else
    inBrowser()
  await withLoading('跳转中...', () => sleep(800))
}

import { config } from '@/config'
import { confirm, toast } from '@/platform/dialogs'
import { systemName } from '@/platform/runtime'

/** Tells a user whom this app doesn't let in where to get the right one. */
export async function tellDenied(message: string) {
  const data = systemName() === 'ios' ? config.iosDownloadUrl : config.androidDownloadUrl
  if (!data)
    return
  // This dialog replaces the toast with the same message.
  uni.hideToast()
  if (!await confirm(message, { title: '温馨提示', confirmText: '复制下载地址', cancelText: '我知道了' }))
    return
  uni.setClipboardData({ data, showToast: false, success: () => toast('复制成功,请使用浏览器打开下载') })
}

import { filterMarkdown } from '@/models/chat/reply/plainText'
import { toast } from '@/platform/dialogs'
import { shareText } from '@/platform/sharing'

export function copyHandle(markdown: string) {
  const data = filterMarkdown(markdown)
  if (data)
    uni.setClipboardData({ data, showToast: false, success: () => toast('已复制到剪贴板') })
}

export function shareHandle(markdown: string) {
  const text = filterMarkdown(markdown)
  if (text)
    shareText(text)
}

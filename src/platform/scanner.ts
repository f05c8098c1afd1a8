import { tellNeedsApp } from './dialogs'
import { inDemo, onPhone } from './runtime'

/** The text of the code that the user scans; nothing when they cancel. In the demo's browser it is typed. */
export async function scanCode(options: { autoDecodeCharset?: boolean } = {}): Promise<string | undefined> {
  if (onPhone)
    return new Promise(resolve => uni.scanCode({ ...options, success: ({ result }) => resolve(result), fail: () => resolve(undefined) }))
  if (!inDemo)
    return void tellNeedsApp()
  const { confirm, content } = await uni.showModal({ title: '扫码', editable: true, placeholderText: '请输入码的内容' })
  return confirm ? content : undefined
}

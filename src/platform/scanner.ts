import { config } from '@/config'
import { store } from '@/store'
import { choose, tellNeedsApp } from './dialogs'
import { inDemo, onPhone } from './runtime'

/** The text of the code that the user scans; nothing when they cancel. */
export async function scanCode(options: { autoDecodeCharset?: boolean } = {}): Promise<string | undefined> {
  if (onPhone)
    return new Promise(resolve => uni.scanCode({ ...options, success: ({ result }) => resolve(result), fail: () => resolve(undefined) }))
  if (!inDemo)
    return void tellNeedsApp()
  return pickDemoCode()
}

/** In the demo's browser the user picks one of the codes that they would have before them, or types another. */
async function pickDemoCode(): Promise<string | undefined> {
  const { data } = await uni.request({ url: `${config.host}/demo/codes`, header: { 'X-Access-Token': store.tokenData?.token ?? '' } })
  const codes = data as { name: string, code: string }[]
  const index = await choose([...codes.map(({ name }) => name), '输入其他码'])
  if (index === undefined || index < codes.length)
    return codes[index ?? -1]?.code
  const { confirm, content } = await uni.showModal({ title: '扫码', editable: true, placeholderText: '请输入码的内容' })
  return confirm ? content : undefined
}

import { onPhone } from './runtime'

/** The text of the code that the user scans; nothing when they cancel. In the browser it is typed. */
export function scanCode(): Promise<string | undefined> {
  return new Promise((resolve) => {
    const fail = () => resolve(undefined)
    if (onPhone)
      uni.scanCode({ success: ({ result }) => resolve(result), fail })
    else
      uni.showModal({ title: '扫码', editable: true, placeholderText: '请输入码的内容', success: ({ confirm, content }) => resolve(confirm ? content : undefined), fail })
  })
}

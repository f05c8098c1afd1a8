import { notice } from './dialogs'
import { inDemo, onPhone } from './runtime'

/** A browser always runs the newest version; the demo acts as if it didn't. */
export const canInstall = onPhone || inDemo

/** Completes with the path of the downloaded package. */
export function downloadPackage(url: string, onProgress: (percent: number) => void): Promise<string> {
  return new Promise((resolve, reject) => {
    const task = uni.downloadFile({
      url,
      timeout: 30 * 60_000,
      success: ({ statusCode, tempFilePath }) => statusCode === 200 ? resolve(tempFilePath) : reject(new Error(`downloadFile:fail ${statusCode}`)),
      fail: reject,
    })
    task.onProgressUpdate(({ progress }) => onProgress(Math.min(Math.round(progress) || 0, 100)))
  })
}

/** Restarts the app once new code is installed. A whole app is the system's matter: it is only asking then. */
export async function installPackage(path: string) {
  if (!onPhone)
    return notice('新版本已安装，App将重新启动')
  await new Promise((resolve, reject) => plus.runtime.install(path, {}, resolve, reject))
  if (!/\.apk$/i.test(path))
    plus.runtime.restart()
}

export function openAppStore(address: string) {
  if (onPhone)
    plus.runtime.launchApplication({ action: address }, error => console.warn(`打开失败 ${error.message}`))
  else
    notice('正在打开App Store')
}

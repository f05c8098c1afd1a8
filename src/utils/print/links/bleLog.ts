import type { Printer } from '@/models/print/printer'
import { config } from '@/config'
import { store } from '@/store'
import { logData } from '../../tracking/diagnostics'

const EVERYBODY = '-1'

/** The diagnostic records of the Bluetooth link, posted only for the users whom the diagnostic service names. */
export function openBleLog(currentPrinter: () => Printer | undefined) {
  let users: string[] = []
  uni.request({
    url: `${config.diagnosticHost}/api/index/queryLogUser`,
    success: ({ data }) => users = (data as { data?: string | null })?.data?.split(',') ?? [],
    fail: error => console.warn('日志用户获取失败', error),
  })

  function log(title: string, data?: unknown) {
    const { userInfo } = store
    if (users[0] !== EVERYBODY && !(userInfo?.mobile && users.includes(userInfo.mobile)))
      return
    const { platform, screenWidth, screenHeight, brand, model } = uni.getSystemInfoSync()
    logData(title, {
      platform,
      screenWidth,
      windowHeight: screenHeight,
      brand,
      model,
      userInfo: { ...userInfo, roleList: [] },
      data,
      currDev: currentPrinter(),
    })
  }

  uni.$on('printError', record => log('监听到打印错误了', record))
  uni.$on('blueToothLog', ({ title, data }) => log(title, data))
  return { log, close: () => uni.$off(['printError', 'blueToothLog']) }
}

export type BleLog = ReturnType<typeof openBleLog>['log']

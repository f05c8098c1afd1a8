import type { PrintSwitches } from '@/models/print/settings'
import { reactive } from 'vue'
import { config } from '@/config'
import { running } from '@/platform/appInfo'
import { $storeAccess } from '@/store'

/** Switches that the version service sets from afar; where one is missing, its reader has a default. */
export interface SubVersion extends PrintSwitches {
  number?: number | string
  auto?: boolean
  downloadUrl?: string
  versionName?: string
  upgradeTips?: string
  upgradeInstall?: boolean
  /** Root categories whose pictures carry no watermark. */
  notwatermark?: number[]
}

export const appData = reactive({
  subVersion: undefined as SubVersion | undefined,
  /** Goods show their supplier and the way to its storefront. */
  isShowsupplier: true,
})

/** One build serves two editions, told apart by the platform's application id. */
function isSecondEdition(): boolean {
  return Boolean(config.secondEditionAppId) && uni.getAppBaseInfo().appId === config.secondEditionAppId
}

export function setEdition() {
  const second = isSecondEdition()
  $storeAccess('$appCode', second ? 'MORVAL_APP' : 'KELVAR_APP')
  $storeAccess('$appVersion', `${second ? 'Y' : 'J'}${running.version}(${running.versionCode})`)
}

/** Reads the switches; after a failure the earlier ones stand. */
export function getSubVersion(mobile?: string | null) {
  const { appId } = uni.getAppBaseInfo()
  uni.request({
    url: `${config.diagnosticHost}/api/index/${isSecondEdition() ? 'subversion' : 'kelvarversion'}`,
    data: { mobile: mobile ?? '', version: running.versionCode, appid: appId },
    success: ({ statusCode, data }) => appData.subVersion = statusCode === 200 ? (data as { data?: SubVersion })?.data : appData.subVersion,
    fail: error => console.warn('版本开关获取失败', error),
  })
}

import type { OfferedVersion } from '@/models/home/upgrade'
import { onMounted, ref, shallowRef, watch } from 'vue'
import { config } from '@/config'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useTimers } from '@/mixins/useTimers'
import { comesFromStore, isForced, isTrustedPackage } from '@/models/home/upgrade'
import { running } from '@/platform/appInfo'
import { toast } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { downloadPackage, installPackage, openAppStore } from '@/platform/installer'
import { systemName } from '@/platform/runtime'
import { store } from '@/store'
import { appData } from '@/utils/device/version'

const AppType = { Android: 1, Ios: 2 } as const

/** Looks for a newer version once, and fetches and installs it. */
export function useUpgrade() {
  const version = shallowRef<OfferedVersion>()
  /** In percent; absent until the download has begun. */
  const downloadProcess = ref<number>()
  const timers = useTimers()
  const { versionCode } = running
  const asksSwitches = ref(false)
  let downing = false

  onMounted(async () => {
    const appType = systemName() === 'ios' ? AppType.Ios : AppType.Android
    version.value = await api.upgrade({ appType, versionCode, appCode: store.$appCode, appVersion: store.$appVersion, noTip: true }).catch(orElse())
    asksSwitches.value = !version.value
  })

  // The version switches may arrive later than the home page, and again for a user who has just logged in.
  const stopLooking = watch(() => asksSwitches.value ? appData.subVersion : undefined, (switches) => {
    if (!(Number(switches?.number) > Number(versionCode)))
      return
    stopLooking()
    version.value = switches
    if (switches!.auto)
      update()
  })

  async function update() {
    const offered = version.value!
    if (comesFromStore(offered, systemName()))
      return openAppStore(config.iosDownloadUrl)
    if (downing)
      return toast('正在拼命下载中，请稍候...', { duration: 1500 })
    const file = await download(offered.downloadUrl ?? '')
    if (!file) {
      if (isForced(offered))
        offerAgain()
      return tellFailed('更新失败')
    }
    downloadProcess.value = 100
    timers.after(1000, isForced(offered) ? offerAgain : close)
    await installPackage(file).catch(() => tellFailed('安装失败'))
  }

  async function download(address: string) {
    if (!isTrustedPackage(address, config.host))
      return undefined
    downing = true
    return downloadPackage(address, percent => downloadProcess.value = percent).catch(ifDeclined(undefined)).finally(() => downing = false)
  }

  /** A forced upgrade can't be closed: the user must be able to try again, also after a "no" to the system's installer. */
  function offerAgain() {
    downloadProcess.value = undefined
  }

  /** Closes the dialog; a download goes on and is installed at its end. */
  function close() {
    version.value = undefined
  }

  return { version, downloadProcess, update, close }
}

function tellFailed(text: string) {
  toast(text, { icon: 'error', duration: 1500 })
}

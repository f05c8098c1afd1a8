import type { Printer } from '@/models/print/printer'
import { toast } from '@/platform/dialogs'
import { androidVersion, onPhone, systemName } from '@/platform/runtime'
import { requestPermissions } from '@/store/permissions'

/** Receives the events of a link. */
export interface LinkOwner {
  /** This printer is ready to print; none when there turns out to be no printer. */
  submit: (printer: Printer | undefined) => void
  linkChanged: (connected: boolean) => void
  /** The known printer is out of reach, which no event of the link has told. */
  missed: () => void
}

export async function askBluetoothPermissions() {
  if (!onPhone)
    return
  if (androidVersion() >= 12 || systemName() === 'harmonyos') {
    await requestPermissions('BLUETOOTH_CONNECT')
    await requestPermissions('BLUETOOTH_SCAN')
  }
}

/** For a "确定" before any printer was tapped. */
export function askForChoice(found: unknown[]) {
  toast(found.length ? '请先选择并连接一个设备' : '请先搜索并连接蓝牙设备')
}

export function tellPluginMissing() {
  toast('当前App未包含该打印机插件，请选择“其他打印机”', { duration: 3000 })
}

/** The native plug-in's operations that need no state of the link. */
import type { PreferredMode, Printer } from '@/models/print/printer'
import type { Callbacks } from '@/platform/printer/fault'
import type { VelmorAdapter, VelmorDevice, VelmorPlugin, VelmorStatus } from '@/platform/printer/plugins'
import { ref } from 'vue'
import { requests } from '@/models/common/latest'
import { unique } from '@/models/common/lists'
import { velmorTestLabel } from '@/models/print/testLabels'
import { toast } from '@/platform/dialogs'
import { velmor } from '@/platform/printer'
import { asked, printerFault } from '@/platform/printer/fault'
import { appData } from '../../device/version'
import { tellPluginMissing } from './link'

const NAME_PREFIXES = ['GP-', 'DL-', 'XP-', 'TSC-', 'Printer', 'BT-', 'QR', 'CT-', 'AE']
const SEARCH_TIME = 20_000
const STATUS_TEXTS = [['outOfPaper', '缺纸'], ['coverOpen', '盖打开'], ['overheated', '过热'], ['printing', '打印中']] as const

export function askVelmor<T>(operation: (plugin: VelmorPlugin, answer: Required<Callbacks<T>>) => void, wait?: number): Promise<T> {
  return asked<T>(answer => velmor ? operation(velmor, answer) : answer.fail({ errMsg: '未包含该打印机插件' }), wait)
}

/** For a `catch`: shows the plug-in's own message after `what`. */
export function tellFault(what: string) {
  return (error: unknown) => void toast([what, printerFault(error).message].filter(Boolean).join('：'))
}

export function initPrinter(preferredMode: PreferredMode) {
  return askVelmor<VelmorAdapter>((plugin, answer) => plugin.initPrinter({ debug: true, preferredMode, ...answer }))
}

export function createVelmorSearch(preferredMode: () => PreferredMode) {
  const devices = ref<VelmorDevice[]>([])
  const searching = ref(false)
  /** A search that was stopped may still answer, while the next one runs. */
  const newSearch = requests()

  async function search() {
    if (!velmor)
      return tellPluginMissing()
    toast('正在搜索打印机，请稍候...')
    if (searching.value)
      return
    const isLatest = newSearch()
    searching.value = true
    devices.value = []
    const adapter = await initPrinter(preferredMode()).catch(tellFault('插件初始化失败'))
    if (adapter?.bluetoothSupported && adapter.isBluetoothEnabled)
      await discover().catch(tellFault('扫描失败'))
    else if (adapter)
      toast(adapter.bluetoothSupported ? '请先开启蓝牙' : '设备不支持蓝牙')
    if (isLatest())
      searching.value = false
  }

  async function discover() {
    const list = (found: VelmorDevice[]) => devices.value = unique([...devices.value, ...found], 'deviceId')
    const namePrefixes = appData.subVersion?.printerNamePrefixes ?? NAME_PREFIXES
    const all = await askVelmor<{ devices?: VelmorDevice[] }>((plugin, answer) => {
      plugin.onScanDeviceFound(device => list([device]))
      plugin.startDiscovery({ mode: 'all', namePrefixes, timeout: SEARCH_TIME, ...answer })
    }, 2 * SEARCH_TIME)
    list(all.devices ?? [])
  }

  function stopSearch() {
    searching.value = false
    return askVelmor((plugin, answer) => {
      plugin.offScanDeviceFound()
      plugin.stopDiscovery(answer)
    }).catch(printerFault)
  }

  return { devices, searching, search, stopSearch }
}

export function testPrint({ connectedMode }: Printer) {
  const data = velmorTestLabel(connectedMode)
  return askVelmor<{ bytesSent: number }>((plugin, answer) => plugin.sendPrintData({ data, format: 'tspl', mode: 'normal', timeout: 10_000, ...answer }))
    .then(({ bytesSent }) => toast(`打印成功，已发送 ${bytesSent} 字节`), tellFault('打印失败'))
}

export async function queryStatus() {
  const status = await askVelmor<VelmorStatus>((plugin, answer) => plugin.queryPrinterStatus({ type: 'realtime', timeout: 3000, ...answer })).catch(tellFault('查询失败'))
  if (status)
    toast(`状态：${STATUS_TEXTS.filter(([flag]) => status[flag]).map(([, text]) => text).join('、') || '正常'}`)
}

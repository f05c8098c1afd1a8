import type { BleLog } from './bleLog'
import { ref } from 'vue'
import { couldBePrinter } from '@/models/print/printer'
import { toast } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { devicePosition } from '@/platform/location'
import { ble } from '@/platform/printer'
import { printerFault } from '@/platform/printer/fault'
import { store } from '@/store'

/** Looks for printers until it is stopped. */
export function createBleSearch(log: BleLog) {
  const devices = ref<{ name: string, deviceId: string }[]>([])
  const searching = ref(false)
  let stopListening = () => {}

  /** Opens the adapter anew, which drops every link. */
  async function search() {
    toast('正在搜索打印机，请稍候...')
    searching.value = false
    await ble.closeAdapter().catch(printerFault)
    try {
      log('蓝牙模块初始化成功', await ble.openAdapter())
      const adapter = await ble.adapterState()
      log('获取本机蓝牙适配器状态', adapter)
      if (adapter.available && adapter.discovering)
        await stopSearch()
      if (adapter.available && !searching.value)
        await discover()
    }
    catch (error) {
      printerFault(error)
      setTimeout(toast, 1000, '请打开蓝牙和定位功能')
    }
  }

  async function discover() {
    log('startBluetoothDevicesDiscovery discoveryStarted', { discoveryStarted: searching.value, userInfo: store.userInfo })
    searching.value = true
    try {
      log('开始监听发现设备事件', await ble.startDiscovery())
      devices.value = []
      stopListening()
      stopListening = ble.onDevicesFound(({ devices: [device] }) => device && list(device))
    }
    catch (error) {
      const { message, detail } = printerFault(error)
      log('startBluetoothDevicesDiscovery请检查蓝牙状态', detail)
      toast(message || '请检查蓝牙状态')
      searching.value = false
      // Asking for the position makes the system ask for the permission.
      if (detail.includes('location permission'))
        devicePosition().catch(ifDeclined(undefined))
    }
  }

  function list({ name = '', deviceId }: { name?: string, deviceId: string }) {
    if (!couldBePrinter(name) || devices.value.some(device => device.deviceId === deviceId))
      return
    log('监听寻找到新设备的事件', { name, deviceId })
    devices.value.push({ name, deviceId })
  }

  async function stopSearch() {
    searching.value = false
    stopListening()
    log('停止搜寻附近的蓝牙外围设备结果', await ble.stopDiscovery().catch(printerFault))
  }

  return { devices, searching, search, stopSearch }
}

import type { LinkOwner } from './link'
import type { PreferredMode, Printer } from '@/models/print/printer'
import type { VelmorConnection, VelmorDevice } from '@/platform/printer/plugins'
import { reactive, ref, shallowRef } from 'vue'
import { sleep } from '@/models/common/throttle'
import { reconnectWait } from '@/models/print/printer'
import { toast, withLoading } from '@/platform/dialogs'
import { velmor } from '@/platform/printer'
import { printerFault } from '@/platform/printer/fault'
import { ofPhone } from '@/store/stored'
import { askBluetoothPermissions, askForChoice, tellPluginMissing } from './link'
import { askVelmor, createVelmorSearch, initPrinter, tellFault } from './velmorTools'

export const modeNames: Record<PreferredMode, string> = { auto: '自动', spp: 'SPP优先', ble: '仅BLE' }

/** The link through the native plug-in. It lasts as long as its page, and is silently made again when it drops. */
export function createVelmorLink(owner: LinkOwner) {
  const current = shallowRef<Printer>()
  const preferredMode = ref<PreferredMode>(ofPhone.velmorMode.read() || 'auto')
  const finder = createVelmorSearch(() => preferredMode.value)
  let linked = false
  /** The user has stopped the search: nothing reconnects until a connection succeeds. */
  let held = false
  let ended = false
  let reconnecting = false
  let attempts = 0

  function changeMode(mode: PreferredMode) {
    preferredMode.value = mode
    ofPhone.velmorMode.write(mode)
    toast(`连接模式：${modeNames[mode]}`)
  }

  function search() {
    attempts = 0
    return finder.search()
  }

  function stopSearch() {
    held = true
    return finder.stopSearch()
  }

  /** Undefined when the page has ended in the meantime. */
  async function link({ name = '', deviceId, deviceType, supportsSpp }: VelmorDevice, mode: PreferredMode, timeout: number): Promise<Printer | undefined> {
    const device = {
      deviceId,
      name,
      ...(deviceType === 'classic' || deviceType === 'ble') && { deviceType },
      ...typeof supportsSpp === 'boolean' && { supportsSpp },
    }
    const made = await askVelmor<VelmorConnection>((plugin, answer) => plugin.connectPrinter({ device, mode, timeout, ...answer }), 2 * timeout)
    if (ended)
      return void disconnect()
    linked = true
    held = false
    attempts = 0
    velmor?.onPrinterStateChanged(stateChanged)
    const { connectedMode } = made
    return { name, deviceId: made.deviceId, serviceId: '', characteristicId: '', connectedMode, supportsSpp: connectedMode === 'spp', useVelmorPrinter: true }
  }

  async function connect(device: VelmorDevice) {
    const printer = await withLoading('正在连接蓝牙设备...', () => link(device, preferredMode.value, 15_000)).catch(tellFault('蓝牙设备连接失败'))
    if (!printer)
      return
    current.value = { ...printer, preferredMode: preferredMode.value }
    toast(`蓝牙设备连接成功 (${printer.connectedMode?.toUpperCase()})`)
    ofPhone.printer.write(current.value)
    // Not `stopSearch`: a search that ends because a printer was chosen must not keep it from reconnecting.
    if (finder.searching.value)
      finder.stopSearch()
    owner.submit(current.value)
  }

  async function silentConnect(known: Printer): Promise<boolean> {
    const mode = known.preferredMode && known.preferredMode in modeNames ? known.preferredMode : preferredMode.value
    const printer = await link(known, mode, 8000).catch(error => void console.log('静默连接失败', printerFault(error).detail))
    if (printer) {
      current.value = { ...known, ...printer }
      owner.submit(current.value)
    }
    return !!printer
  }

  function stateChanged({ state }: { state: string }) {
    linked = state === 'connected'
    owner.linkChanged(linked)
    if (linked)
      attempts = 0
    else
      reconnect()
  }

  /** Tries without end, ever more slowly. */
  async function reconnect() {
    if (reconnecting)
      return
    const isWanted = () => !!current.value && !linked && !held && !ended
    reconnecting = true
    while (isWanted()) {
      await sleep(reconnectWait(++attempts))
      if (isWanted())
        await silentConnect(current.value!)
    }
    reconnecting = false
  }

  /** Whether the printer is, or again is, connected. */
  async function checkAndReconnect(): Promise<boolean> {
    if (!current.value)
      return false
    const connected = await askVelmor<boolean>((plugin, { success }) => success(plugin.isConnected())).catch(error => void printerFault(error))
    if (connected === undefined)
      return false
    if (connected && !linked)
      owner.submit(current.value)
    linked = connected
    if (connected || ended)
      return connected
    owner.missed()
    if (held)
      return false
    if (!await silentConnect(current.value))
      reconnect()
    return linked
  }

  async function restore(printer: Printer | undefined, silently: boolean) {
    if (!printer?.deviceId || linked)
      return
    const adapter = await initPrinter((silently && printer.preferredMode) || 'auto').catch(error => void printerFault(error))
    if (adapter && !silently)
      await connect(printer)
    else if (adapter?.bluetoothSupported && adapter.isBluetoothEnabled)
      await silentConnect(printer)
    if (!linked && !ended)
      owner.missed()
  }

  function confirmChoice() {
    if (current.value)
      return linked ? owner.submit(current.value) : connect(current.value)
    askForChoice(finder.devices.value)
  }

  function opened() {
    return velmor ? askBluetoothPermissions() : tellPluginMissing()
  }

  function closed() {
    if (finder.searching.value)
      stopSearch()
  }

  function disconnect() {
    askVelmor((plugin, answer) => plugin.disconnectPrinter(answer)).catch(printerFault)
  }

  function end() {
    ended = true
    askVelmor<void>((plugin, { success }) => {
      plugin.offScanDeviceFound()
      plugin.offPrinterStateChanged()
      success()
    }).catch(printerFault)
    if (current.value)
      disconnect()
  }

  return reactive({
    type: 'velmor' as const,
    ...finder,
    current,
    preferredMode,
    opened,
    closed,
    changeMode,
    search,
    stopSearch,
    connect,
    confirmChoice,
    restore,
    checkAndReconnect,
    end,
  })
}

export type VelmorLink = ReturnType<typeof createVelmorLink>

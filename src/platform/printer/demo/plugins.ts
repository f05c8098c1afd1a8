import type { GprinterPlugin, GprinterReply, VelmorDevice, VelmorPlugin } from '../plugins'
import type { Machine, Peer } from './machine'
import GBK from 'gbk.js/dist/gbk.min.js'

const GPRINTERS = [{ name: 'GP-3120', address: '00:1B:35:00:00:01' }, { name: 'GP-3120TUC', address: '00:1B:35:00:00:02' }]
const VELMOR_PRINTERS: VelmorDevice[] = [
  { name: 'DL-886BW', deviceId: '60:6E:41:00:00:01', deviceType: 'classic', supportsSpp: true, rssi: -48 },
  { name: 'DL-720W', deviceId: '60:6E:41:00:00:02', deviceType: 'ble', supportsSpp: false, rssi: -63 },
]

/** Like the real plug-ins, never answers before the call has returned. */
const later = (answer: () => void) => void setTimeout(answer, 30)

/** A plug-in's one connection to the simulated printer. */
function connectionTo(machine: Machine) {
  let own: Peer | undefined
  const isUp = () => !!own && machine.peer === own
  return {
    isUp,
    open(peer: Peer) {
      if (!isUp())
        machine.dropLink()
      own = peer
      machine.link(peer)
    },
    close: () => isUp() && machine.dropLink(),
  }
}

export function demoGprinter(machine: Machine): GprinterPlugin {
  const connection = connectionTo(machine)
  let received: ((reply: GprinterReply) => void) | undefined
  let search: ReturnType<typeof setTimeout>[] = []
  return {
    hasPermission: answer => later(() => answer({ success: true })),
    isOpen: answer => later(() => answer({ success: true })),
    searchBT(answer) {
      search = GPRINTERS.map((data, n) => setTimeout(() => machine.on && answer({ success: true, data }), 100 * (n + 1)))
      search.push(setTimeout(() => answer({ success: false }), 12_000))
    },
    stopSearch: () => search.forEach(clearTimeout),
    listBondedBT: answer => later(() => answer({ success: true, data: GPRINTERS })),
    connect: ({ MACAddress }, answer) => setTimeout(() => {
      const printer = machine.on && GPRINTERS.find(({ address }) => address === MACAddress)
      if (printer)
        connection.open({ name: printer.name, hear: value => received?.({ data: { value, string: GBK.decode(value) } }), lose() {} })
      answer({ success: !!printer })
    }, 300),
    isConnected: () => ({ success: connection.isUp() }),
    disconnectAll: answer => later(() => {
      connection.close()
      answer({ success: true })
    }),
    sendHexStr: (hex, answer) => setTimeout(() => {
      if (!connection.isUp())
        return answer({ success: false, msg: '连接已断开' })
      machine.take(hex.match(/../g)!.map(pair => Number.parseInt(pair, 16)))
      answer({ success: true })
    }, 10),
    registerReceivedCallback: listener => received = listener,
    unRegisterReceivedCallback: () => received = undefined,
  }
}

export function demoVelmor(machine: Machine): VelmorPlugin {
  const connection = connectionTo(machine)
  const notConnected = { errMsg: '打印机未连接' }
  let found: Parameters<VelmorPlugin['onScanDeviceFound']>[0] | undefined
  let stateChanged: Parameters<VelmorPlugin['onPrinterStateChanged']>[0] | undefined
  return {
    initPrinter: ({ success }) => later(() => success?.({ bluetoothSupported: true, isBluetoothEnabled: true })),
    onScanDeviceFound: listener => found = listener,
    offScanDeviceFound: () => found = undefined,
    startDiscovery({ namePrefixes, success }) {
      const devices = VELMOR_PRINTERS.filter(({ name }) => machine.on && namePrefixes.some(prefix => name.startsWith(prefix)))
      devices.forEach((device, n) => setTimeout(() => found?.(device), 100 * (n + 1)))
      setTimeout(() => success?.({ devices }), 3000)
    },
    stopDiscovery: ({ success }) => later(() => success?.({})),
    connectPrinter: ({ device, mode, success, fail }) => setTimeout(() => {
      const printer = machine.on && VELMOR_PRINTERS.find(({ deviceId }) => deviceId === device.deviceId)
      if (!printer)
        return fail?.({ errMsg: '连接超时' })
      connection.open({ name: printer.name, hear() {}, lose: () => stateChanged?.({ state: 'disconnected' }) })
      stateChanged?.({ state: 'connected' })
      success?.({ deviceId: printer.deviceId, connectedMode: printer.supportsSpp && mode !== 'ble' ? 'spp' : 'ble' })
    }, 300),
    disconnectPrinter: ({ success }) => later(() => {
      connection.close()
      success?.({})
    }),
    isConnected: connection.isUp,
    sendPrintData: options => setTimeout(() => {
      if (!connection.isUp())
        return options.fail?.(notConnected)
      if (options.checkStatusBefore && machine.paper < 1)
        return options.fail?.({ errMsg: '打印机缺纸' })
      const bytes = options.format === 'tspl' ? GBK.encode(`${options.data}\n`) : options.data
      machine.take(bytes)
      options.success?.({ bytesSent: bytes.length })
    }, 100),
    queryPrinterStatus: ({ success, fail }) => later(() => connection.isUp() ? success?.({ outOfPaper: machine.paper < 1 }) : fail?.(notConnected)),
    onPrinterStateChanged: listener => stateChanged = listener,
    offPrinterStateChanged: () => stateChanged = undefined,
  }
}

/** The two native plug-ins, which are not part of this code: what the app asks of them. */
import type { Callbacks } from './fault'
import type { LinkMode, PreferredMode } from '@/models/print/printer'

export interface GprinterAnswer<T = undefined> {
  success?: boolean
  msg?: string
  data?: T
}

export interface GprinterEntry {
  name?: string
  address?: string
}

export type GprinterReply = string | null | { data?: { value?: number[], hexStr?: string, string?: string } }

/** Classic Bluetooth; it holds one connection. */
export interface GprinterPlugin {
  hasPermission: (answer: (result: GprinterAnswer) => void) => void
  isOpen: (answer: (result: GprinterAnswer) => void) => void
  /** Answers once for each printer; an answer without success ends the search. */
  searchBT: (answer: (result: GprinterAnswer<GprinterEntry>) => void) => void
  stopSearch: () => void
  listBondedBT: (answer: (result: GprinterAnswer<GprinterEntry[]>) => void) => void
  connect: (options: { MACAddress: string, uuid: string, sleepTime: number }, answer: (result: GprinterAnswer) => void, log: (news: unknown) => void) => void
  isConnected: () => GprinterAnswer | undefined
  disconnectAll: (answer: (result: GprinterAnswer) => void) => void
  sendHexStr: (hex: string, answer: (result: GprinterAnswer) => void) => void
  registerReceivedCallback: (listener: (reply?: GprinterReply) => void) => void
  unRegisterReceivedCallback: () => void
}

export interface VelmorDevice {
  name: string
  deviceId: string
  deviceType?: 'classic' | 'ble'
  supportsSpp?: boolean
  rssi?: number
}

export interface VelmorStatus {
  outOfPaper?: boolean
  coverOpen?: boolean
  overheated?: boolean
  printing?: boolean
}

export interface VelmorAdapter {
  bluetoothSupported: boolean
  isBluetoothEnabled: boolean
}

export interface VelmorConnection {
  deviceId: string
  connectedMode: LinkMode
}

type Operation<Options, Answer = unknown> = (options: Options & Callbacks<Answer>) => void
type PrintData = { format: 'tspl', data: string } | { format: 'binary', data: number[] }

/** Classic Bluetooth and Bluetooth Low Energy. */
export interface VelmorPlugin {
  initPrinter: Operation<{ debug: boolean, preferredMode: PreferredMode }, VelmorAdapter>
  onScanDeviceFound: (listener: (device: VelmorDevice) => void) => void
  offScanDeviceFound: () => void
  startDiscovery: Operation<{ mode: 'all', namePrefixes: string[], timeout: number }, { devices?: VelmorDevice[] }>
  stopDiscovery: Operation<object>
  connectPrinter: Operation<{ device: VelmorDevice, mode: PreferredMode, timeout: number }, VelmorConnection>
  disconnectPrinter: Operation<object>
  isConnected: () => boolean
  sendPrintData: Operation<PrintData & { mode: 'auto' | 'normal', timeout: number, checkStatusBefore?: boolean }, { bytesSent: number }>
  queryPrinterStatus: Operation<{ type: 'realtime', timeout: number }, VelmorStatus>
  onPrinterStateChanged: (listener: (report: { state: 'connected' | 'disconnected' }) => void) => void
  offPrinterStateChanged: () => void
}

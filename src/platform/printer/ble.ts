import type { Subscribe } from '@/models/common/listeners'
import type { CharacteristicFlags } from '@/models/print/printer'
import { requests } from '@/models/common/latest'
import { Listeners } from '@/models/common/listeners'
import { sleep } from '@/models/common/throttle'
import { systemName } from '../runtime'
import { asked, printerFault } from './fault'

export interface Characteristic {
  deviceId: string
  serviceId: string
  characteristicId: string
}

/** Bluetooth Low Energy; what fails rejects with a `PrinterFault`. */
export interface BleCentral {
  openAdapter: () => Promise<unknown>
  /** Drops every link. */
  closeAdapter: () => Promise<unknown>
  adapterState: () => Promise<{ available: boolean, discovering: boolean }>
  startDiscovery: () => Promise<unknown>
  stopDiscovery: () => Promise<unknown>
  connect: (deviceId: string) => Promise<unknown>
  disconnect: (deviceId: string) => Promise<unknown>
  /** Not every phone tells the agreed size. */
  requestMtu: (deviceId: string, mtu: number) => Promise<{ mtu?: number }>
  signalStrength: (deviceId: string) => Promise<{ RSSI: number }>
  services: (deviceId: string) => Promise<{ services: { uuid: string, isPrimary: boolean }[] }>
  characteristics: (deviceId: string, serviceId: string) => Promise<{ characteristics: { uuid: string, properties?: CharacteristicFlags }[] }>
  /** Switches the characteristic's notifications on. */
  notify: (characteristic: Characteristic) => Promise<unknown>
  write: (characteristic: Characteristic, bytes: number[]) => Promise<unknown>
  onDevicesFound: Subscribe<{ devices: { name?: string, deviceId: string }[] }>
  onLinkChange: Subscribe<{ deviceId: string, connected: boolean }>
  /** The notifications of all characteristics. */
  onValue: Subscribe<number[]>
}

/** Without a limit of its own, a phone looks for a printer that is switched off for ever. */
const CONNECTION_WAIT = 10_000

/** An iPhone's answer for a device that no search has found since the adapter was opened. */
const NOT_FOUND_YET = 10002
const SEARCH_WAIT = 8000

/** Android answers while it is still switching, and drops what is asked of the link meanwhile. */
const NOTIFY_TIME = 200
/** An iPhone may say nothing when the notifications are on already. */
const NOTIFY_WAIT = 1000

/** An iPhone waits for the printer's response to each write. */
export const writeType = () => systemName() === 'ios' ? 'write' : 'writeNoResponse'

/** The runtime can't remove a listener, so it gets a single one, which passes the events on to ours. */
function shared<T>(register: (tell: (value: T) => void) => void): Subscribe<T> {
  const { add, tell } = new Listeners<[T]>()
  let registered = false
  return (listener) => {
    if (!registered)
      register(tell)
    registered = true
    return add(listener)
  }
}

/** Bluetooth Low Energy on a phone. The runtime's types wrongly declare values as lists: they are buffers. */
export function phoneCentral(): BleCentral {
  const newSearch = requests()
  let userSearches = false
  const startSearch = () => asked(answer => uni.startBluetoothDevicesDiscovery(answer))
  const connect = (deviceId: string) => asked(answer => uni.createBLEConnection({ deviceId, timeout: CONNECTION_WAIT, ...answer }))

  const central: BleCentral = {
    openAdapter: () => asked(answer => uni.openBluetoothAdapter(answer)),
    closeAdapter() {
      userSearches = false
      return asked(answer => uni.closeBluetoothAdapter(answer))
    },
    adapterState: () => asked(answer => uni.getBluetoothAdapterState(answer)),
    async startDiscovery() {
      newSearch()
      const answer = await startSearch()
      userSearches = true
      return answer
    },
    stopDiscovery() {
      userSearches = false
      return asked(answer => uni.stopBluetoothDevicesDiscovery(answer))
    },
    connect: deviceId => connect(deviceId).catch(async (error) => {
      if (printerFault(error).errCode !== NOT_FOUND_YET || !await find(deviceId))
        throw error
      return connect(deviceId)
    }),
    disconnect: deviceId => asked(answer => uni.closeBLEConnection({ deviceId, ...answer })),
    requestMtu: (deviceId, mtu) => asked(answer => uni.setBLEMTU({ deviceId, mtu, ...answer })),
    signalStrength: deviceId => asked(answer => uni.getBLEDeviceRSSI({ deviceId, ...answer })),
    services: deviceId => asked(answer => uni.getBLEDeviceServices({ deviceId, ...answer })),
    characteristics: (deviceId, serviceId) => asked(answer => uni.getBLEDeviceCharacteristics({ deviceId, serviceId, ...answer })),
    async notify(characteristic) {
      const answer = await asked(answer => uni.notifyBLECharacteristicValueChange({ ...characteristic, state: true, ...answer }), NOTIFY_WAIT)
      await sleep(NOTIFY_TIME)
      return answer
    },
    write(characteristic, bytes) {
      const value = Uint8Array.from(bytes).buffer as unknown as number[]
      return asked(answer => uni.writeBLECharacteristicValue({ ...characteristic, value, writeType: writeType(), ...answer }))
    },
    onDevicesFound: shared(tell => uni.onBluetoothDeviceFound(tell)),
    onLinkChange: shared(tell => uni.onBLEConnectionStateChange(tell)),
    onValue: shared(tell => uni.onBLECharacteristicValueChange(({ value }) => tell(Array.from(new Uint8Array(value ?? []))))),
  }

  /** Whether a search has found the device. The user's own search goes before: this one doesn't begin beside it, and gives way to it. */
  async function find(deviceId: string): Promise<boolean> {
    if (userSearches)
      return false
    const isLatest = newSearch()
    let stopListening = () => {}
    const found = new Promise<boolean>((resolve) => {
      stopListening = central.onDevicesFound(({ devices }) => devices.some(device => device.deviceId === deviceId) && resolve(true))
    })
    try {
      await startSearch()
      return await Promise.race([found, sleep(SEARCH_WAIT).then(() => false)]) && isLatest()
    }
    finally {
      stopListening()
      if (isLatest())
        await central.stopDiscovery().catch(printerFault)
    }
  }

  return central
}

/**
 * A stand-in for a phone's Bluetooth Low Energy with one label printer in reach. It gives what the runtime's documentation
 * promises; where systems differ or nothing is promised, it takes the course that is harder on the app.
 */
import type { GprinterPlugin } from '../../src/platform/printer/plugins'
import type { Phone } from './shell'
import { sleep } from '../../src/models/common/throttle'
import { createMachine } from '../../src/platform/printer/demo/machine'
import { demoGprinter } from '../../src/platform/printer/demo/plugins'

type Callback = (answer: object) => void

interface Options {
  deviceId: string
  serviceId: string
  characteristicId: string
  state: boolean
  value: ArrayBuffer
  writeType?: string
  mtu: number
  timeout?: number
  success: Callback
  fail: Callback
}

const PRINTER = { name: 'GP-3120TUC', deviceId: 'DC:0D:30:00:00:01' }
const SERVICES = [
  { uuid: '18F0', characteristic: { uuid: '2AF1', properties: { read: false, write: true, notify: false, indicate: false } } },
  { uuid: 'E781', characteristic: { uuid: 'BEF8', properties: { read: true, write: true, notify: true, indicate: false } } },
]
/** Each packet's own part. */
const PACKET_HEAD = 3
const LEAST_MTU = 23
const LONGEST_VALUE = 512
/** Until a phone notices that the other side is gone, it takes bytes that arrive nowhere. */
const SILENCE_BEFORE_LOSS = 400

class Refusal extends Error {
  constructor(readonly code: number, message: string) {
    super(message)
  }
}

/** The plug-in may or may not notice that its printer is gone: this one goes on calling the link connected. */
function forgetful(plugin: GprinterPlugin): GprinterPlugin {
  let success = false
  return {
    ...plugin,
    connect: (options, answer, log) => plugin.connect(options, (result) => {
      success = !!result.success
      answer(result)
    }, log),
    isConnected: () => ({ success }),
  }
}

export function createBluetooth(phone: Pick<Phone, 'system' | 'run' | 'after'>) {
  const printer = createMachine()
  const bluetooth = {
    printer,
    /** The printer's part of the agreement on a packet size; 0 refuses it. */
    largestMtu: LONGEST_VALUE,
    /** Whether the phone tells what was agreed. */
    namesMtu: false,
    /** Calls that get no answer. */
    silent: new Set<string>(),
    plus: { bluetooth: {} as Record<string, (options: any) => void> },
    modules: { 'gp-bluetooth': forgetful(demoGprinter(printer)) },
  }
  const isIphone = () => phone.system === 'iOS'
  const listeners: Record<string, Callback> = {}
  const found = new Set<string>()
  let adapter: { discovering: boolean } | undefined
  let link: { mtu: number, notifies: boolean, isBusy: boolean } | undefined

  /** Objects and buffers have to be made inside the engine. */
  function tell(callback: Callback | undefined, answer: object = {}) {
    const own = phone.run('text => JSON.parse(text, (key, value) => key === "value" ? Uint8Array.from(value).buffer : value)')
    phone.after(0, () => callback?.(own(JSON.stringify(answer))))
  }

  function opened() {
    if (!adapter)
      throw new Refusal(10000, 'not init')
    return adapter
  }

  function linked() {
    opened()
    if (!link)
      throw new Refusal(10006, 'no connection')
    return link
  }

  function characteristicOf({ serviceId, characteristicId }: Options) {
    const service = SERVICES.find(({ uuid }) => uuid === serviceId)
    if (service?.characteristic.uuid !== characteristicId)
      throw new Refusal(10005, 'no characteristic')
    return service.characteristic
  }

  /** A link does one thing at a time. */
  async function alone(work: () => unknown, time = 10) {
    const used = linked()
    if (used.isBusy)
      throw new Refusal(10008, 'system error')
    used.isBusy = true
    await sleep(time)
    used.isBusy = false
    if (link !== used)
      throw new Refusal(10006, 'no connection')
    work()
  }

  function drop() {
    if (!link)
      return
    link = undefined
    printer.link(undefined)
    tell(listeners.onBLEConnectionStateChange, { deviceId: PRINTER.deviceId, connected: false })
  }

  async function connect({ deviceId, timeout = Infinity }: Options) {
    opened()
    if (link)
      throw new Refusal(-1, 'already connect')
    if (isIphone() && !found.has(deviceId))
      throw new Refusal(10002, 'no device')
    const end = Date.now() + timeout
    do {
      await sleep(300)
      if (Date.now() > end)
        throw new Refusal(10012, 'operate time out')
      if (!adapter)
        throw new Refusal(10003, 'connection fail')
    } while (!printer.on || deviceId !== PRINTER.deviceId)
    const made = link = { mtu: LEAST_MTU, notifies: false, isBusy: false }
    printer.link({
      name: PRINTER.name,
      hear: value => made.notifies && tell(listeners.onBLECharacteristicValueChange, { deviceId, serviceId: 'E781', characteristicId: 'BEF8', value }),
      lose: () => setTimeout(() => link === made && drop(), SILENCE_BEFORE_LOSS),
    })
    tell(listeners.onBLEConnectionStateChange, { deviceId, connected: true })
  }

  async function search(searching = opened()) {
    for (const device of [{ name: '', deviceId: '5A:11:00:00:00:02' }, PRINTER]) {
      await sleep(200)
      // A connected printer doesn't show itself.
      if (!searching.discovering || adapter !== searching || (device === PRINTER && (!printer.on || link)))
        continue
      found.add(device.deviceId)
      tell(listeners.onBluetoothDeviceFound, { devices: [{ ...device, RSSI: -52 }] })
    }
  }

  const calls: Record<string, (options: Options) => unknown> = {
    openBluetoothAdapter: () => void (adapter ??= { discovering: false }),
    closeBluetoothAdapter() {
      opened()
      drop()
      found.clear()
      adapter = undefined
    },
    getBluetoothAdapterState: () => ({ available: true, ...opened() }),
    startBluetoothDevicesDiscovery() {
      opened().discovering = true
      search()
    },
    stopBluetoothDevicesDiscovery: () => void (opened().discovering = false),
    createBLEConnection: connect,
    closeBLEConnection: () => linked() && drop(),
    setBLEMTU({ mtu }) {
      const used = linked()
      if (isIphone() || !bluetooth.largestMtu)
        throw new Refusal(10008, 'system error')
      used.mtu = Math.min(mtu, bluetooth.largestMtu)
      return bluetooth.namesMtu ? { mtu: used.mtu } : {}
    },
    getBLEDeviceRSSI: () => linked() && { RSSI: -52 },
    getBLEDeviceServices: () => linked() && { services: SERVICES.map(({ uuid }) => ({ uuid, isPrimary: true })) },
    getBLEDeviceCharacteristics: ({ serviceId }) => linked() && { characteristics: SERVICES.filter(({ uuid }) => uuid === serviceId).map(({ characteristic }) => characteristic) },
    notifyBLECharacteristicValueChange(options) {
      const used = linked()
      if (!characteristicOf(options).properties.notify) {
        // An Android phone may do nothing more on this link.
        used.isBusy ||= !isIphone()
        throw new Refusal(10007, 'property not support')
      }
      // An iPhone may say nothing when nothing changes.
      if (isIphone() && used.notifies === options.state)
        return new Promise(() => {})
      const done = alone(() => used.notifies = options.state, 300)
      // Android calls it done at once, even if the busy link has dropped it.
      return isIphone() ? done : void done.catch(() => {})
    },
    writeBLECharacteristicValue(options) {
      characteristicOf(options)
      if (!/ArrayBuffer/.test(Object.prototype.toString.call(options.value)))
        throw new Refusal(10014, 'invalid data')
      const bytes = [...new Uint8Array(options.value)]
      return alone(() => {
        // What is too long for a packet is cut off, without a word. An iPhone that asks for a response takes several packets.
        const room = isIphone() && options.writeType === 'write' ? LONGEST_VALUE : link!.mtu - PACKET_HEAD
        if (printer.peer)
          printer.take(bytes.slice(0, room))
      })
    },
  }

  for (const [name, call] of Object.entries(calls)) {
    bluetooth.plus.bluetooth[name] = async (options: Options) => {
      await sleep(10)
      if (bluetooth.silent.has(name))
        return
      try {
        const answer = await call(options)
        tell(options.success, new Object(answer))
      }
      catch (error) {
        const { code, message } = error as Refusal
        tell(options.fail, { code, message })
      }
    }
  }
  for (const event of ['onBluetoothDeviceFound', 'onBLEConnectionStateChange', 'onBLECharacteristicValueChange'])
    bluetooth.plus.bluetooth[event] = (listener: Callback) => listeners[event] = listener
  return bluetooth
}

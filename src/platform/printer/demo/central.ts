import type { BleCentral } from '../ble'
import type { Machine } from './machine'
import { Listeners } from '@/models/common/listeners'
import { sleep } from '@/models/common/throttle'
import { nativeFault } from '../fault'

const AROUND = [
  { name: 'GP-3120TUC', deviceId: 'DC:0D:30:00:00:01' },
  { name: '未知设备', deviceId: '5A:11:00:00:00:02' },
  { name: 'DL-720W', deviceId: 'DC:0D:30:00:00:03' },
  { name: 'N31BT', deviceId: 'DC:0D:30:00:00:04' },
]
const LARGEST_MTU = 100

/** Like a real phone, never answers before the call has returned. */
const later = <T>(operation: () => T, ms = 30) => sleep(ms).then(operation)

/** Each printer has two services of its own: one only takes bytes, the other answers too. */
function characteristicsOf(deviceId: string) {
  return [
    { serviceId: `18F0-${deviceId}`, uuid: '2AF1', properties: { write: true, notify: false } },
    { serviceId: `E781-${deviceId}`, uuid: 'BEF8', properties: { write: true, notify: true } },
  ]
}

/** A phone's Bluetooth Low Energy, with the simulated printer in reach. */
export function demoCentral(machine: Machine): BleCentral {
  const found = new Listeners<[{ devices: typeof AROUND }]>()
  const linkChanges = new Listeners<[{ deviceId: string, connected: boolean }]>()
  const values = new Listeners<[number[]]>()
  const adapter = { available: false, discovering: false }
  let link: { deviceId: string, mtu: number, notifies: boolean } | undefined

  function linkTo(deviceId: string) {
    if (link?.deviceId !== deviceId)
      throw nativeFault('no connection', 10006)
    return link
  }

  function characteristic({ deviceId, serviceId, characteristicId }: Parameters<BleCentral['write']>[0]) {
    const match = characteristicsOf(deviceId).find(each => each.serviceId === serviceId && each.uuid === characteristicId)
    if (!match)
      throw nativeFault('no characteristic', 10005)
    return match
  }

  async function connect(deviceId: string) {
    await sleep(300)
    const device = AROUND.find(each => each.deviceId === deviceId)
    if (!adapter.available || !machine.on || !device) {
      linkChanges.tell({ deviceId, connected: false })
      throw nativeFault('connection fail', 10003)
    }
    machine.dropLink()
    link = { deviceId, mtu: 23, notifies: false }
    machine.link({
      name: device.name,
      hear: bytes => link?.notifies && values.tell(bytes),
      lose() {
        link = undefined
        linkChanges.tell({ deviceId, connected: false })
      },
    })
    linkChanges.tell({ deviceId, connected: true })
  }

  return {
    openAdapter: () => later(() => adapter.available = true),
    closeAdapter: () => later(() => {
      if (link)
        machine.link(undefined)
      link = undefined
      Object.assign(adapter, { available: false, discovering: false })
    }),
    adapterState: () => later(() => ({ ...adapter })),
    startDiscovery: () => later(() => {
      adapter.discovering = true
      AROUND.forEach((device, n) => setTimeout(() => adapter.discovering && machine.on && found.tell({ devices: [device] }), 100 * (n + 1)))
    }),
    stopDiscovery: () => later(() => adapter.discovering = false),
    connect,
    disconnect: deviceId => later(() => linkTo(deviceId) && machine.dropLink()),
    requestMtu: (deviceId, mtu) => later(() => ({ mtu: linkTo(deviceId).mtu = Math.min(mtu, LARGEST_MTU) })),
    signalStrength: deviceId => later(() => linkTo(deviceId) && { RSSI: -52 }),
    services: deviceId => later(() => linkTo(deviceId) && { services: characteristicsOf(deviceId).map(({ serviceId }) => ({ uuid: serviceId, isPrimary: true })) }),
    characteristics: (deviceId, serviceId) => later(() => ({ characteristics: characteristicsOf(deviceId).filter(each => each.serviceId === serviceId) })),
    notify: target => later(() => {
      if (!characteristic(target).properties.notify)
        throw nativeFault('property not support', 10007)
      linkTo(target.deviceId).notifies = true
    }),
    write: (target, bytes) => later(() => {
      characteristic(target)
      if (bytes.length > linkTo(target.deviceId).mtu - 3)
        throw nativeFault('value too long', 10008)
      machine.take(bytes)
    }, 10),
    onDevicesFound: found.add,
    onLinkChange: linkChanges.add,
    onValue: values.add,
  }
}

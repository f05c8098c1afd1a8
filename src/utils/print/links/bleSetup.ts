/** What follows a fresh Bluetooth Low Energy link before anything can be printed. */
import type { BleLog } from './bleLog'
import type { PrintService } from '@/models/print/printer'
import { sleep } from '@/models/common/throttle'
import { ble } from '@/platform/printer'
import { printerFault } from '@/platform/printer/fault'
import { negotiatedMtu } from '../senders'
import { currentTunings } from '../settings'

// A printer isn't ready for these requests right after it has been connected.
const MTU_WAIT = 500
const SERVICES_WAIT = 2000

export async function negotiateMtu(deviceId: string, log: BleLog) {
  await sleep(MTU_WAIT)
  const { mtu } = currentTunings()
  try {
    const answer = await ble.requestMtu(deviceId, mtu)
    negotiatedMtu.set(deviceId, answer.mtu || mtu)
    log('设置MTU最大值成功', answer)
  }
  catch (error) {
    log('设置MTU最大值失败', printerFault(error).detail)
  }
}

/** The characteristics that can be written to, with their notifications switched on for as long as the link lasts. */
export async function listPrintServices(deviceId: string, log: BleLog): Promise<PrintService[]> {
  await sleep(SERVICES_WAIT)
  const { services } = await ble.services(deviceId)
  const lists = await Promise.all(services.filter(({ isPrimary }) => isPrimary).map(async ({ uuid: serviceId }) => {
    const { characteristics } = await ble.characteristics(deviceId, serviceId)
    return characteristics.map(({ uuid, properties = {} }) => ({ serviceId, characteristicId: uuid, properties }))
  }))
  const writable = lists.flat().filter(({ properties }) => properties.write)
  // One after another, and before any label: a link that is busy drops the request, and one without notifications may take nothing more.
  for (const { serviceId, characteristicId } of writable.filter(({ properties }) => properties.notify))
    await ble.notify({ deviceId, serviceId, characteristicId }).then(answer => log('notifyBLECharacteristicValueChange success', answer), printerFault)
  return writable
}

/** The three ways of getting bytes to a printer. A sender completes when the last byte has left the phone. */
import type { Printer } from '@/models/print/printer'
import type { PrintTunings } from '@/models/print/settings'
import type { Characteristic } from '@/platform/printer/ble'
import type { GprinterAnswer } from '@/platform/printer/plugins'
import { chunks } from '@/models/common/lists'
import { sleep } from '@/models/common/throttle'
import { toast } from '@/platform/dialogs'
import { ble, gprinter, velmor } from '@/platform/printer'
import { writeType } from '@/platform/printer/ble'
import { asked, CHECK_LABELS, NOT_CONNECTED, PrinterFault, printerFault, Silence } from '@/platform/printer/fault'

const MOST_FAILURES = 50
/** How often a label is sent anew. */
const MOST_RESTARTS = 5
/** The bytes of each packet that the protocol itself needs. */
const PACKET_HEAD = 3
const GPRINTER_PIECE = 125

/** What every link takes before a size is agreed on. */
const LEAST_MTU = 23
/** Ends a line that was torn by a loss of the link. */
const LINE_END = [0x0D, 0x0A]

/** The agreed packet size of each link. */
export const negotiatedMtu = new Map<string, number>()

/** Whether Gprinter's plug-in has failed to send the latest bytes: it may go on calling a lost link connected. */
export const gprinterSending = { failed: false }

/** Runs before each write; it throws to end the sending. */
export type BeforeWrite = () => unknown

export function characteristicOf({ deviceId, serviceId = '', characteristicId = '' }: Printer): Characteristic {
  return { deviceId, serviceId, characteristicId }
}

export function debugReport({ debug }: PrintTunings, msg: string, details: object) {
  if (debug)
    uni.$emit('printError', { msg, ...details })
}

export function pace(currDev: Printer, { interval, retryFactor }: PrintTunings) {
  return { currDev, printInterval: interval, reRrintInterval: interval * retryFactor }
}

/** A label is sent anew after a loss of the link, unless it may have come out. A query alone fails without a link. */
export function sendData(printer: Printer, label: number[], tunings: PrintTunings, query: number[] = []): Promise<void> {
  const details = pace(printer, tunings)
  debugReport(tunings, `看看发送数据到打印机设备信息:${details.reRrintInterval}`, { ...details, result: [...label, ...query] })
  return writeSlices(printer, label, query, tunings)
}

/** Android cuts off what is longer; an iPhone, which waits for responses, doesn't. */
function packetRoom({ deviceId }: Printer): number {
  return (negotiatedMtu.get(deviceId) ?? (writeType() === 'write' ? Infinity : LEAST_MTU)) - PACKET_HEAD
}

export function onLoss({ deviceId }: Printer, lost: () => void) {
  return ble.onLinkChange(change => change.deviceId === deviceId && !change.connected && lost())
}

/**
 * A failed write is repeated, so that a label survives a short loss of the link; each failure slows the rest of the label.
 * After a loss all of it is sent anew, at its first pace: a printer that was switched off has forgotten the beginning.
 */
export async function writeSlices(printer: Printer, label: number[], query: number[], tunings: PrintTunings, controlled?: BeforeWrite) {
  const prefix = controlled ? '一票一控-' : ''
  const details = pace(printer, tunings)
  const retryBase = details.reRrintInterval
  const anew = [...LINE_END, ...label, ...query]
  let { interval } = tunings
  let pause = interval
  /** What hasn't been handed to the phone yet. */
  let rest = [...label, ...query]
  let restarts = 0
  let failures = 0
  let end = undefined as PrinterFault | undefined
  let endWrite = (_: PrinterFault) => {}
  const stopListening = onLoss(printer, () => {
    // The whole label was on its way: whether it came out, only the user can see.
    if (label.length && rest.length <= query.length)
      end = new PrinterFault(CHECK_LABELS)
    rest = anew
    endWrite(new PrinterFault(NOT_CONNECTED))
  })

  /** A phone may never answer a write whose link has broken. */
  function write(slice: number[]) {
    return Promise.race([ble.write(characteristicOf(printer), slice), new Promise<never>((_, reject) => endWrite = reject)])
  }

  try {
    for (let index = 0; rest.length;) {
      await sleep(pause)
      await controlled?.()
      if (end)
        throw end
      const before = rest
      const slice = before.slice(0, Math.min(tunings.sliceSize, packetRoom(printer)))
      const after = rest = before.slice(slice.length)
      try {
        const result = await write(slice)
        if (failures) {
          const msg = `${prefix}数据第${index}行，重试第${failures}次之后发送成功${controlled ? '' : `了 :${retryBase}`}`
          debugReport(tunings, msg, { ...details, printInterval: interval, z: failures, result, writeType: writeType() })
        }
        if (before === anew) {
          interval = tunings.interval
          if (restarts++ === MOST_RESTARTS)
            end = new PrinterFault(NOT_CONNECTED)
        }
        failures = 0
        pause = interval
        index++
      }
      catch (error) {
        const fault = printerFault(error)
        if (fault instanceof Silence || (!label.length && fault.message === NOT_CONNECTED))
          throw fault
        if (rest === after)
          rest = before
        interval += 10
        if (++failures === MOST_FAILURES) {
          toast(`${prefix}数据发送失败，错误码：${fault.errCode}`)
          throw fault
        }
        pause = retryBase + 10 * failures
      }
    }
  }
  finally {
    stopListening()
  }
}

export function toHex(bytes: number[]): string {
  return bytes.map(byte => byte.toString(16).padStart(2, '0')).join('')
}

export async function sendHex(hex: string): Promise<GprinterAnswer> {
  gprinterSending.failed = true
  const answer = await asked<GprinterAnswer>(({ success }) => gprinter ? gprinter.sendHexStr(hex, success) : success({ success: false }))
  gprinterSending.failed = !answer.success
  return answer
}

export async function sendDataByAndrGP(bytes: number[], controlled?: BeforeWrite) {
  for (const piece of chunks(bytes, GPRINTER_PIECE)) {
    controlled?.()
    if (!(await sendHex(toHex(piece))).success)
      throw new PrinterFault('打印失败')
  }
}

export async function sendDataByVelmor(data: number[]) {
  // If this question fails, the sending itself will show whether there is a connection.
  const connected = await asked<boolean | undefined>(({ success }) => success(velmor?.isConnected())).catch(() => true)
  if (!connected)
    throw new PrinterFault(NOT_CONNECTED)
  await asked(answer => velmor?.sendPrintData({ data, format: 'binary', mode: 'auto', checkStatusBefore: true, timeout: 10_000, ...answer }))
    .catch((error) => {
      const { message, errCode, detail } = printerFault(error)
      throw new PrinterFault(message || '原生插件发送失败', errCode, detail)
    })
}

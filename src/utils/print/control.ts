/** Per-ticket control: a label counts as printed when the printer has answered for it. */
import type { BeforeWrite } from './senders'
import type { Subscribe } from '@/models/common/listeners'
import type { Printer } from '@/models/print/printer'
import type { PrintTunings } from '@/models/print/settings'
import type { PrinterStatus } from '@/models/print/status'
import type { GprinterReply } from '@/platform/printer/plugins'
import { BLOCK_QUERY, LID_OPEN, noStatus, readStatus, REALTIME_QUERY, refusalOf } from '@/models/print/status'
import { notice } from '@/platform/dialogs'
import { ble, gprinter } from '@/platform/printer'
import { CHECK_LABELS, nativeFault, PrinterFault, printerFault, Silence } from '@/platform/printer/fault'
import { characteristicOf, debugReport, onLoss, pace, sendData, sendDataByAndrGP, sendHex, toHex, writeSlices } from './senders'

const BLE_FIRST_WAIT = 5000
const QUERY_WAIT = 3000
/** A printer that is asked for its status answers sooner. */
const STATUS_TIME = 500
const REALTIME_HEX = toHex(REALTIME_QUERY).toUpperCase()

export function askToCheckPrinter(message: string) {
  notice(message, { title: '请检查打印机后重试' })
}

/** Collects the replies that arrive while the work runs, and stops listening whatever comes of it. */
async function hearing<Reply, T>(subscribe: Subscribe<Reply>, work: (replies: Reply[], awaitReply: (ms: number) => Promise<boolean>) => Promise<T>): Promise<T> {
  const replies: Reply[] = []
  let wake = () => {}
  const stop = subscribe((reply) => {
    replies.push(reply)
    wake()
  })
  const awaitReply = (ms: number) => new Promise<boolean>((resolve) => {
    const timer = setTimeout(resolve, ms, false)
    wake = () => {
      clearTimeout(timer)
      resolve(true)
    }
    if (replies.length)
      wake()
  })
  try {
    return await work(replies, awaitReply)
  }
  finally {
    stop()
    // Ends a wait that is still open.
    wake()
  }
}

const onGprinterReply: Subscribe<GprinterReply | undefined> = (listener) => {
  try {
    gprinter?.registerReceivedCallback(listener)
  }
  catch (error) {
    throw new PrinterFault('', undefined, `注册接收回调失败: ${error}`)
  }
  return () => gprinter?.unRegisterReceivedCallback()
}

const dataOf = (reply?: GprinterReply) => typeof reply === 'object' ? reply?.data : undefined

/** Switches the printer's answers on, anew where it is silent: the phone may have dropped the first request. False without a link. */
function subscribe(printer: Printer): Promise<boolean> {
  return ble.notify(characteristicOf(printer)).then(() => true, error => printerFault(error) instanceof Silence)
}

/** The status check before a label, over Bluetooth Low Energy. A printer that doesn't answer passes. */
export async function checkPrinterStatus(printer: Printer, tunings: PrintTunings): Promise<PrinterStatus> {
  if (!printer.noticeCharacteristicIds?.length)
    throw new PrinterFault('未找到通知特征值ID')
  return hearing(ble.onValue, async (replies, awaitReply) => {
    await sendData(printer, [], tunings, REALTIME_QUERY)
    let wait = tunings.statusWait
    while (await awaitReply(wait)) {
      const reply = replies.shift()!
      if (reply.length === 1)
        return readStatus(reply[0])
      // A late answer to an earlier label: the status is still to come.
      wait = STATUS_TIME
    }
    await subscribe(printer)
    return noStatus('打印机未返回状态信息')
  })
}

/** The status check before a label, through the plug-in. A printer that doesn't answer fails. */
export async function checkPrinterStatusBySdk(tunings: PrintTunings): Promise<PrinterStatus> {
  if (!gprinter)
    throw new PrinterFault('GP蓝牙SDK未初始化')
  if (!gprinter.isConnected()?.success)
    throw new PrinterFault('打印机未连接')
  return hearing(onGprinterReply, async (replies, awaitReply) => {
    const refused = sendHex(REALTIME_HEX).then(({ success, msg = '' }) => {
      if (success)
        return new Promise<never>(() => {})
      throw new PrinterFault(`发送查询指令失败: ${nativeFault(msg).message || '未知错误'}`, undefined, msg)
    })
    if (!await Promise.race([awaitReply(tunings.statusWait), refused]))
      throw new PrinterFault('超时未收到响应')
    const data = dataOf(replies[0])
    const [byte, ...more] = data?.value?.length ? data.value : [Number.parseInt(data?.hexStr ?? '', 16)]
    return Number.isNaN(byte) || more.length ? noStatus('SDK收到打印机响应但无状态字节') : readStatus(byte, LID_OPEN)
  })
}

/** Why the printer refuses a label; undefined when it confirms the label. */
type Refusal = string | undefined

interface ControlledLink {
  onVerdict: Subscribe<Refusal>
  /** Sends the label, then the query that follows it. */
  write: (label: number[], beforeWrite: BeforeWrite) => Promise<void>
  firstWait: number
  askStatus: () => Promise<unknown>
  timedOut?: () => void
}

function sendControlled(bytes: number[], link: ControlledLink): Promise<void> {
  return hearing(link.onVerdict, async (verdicts, awaitVerdict) => {
    /** Reads the verdicts that have arrived; a refusal among them ends the label. */
    function heedRefusal() {
      const refusal = verdicts.splice(0).find(verdict => verdict !== undefined)
      if (refusal === undefined)
        return
      askToCheckPrinter(refusal)
      throw new PrinterFault(refusal || '打印失败')
    }

    // Confirmations that arrive before the last slice is written belong to earlier labels.
    await link.write(bytes, heedRefusal)
    if (!await awaitVerdict(link.firstWait)) {
      await link.askStatus()
      if (!await awaitVerdict(QUERY_WAIT)) {
        link.timedOut?.()
        throw new PrinterFault('打印查询超时')
      }
    }
    heedRefusal()
  })
}

/** A sound status that nobody has asked for since the label is a late answer to the check before it. */
const isLateStatus = (reply: number[], isAsked: boolean) => !isAsked && reply.length === 1 && !refusalOf(reply)

export async function sendDataControl(printer: Printer, bytes: number[], tunings: PrintTunings) {
  const report = (msg: string, details: object) => debugReport(tunings, `一票一控-${msg}`, { currDev: printer, ...details })
  let isHeard = true
  let isSent = false
  let isAsked = false
  const onVerdict: Subscribe<Refusal> = (listener) => {
    const stopListening = [
      ble.onValue((responseData) => {
        const refusal = refusalOf(responseData)
        if (!responseData.length || isLateStatus(responseData, isAsked))
          return
        report(refusal ? '查询失败，打印机状态异常' : '查询成功，收到响应', { responseData, printSuccess: !refusal, errorMessage: refusal ?? '' })
        listener(refusal)
      }),
      // A printer that was switched off has forgotten the label, but would answer the next query as if all were well.
      onLoss(printer, () => {
        isHeard = false
        if (isSent)
          listener(CHECK_LABELS)
      }),
    ]
    return () => stopListening.forEach(stop => stop())
  }

  report('发送数据到打印机设备信息', { ...pace(printer, tunings), timeout: BLE_FIRST_WAIT, result: bytes })
  await sendControlled(bytes, {
    onVerdict,
    async write(label, beforeWrite) {
      await writeSlices(printer, label, BLOCK_QUERY, tunings, async () => {
        beforeWrite()
        // A new link tells nothing until it is asked to.
        isHeard ||= await subscribe(printer)
      })
      isSent = true
    },
    firstWait: BLE_FIRST_WAIT,
    async askStatus() {
      await subscribe(printer)
      isAsked = true
      await sendData(printer, [], tunings, REALTIME_QUERY)
    },
    timedOut: () => report('查询超时，打印可能失败', { timeout: BLE_FIRST_WAIT }),
  })
}

export function sendDataByAndrGPControl(bytes: number[], tunings: PrintTunings) {
  let isAsked = false
  return sendControlled(bytes, {
    onVerdict: listener => onGprinterReply((reply) => {
      const value = dataOf(reply)?.value ?? []
      if (reply && Object.keys(reply).length && !isLateStatus(value, isAsked))
        listener(value.length ? refusalOf(value) : '')
    }),
    write: (label, beforeWrite) => sendDataByAndrGP([...label, ...BLOCK_QUERY], beforeWrite),
    firstWait: tunings.statusWait,
    async askStatus() {
      isAsked = true
      if (!(await sendHex(REALTIME_HEX)).success)
        throw new PrinterFault('实时查询失败')
    },
  })
}

import type { LinkOwner } from './link'
import type { Printer, PrintService } from '@/models/print/printer'
import { reactive, ref, shallowRef } from 'vue'
import { requests } from '@/models/common/latest'
import { defaultServiceIndex } from '@/models/print/printer'
import { confirm, toast, withLoading } from '@/platform/dialogs'
import { ble } from '@/platform/printer'
import { PrinterFault, printerFault } from '@/platform/printer/fault'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { negotiatedMtu } from '../senders'
import { currentTunings } from '../settings'
import { openBleLog } from './bleLog'
import { createBleSearch } from './bleSearch'
import { listPrintServices, negotiateMtu } from './bleSetup'
import { askBluetoothPermissions, askForChoice } from './link'

const FAILED = '蓝牙设备连接失败,请重试!'
const MOST_ATTEMPTS = 5

/** The link to a Bluetooth Low Energy printer. A printer can print once one of its services is chosen. */
export function createBleLink(owner: LinkOwner) {
  const current = shallowRef(store.blueToothDev)
  const services = ref<PrintService[]>([])
  const { log, close: closeLog } = openBleLog(() => current.value)
  const finder = createBleSearch(log)
  let linked = false
  /** True from the connection until the user ends it: a lost link is restored meanwhile. */
  let kept = false
  let ended = false
  let restoring = false
  let attempts = 0
  let reconnecting = false
  let lostAgain = false
  /** The latest attempt to connect. */
  let trying: Promise<unknown> = Promise.resolve()
  const newAttempt = requests()

  const stopListening = [
    ble.onLinkChange(linkChanged),
    ble.onValue(bytes => log('onBLECharacteristicValueChange characteristic', String.fromCharCode(...bytes))),
  ]

  const usedService = () => ofPhone.printerService(current.value?.name)
  const rememberedIndex = () => usedService().read() || 0
  const isGprinter = () => !!current.value?.name.includes('GP')

  function search() {
    newAttempt()
    attempts = 0
    kept = linked = restoring = false
    if (!current.value?.serviceId)
      forget()
    return finder.search()
  }

  /** Covers the screen only while the user waits for it: the app also tries by itself, and the printer may be switched off. */
  const inSight = <T>(work: () => Promise<T>) => withLoading('正在连接蓝牙设备...', work)

  const connect = (printer: Printer) => inSight(() => attempt(printer))

  function attempt(printer: Printer): Promise<boolean> {
    const reached = reach(printer)
    trying = reached
    return reached
  }

  async function reach({ name, deviceId }: Printer): Promise<boolean> {
    const isLatest = newAttempt()
    try {
      await ble.openAdapter()
      if (!linked || deviceId !== current.value?.deviceId)
        await ble.connect(deviceId)
      if (ended)
        await ble.disconnect(deviceId)
      if (!isLatest())
        return false
      take({ name, deviceId })
      finder.stopSearch()
      negotiateMtu(deviceId, log)
      const found = await listPrintServices(deviceId, log)
      if (!linked)
        throw new PrinterFault('连接已断开')
      if (isLatest())
        services.value = found
      return isLatest()
    }
    catch (error) {
      log(FAILED, printerFault(error).detail)
      if (isLatest()) {
        lostAgain = true
        toast(FAILED)
      }
      return false
    }
  }

  /** Makes a printer the current one. A new one starts without a service, and the former one is disconnected. */
  function take(printer: Printer) {
    const former = current.value
    services.value = []
    kept = linked = true
    attempts = 0
    if (former?.deviceId === printer.deviceId)
      return
    current.value = printer
    if (former) {
      ble.disconnect(former.deviceId).catch(printerFault)
      owner.submit(undefined)
    }
  }

  function chooseService(index: number) {
    const noticeCharacteristicIds = services.value.filter(({ properties }) => properties.notify).map(({ characteristicId }) => characteristicId)
    const printer = { ...current.value!, ...services.value[index], noticeCharacteristicIds }
    current.value = printer
    usedService().write(index)
    ofPhone.printer.write(printer)
    toast('蓝牙设备连接成功!')
    log('蓝牙设备连接成功', { printer, index })
    owner.submit(printer)
  }

  async function confirmChoice() {
    if (current.value?.serviceId)
      return linked ? owner.submit(current.value) : inSight(() => restore(current.value))
    if (!current.value)
      return askForChoice(finder.devices.value)
    if (!services.value.length)
      return toast(FAILED)
    const needsAnswers = isGprinter() && (store.printParams?.enableControl === true || currentTunings().control)
    chooseService(defaultServiceIndex(services.value, rememberedIndex(), needsAnswers))
  }

  async function restore(printer?: Printer) {
    if (!printer?.deviceId || linked || restoring)
      return
    restoring = true
    current.value = printer
    if (await attempt(printer))
      owner.submit(printer)
    else if (!linked && !ended)
      owner.missed()
    restoring = false
  }

  /** The current printer's services as the user may choose among them. */
  function serviceTags() {
    const onlyAnswering = currentTunings().control && isGprinter()
    const used = current.value
    return services.value
      .map(({ serviceId, characteristicId, properties }, index) => ({
        index,
        answers: !!properties.notify,
        chosen: used?.serviceId ? serviceId === used.serviceId && characteristicId === used.characteristicId : index === rememberedIndex(),
      }))
      .filter(({ answers }) => answers || !onlyAnswering)
  }

  function linkChanged({ deviceId, connected }: { deviceId: string, connected: boolean }) {
    const mobile = store.userInfo?.mobile
    negotiatedMtu.delete(deviceId)
    log(`设备 ${deviceId} 连接状态改变了, 状态: ${connected}`, mobile)
    ble.signalStrength(deviceId).then(({ RSSI }) => log(`设备 ${deviceId} 信号强度:`, { RSSI, mobile }), printerFault)
    if (deviceId !== current.value?.deviceId)
      return
    linked = connected
    owner.linkChanged(connected)
    if (connected)
      attempts = 0
    else if (!current.value.serviceId)
      forget()
    else if (kept)
      reconnect()
  }

  /** A printer without a service can't print yet: once its link is lost, it has to be chosen anew. */
  function forget() {
    current.value = undefined
    services.value = []
  }

  /** One attempt for each loss, and for each attempt that has failed. */
  async function reconnect() {
    lostAgain = true
    if (reconnecting)
      return
    reconnecting = true
    while (isWanted() && await mayTry())
      await (trying = tryAgain(current.value!))
    reconnecting = false
  }

  async function tryAgain(printer: Printer) {
    log(`设备 ${printer.deviceId} 开始第${attempts++}次尝试重新连接:`)
    log('蓝牙设备手动断开连接结果：', await ble.disconnect(printer.deviceId).catch(printerFault))
    lostAgain = false
    await attempt(printer)
  }

  function isWanted() {
    return lostAgain && kept && !linked
  }

  async function mayTry() {
    if (attempts < MOST_ATTEMPTS)
      return true
    const again = await confirm('', { title: '蓝牙设备已断开，是否重连！' })
    if (again)
      attempts = 0
    return again && isWanted()
  }

  /** Connects the printer that the connector bar shows, unless that is under way: it couldn't be reached, or a search has dropped the link. */
  async function reconnectShown() {
    if (current.value?.serviceId && !linked && !reconnecting)
      await restore(current.value)
  }

  /** For a label: waits for a lost link that is being made again, or makes it. */
  async function ready() {
    await trying
    await reconnectShown()
  }

  function closed() {
    if (finder.searching.value)
      finder.stopSearch()
    reconnectShown()
  }

  function end() {
    ended = true
    kept = false
    newAttempt()
    stopListening.forEach(stop => stop())
    if (finder.searching.value)
      finder.stopSearch()
    if (current.value) {
      ble.disconnect(current.value.deviceId).catch(printerFault)
      log('蓝牙设备已经断开连接')
    }
    closeLog()
  }

  return reactive({
    type: 'other' as const,
    ...finder,
    current,
    opened: askBluetoothPermissions,
    closed,
    search,
    connect,
    serviceTags,
    chooseService,
    confirmChoice,
    restore,
    ready,
    end,
  })
}

export type BleLink = ReturnType<typeof createBleLink>

import type { LinkOwner } from './link'
import type { Printer } from '@/models/print/printer'
import type { GprinterEntry } from '@/platform/printer/plugins'
import { reactive, ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { gprinter } from '@/platform/printer'
import { printerFault } from '@/platform/printer/fault'
import { store } from '@/store'
import { checkPrinterStatusBySdk } from '../control'
import { gprinterSending } from '../senders'
import { currentTunings } from '../settings'
import { askForChoice, tellPluginMissing } from './link'

const SERIAL_PORT_PROFILE = '00001101-0000-1000-8000-00805f9b34fb'
/** A printer that is asked for its status answers at once: a label is held up no longer than this by one that doesn't. */
const STATUS_WAIT = 3000

/** The plug-in tells the printer's answers to one listener only, so a label also waits for the check of a page that has closed. */
let checking: Promise<void> | undefined

const asPrinter = (entry: GprinterEntry): Printer => ({ ...entry, name: entry.name ?? '', deviceId: entry.address ?? '' })

/** The link through Gprinter's plug-in, which keeps its connection when the page ends. */
export function createGprinterLink(owner: LinkOwner) {
  const current = shallowRef(store.blueToothDev)
  const devices = ref<Printer[]>([])
  const searching = ref(false)
  /** Undefined until it has been checked. */
  let linked: boolean | undefined

  const isConnected = () => !!gprinter?.isConnected()?.success
  const tellError = (text = '') => toast(text, { icon: 'error' })

  function opened() {
    if (!gprinter)
      return tellPluginMissing()
    gprinter.hasPermission(({ success, msg }) => success ? checkSwitchedOn() : tellError(msg))
  }

  function checkSwitchedOn() {
    gprinter?.isOpen(({ success, msg }) => {
      if (success)
        return
      searching.value = false
      tellError(msg)
    })
  }

  function search() {
    if (!gprinter)
      return tellPluginMissing()
    searching.value = true
    devices.value = []
    gprinter.searchBT(({ success, data }) => {
      if (!success)
        stopSearch()
      else if (data?.address && data.name && !devices.value.some(({ deviceId }) => deviceId === data.address))
        devices.value.push(asPrinter(data))
    })
  }

  function stopSearch() {
    searching.value = false
    gprinter?.stopSearch()
  }

  function connect(printer: Printer) {
    if (!gprinter)
      return tellPluginMissing()
    gprinter.connect({ MACAddress: printer.deviceId, uuid: SERIAL_PORT_PROFILE, sleepTime: 50 }, ({ success }) => {
      if (!success)
        return tellError('蓝牙连接失败')
      current.value = { ...printer }
      linked = true
      gprinterSending.failed = false
      stopSearch()
      toast('蓝牙连接成功', { icon: 'success' })
      owner.submit(current.value)
    }, news => console.log('佳博打印机', news))
  }

  function confirmChoice() {
    if (!current.value)
      askForChoice(devices.value)
    // A printer that hasn't answered the check by now is gone.
    else if (isConnected() && linked !== false && !checking)
      owner.submit(current.value)
    else
      connect(current.value)
  }

  /** The plug-in doesn't tell which printer it is connected to; if the app has forgotten it too, the first bonded one is assumed. */
  function restore() {
    if (!isConnected() || store.blueToothDev)
      return
    gprinter?.listBondedBT(({ success, data }) => {
      if (!success)
        return
      const bonded = data?.find(({ name }) => name?.includes('GP'))
      current.value = bonded && asPrinter(bonded)
      owner.submit(current.value)
    })
  }

  /** Whether the printer can be reached. One that confirms its labels is asked itself, as the plug-in may go on calling a lost link connected. */
  async function isInReach(): Promise<boolean> {
    const tunings = currentTunings()
    if (tunings.control)
      return !!await checkPrinterStatusBySdk({ ...tunings, statusWait: STATUS_WAIT }).catch(error => void printerFault(error))
    const connected = isConnected()
    // Once the plug-in has noticed the loss itself, it can be believed again.
    gprinterSending.failed &&= connected
    return connected && !gprinterSending.failed
  }

  async function findOut() {
    const printer = current.value
    if (!printer)
      return
    const inReach = await isInReach()
    // Meanwhile a printer may have been connected, or the page closed.
    if (printer !== current.value || inReach === linked)
      return
    linked = inReach
    if (linked)
      owner.linkChanged(true)
    else
      owner.missed()
  }

  function check() {
    checking ??= findOut().finally(() => checking = undefined)
  }

  function closed() {
    if (searching.value)
      stopSearch()
  }

  function end() {
    closed()
    current.value = undefined
  }

  function disconnect() {
    gprinter?.disconnectAll(answer => console.log('佳博打印机已断开', answer))
  }

  return reactive({
    type: 'GP' as const,
    current,
    devices,
    searching,
    opened,
    closed,
    search,
    stopSearch,
    connect,
    confirmChoice,
    restore,
    check,
    ready: () => checking,
    disconnect,
    end,
  })
}

export type GprinterLink = ReturnType<typeof createGprinterLink>

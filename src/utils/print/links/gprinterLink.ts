import type { LinkOwner } from './link'
import type { Printer } from '@/models/print/printer'
import type { GprinterEntry } from '@/platform/printer/plugins'
import { reactive, ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { gprinter } from '@/platform/printer'
import { store } from '@/store'
import { askForChoice, tellPluginMissing } from './link'

const SERIAL_PORT_PROFILE = '00001101-0000-1000-8000-00805f9b34fb'

const asPrinter = (entry: GprinterEntry): Printer => ({ ...entry, name: entry.name ?? '', deviceId: entry.address ?? '' })

/** The link through Gprinter's plug-in, which keeps its connection when the page ends. */
export function createGprinterLink(owner: LinkOwner) {
  const current = shallowRef(store.blueToothDev)
  const devices = ref<Printer[]>([])
  const searching = ref(false)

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
      stopSearch()
      toast('蓝牙连接成功', { icon: 'success' })
      owner.submit(current.value)
    }, news => console.log('佳博打印机', news))
  }

  function confirmChoice() {
    if (!current.value)
      askForChoice(devices.value)
    else if (isConnected())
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

  function closed() {
    if (searching.value)
      stopSearch()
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
    disconnect,
    end: closed,
  })
}

export type GprinterLink = ReturnType<typeof createGprinterLink>

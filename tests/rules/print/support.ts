/** The app's printing against the simulated printer, on a clock that the test turns. */
import type { PrinterType } from '@/models/print/printer'
import { afterEach, beforeEach, vi } from 'vitest'
import { effectScope } from 'vue'
import { usePrintRun } from '@/mixins/print/usePrintRun'
import { standIn } from '@/platform/printer'
import { $storeAccess } from '@/store'
import { appData } from '@/utils/device/version'
import { changePrinterType, holdLink, link } from '@/utils/print/connection'

export const { machine, ble, gprinter, velmor } = standIn!

export const pass = (ms = 60_000) => vi.advanceTimersByTimeAsync(ms)

export async function finished<T>(work: Promise<T>): Promise<T> {
  await pass()
  return work
}

export const toasts = () => vi.mocked(uni.showToast).mock.calls.map(([options]) => options?.title)
export const dialogs = () => vi.mocked(uni.showModal).mock.calls.map(([options]) => [options?.title, options?.content].filter(Boolean).join(' '))

let page = effectScope()
let letGo = () => {}

/** Closes the page that holds the link, and opens the next. */
export function nextPage() {
  page.stop()
  letGo()
  page = effectScope()
  letGo = holdLink({ taken: () => link.value?.closed(), linkChanged() {} })
}

/** The print run of the open page. */
export const pageRun: typeof usePrintRun = host => page.run(() => usePrintRun(host))!

export function linkOf<Type extends PrinterType>(_type: Type) {
  return link.value as Extract<typeof link.value, { type: Type }>
}

/** Searches, and taps the printer of this name; without one, the first. */
export async function tapPrinter(name?: string) {
  const current = link.value!
  current.search()
  await pass(1000)
  current.connect(current.devices.find(device => !name || device.name === name)!)
  await pass(3000)
}

export async function connect(type: PrinterType, name?: string) {
  changePrinterType(type)
  await tapPrinter(name)
  link.value!.confirmChoice()
  link.value!.closed()
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 16))
  Object.assign(uni, {
    getSystemInfoSync: () => ({ osName: 'android' }),
    ...Object.fromEntries(['$on', '$off', 'request', 'showToast', 'showLoading', 'hideLoading'].map(name => [name, vi.fn()])),
    showModal: vi.fn(({ complete }: UniApp.ShowModalOptions) => complete?.({})),
  })
  appData.subVersion = { enableControl: true, mtu: 128 }
  $storeAccess('printParams', undefined)
  machine.printed = []
  machine.power(true)
  machine.loadPaper()
  nextPage()
})

afterEach(async () => {
  changePrinterType('other')
  await pass()
  vi.restoreAllMocks()
})

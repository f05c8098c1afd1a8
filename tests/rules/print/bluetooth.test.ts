/** Printing over a phone's own Bluetooth instead of the demo's. */
import type { Sheet } from '@/platform/printer/demo/reader'
import vm from 'node:vm'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { REALTIME_QUERY } from '@/models/print/status'
import { getPrintDataByModel } from '@/models/print/templates'
import { phoneCentral } from '@/platform/printer/ble'
import { $storeAccess, store } from '@/store'
import { restoreLink } from '@/utils/print/connection'
import { printSingleLabel } from '@/utils/print/labels'
import { testPrintTsplCode } from '@/utils/print/pipeline'
import { createBluetooth } from '../../phone/bluetooth'
import { job, order, sheetsOf } from './labels'
import { ble, connect, finished, linkOf, nextPage, pass, tapPrinter, toasts } from './support'
import '../fakeUni'

type Bluetooth = ReturnType<typeof createBluetooth>

function usePhone(system: 'Android' | 'iOS', settings: Partial<Bluetooth> = {}) {
  const bluetooth = Object.assign(createBluetooth({ system, run: vm.runInThisContext, after: (wait, work) => setTimeout(work, wait) }), settings)
  const calls = Object.entries(bluetooth.plus.bluetooth).map(([name, call]) => [name, name.startsWith('on')
    ? call
    : (options: any) => call({
        ...options,
        fail: ({ code, message }: any) => options.fail({ code, errMsg: `${name}:fail ${message}` }),
      })])
  Object.assign(uni, { getSystemInfoSync: () => ({ osName: system.toLowerCase() }), ...Object.fromEntries(calls) })
  Object.assign(ble, phoneCentral())
  nextPage()
  return bluetooth
}

const statusQueries = ({ printer }: Bluetooth) => vi.mocked(printer.take).mock.calls.filter(([bytes]) => String(bytes) === String(REALTIME_QUERY))

const printOne = () => testPrintTsplCode(store.blueToothDev!, order)

/** What stands on each label, but for the time of printing. */
const content = (sheets: Sheet[]) => sheets.map(({ marks }) => marks.filter(mark => !JSON.stringify(mark).includes('打印：')))
const label = getPrintDataByModel(order, { paperSize: undefined, model: 'GP-3120TUC' }, job())
const whole = content(sheetsOf(label))

it.each([
  ['Android', { namesMtu: false }, 125],
  ['Android', { namesMtu: true, largestMtu: 100 }, 97],
  ['Android', { largestMtu: 0 }, 20],
  ['Android', { silent: new Set(['setBLEMTU']) }, 20],
  ['iOS', {}, 128],
] as const)('a label arrives whole on %s (%o)', async (system, settings, size) => {
  const { printer } = usePhone(system, settings)
  await connect('other')
  const take = vi.spyOn(printer, 'take')
  expect(await finished(printOne())).toMatchObject({ isSuccess: true })
  expect(content(printer.printed)).toEqual(whole)
  expect(Math.max(...take.mock.calls.map(([bytes]) => bytes.length))).toBe(size)
})

/** Switches the printer off for a second when it has taken so many pieces, so many times. */
function interrupt({ printer }: Bluetooth, pieces: number, times = 1) {
  const { take } = printer
  let taken = 0
  vi.spyOn(printer, 'take').mockImplementation((bytes) => {
    take(bytes)
    if (++taken % pieces || taken > pieces * times)
      return
    printer.power(false)
    setTimeout(printer.power, 1000, true)
  })
}

it.each([true, false])('a label comes out whole though the printer was switched off in the middle of it (confirmed: %s)', async (enableControl) => {
  const phone = usePhone('Android', { largestMtu: 0 })
  await connect('other')
  $storeAccess('printParams', { enableControl, printDelayValue: 1 })
  interrupt(phone, 9)
  expect(await finished(printOne())).toMatchObject({ isSuccess: true })
  expect(content(phone.printer.printed)).toEqual(whole)
  // The printer's answer is heard over the new link too: its status is asked for before the label only.
  expect(statusQueries(phone)).toHaveLength(Number(enableControl))
})

it('a printer is heard though the phone dropped the request that followed the connection', async () => {
  const phone = usePhone('Android')
  vi.spyOn(ble, 'notify').mockResolvedValueOnce({})
  await connect('other')
  vi.spyOn(phone.printer, 'take')
  expect(await finished(printOne())).toMatchObject({ isSuccess: true })
  expect(statusQueries(phone)).toHaveLength(1)
})

it('a printer that is out of paper is heard though its link is slow', async () => {
  const { printer } = usePhone('Android')
  await connect('other')
  printer.loadPaper(0)
  expect(await finished(printOne())).toMatchObject({ responseBody: '打印机状态异常: 打印机缺纸' })
})

it('a label that has to be confirmed fails at once without a link', async () => {
  const { printer } = usePhone('Android')
  await connect('other')
  printer.power(false)
  await pass(1000)
  const result = printOne()
  await pass(1000)
  expect(await Promise.race([result, undefined])).toMatchObject({ responseBody: '打印机状态异常: 打印机未连接，请重新连接打印机' })
})

it('a label survives a write that the lost link never answers', async () => {
  const phone = usePhone('Android', { largestMtu: 0 })
  await connect('other')
  interrupt(phone, 9)
  const { write } = ble
  const unanswered = vi.fn(() => new Promise(() => {}))
  vi.spyOn(ble, 'write').mockImplementation((...sent) => write(...sent).catch(error => unanswered.mock.calls.length ? Promise.reject(error) : unanswered()))
  expect(await finished(printOne())).toMatchObject({ isSuccess: true })
  expect(unanswered).toHaveBeenCalled()
})

it('a label that waited for its printer is printed once that is back', async () => {
  const { printer } = usePhone('Android')
  await connect('other')
  printer.power(false)
  await pass(1000)
  printer.power(true)
  await finished(printSingleLabel({ ...order, proExtEntities: [] }))
  expect([toasts().at(-1), printer.printed.length]).toEqual(['打印成功！', 1])
})

it('a label fails when its link breaks again and again', async () => {
  const phone = usePhone('Android', { largestMtu: 0 })
  await connect('other')
  interrupt(phone, 9, Infinity)
  expect(await finished(printOne())).toMatchObject({ isSuccess: false, responseBody: '打印机状态异常: 打印机未连接，请重新连接打印机' })
})

it('a label whose printer was switched off before its answer is left to the user', async () => {
  const phone = usePhone('Android')
  await connect('other')
  interrupt(phone, 1 + Math.ceil(label.length / 125))
  expect(await finished(printOne())).toMatchObject({ isSuccess: false, responseBody: '打印机状态异常: 打印机连接已断开，请核对最近的标签' })
})

it('a printer that was off for half a minute is connected again by itself', async () => {
  const { printer } = usePhone('Android')
  await connect('other')
  printer.power(false)
  await pass(30_000)
  printer.power(true)
  await pass(5000)
  expect(printer.peer).toBeDefined()
})

describe('an iPhone', () => {
  const isSearching = async () => {
    const state = ble.adapterState()
    await pass(100)
    return (await state).discovering
  }

  beforeEach(async () => {
    usePhone('iOS')
    await connect('other')
    $storeAccess('blueToothDev', undefined)
  })

  it('finds the printer of an earlier run', async () => {
    usePhone('iOS')
    await finished(restoreLink(true))
    expect(store.blueToothDev?.name).toBe('GP-3120TUC')
    expect(await finished(printOne())).toMatchObject({ isSuccess: true })
    expect(await isSearching()).toBe(false)
  })

  it('ends its search when the printer is off', async () => {
    const { printer } = usePhone('iOS')
    printer.power(false)
    await finished(restoreLink(true))
    expect([store.blueToothDev, toasts().at(-1), await isSearching()]).toEqual([undefined, '蓝牙设备连接失败,请重试!', false])
  })

  it('finds the printer also for the next page, when the first is left during its search', async () => {
    const { printer } = usePhone('iOS')
    printer.power(false)
    restoreLink(true)
    await pass(3000)
    printer.power(true)
    nextPage()
    await finished(restoreLink(true))
    expect(store.blueToothDev?.name).toBe('GP-3120TUC')
  })

  it('lets the user\'s own search go on', async () => {
    const { printer } = usePhone('iOS')
    printer.power(false)
    restoreLink(true)
    await pass(3000)
    linkOf('other').search()
    await pass(20_000)
    expect(await isSearching()).toBe(true)
    printer.power(true)
    await tapPrinter()
    linkOf('other').confirmChoice()
    expect(store.blueToothDev?.name).toBe('GP-3120TUC')
  })
})

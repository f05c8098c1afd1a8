import { describe, expect, it, vi } from 'vitest'
import { couldBePrinter } from '@/models/print/printer'
import { phoneCentral } from '@/platform/printer/ble'
import { $storeAccess, store } from '@/store'
import { appData } from '@/utils/device/version'
import { changePrinterType, checkGprinterLink, checkVelmorConnection, isLinked, restoreLink } from '@/utils/print/connection'
import { printSingleLabel } from '@/utils/print/labels'
import { ble, connect, dialogs, finished, gprinter, linkOf, machine, nextPage, pass, tapPrinter, toasts, velmor } from './support'
import '../fakeUni'

const linkedTo = () => machine.peer?.name

describe('over Bluetooth Low Energy', () => {
  it('lists only what could be a printer', () => {
    expect(['', '未知设备', '8812', 'AA:BB:CC', 'BT:01', 'DL-720W'].filter(couldBePrinter)).toEqual(['BT:01', 'DL-720W'])
  })

  it('chooses a service for each printer: one that can confirm labels where that is asked for, else the one used before', async () => {
    await connect('other', 'GP-3120TUC')
    expect(store.blueToothDev).toMatchObject({ characteristicId: 'BEF8', noticeCharacteristicIds: ['BEF8'] })
    expect(linkOf('other').serviceTags()).toHaveLength(1)

    await tapPrinter('DL-720W')
    expect(store.blueToothDev).toBeUndefined()
    linkOf('other').confirmChoice()
    expect(store.blueToothDev).toMatchObject({ name: 'DL-720W', serviceId: '18F0-DC:0D:30:00:00:03', characteristicId: '2AF1' })
    linkOf('other').chooseService(1)
    await connect('other', 'DL-720W')
    expect(store.blueToothDev?.characteristicId).toBe('BEF8')
  })

  it('forgets a printer whose link is lost before it has a service', async () => {
    changePrinterType('other')
    for (const lose of [machine.dropLink, () => linkOf('other').search()]) {
      await tapPrinter()
      expect(linkOf('other').serviceTags()).not.toEqual([])
      lose()
      await pass(1000)
      linkOf('other').confirmChoice()
      expect([linkOf('other').current, store.blueToothDev]).toEqual([undefined, undefined])
    }
  })

  it('takes the link up after every loss, and asks after five attempts', async () => {
    await connect('other')
    for (let loss = 0; loss < 7; loss++) {
      machine.dropLink()
      await pass(3000)
      expect(linkedTo()).toBe('GP-3120TUC')
    }
    const attempts = vi.spyOn(ble, 'connect')
    machine.power(false)
    await pass()
    expect([attempts.mock.calls.length, dialogs()]).toEqual([5, ['蓝牙设备已断开，是否重连！']])
  })

  it('never covers the page for a printer that is switched off, and another one can take its place', async () => {
    await connect('other', 'DL-720W')
    nextPage()
    Object.assign(uni, { createBLEConnection() {} })
    vi.spyOn(ble, 'connect').mockImplementationOnce(phoneCentral().connect)
    vi.mocked(uni.showLoading).mockClear()
    const restored = restoreLink(true)
    await pass(5000)
    expect(uni.showLoading).not.toHaveBeenCalled()
    await tapPrinter('N31BT')
    linkOf('other').confirmChoice()
    await finished(restored)
    expect([linkedTo(), store.blueToothDev?.name, toasts().at(-1)]).toEqual(['N31BT', 'N31BT', '蓝牙设备连接成功!'])
  })

  it('gives the link back after a search that chose nothing', async () => {
    await connect('other')
    await finished(linkOf('other').search())
    expect(linkedTo()).toBeUndefined()
    linkOf('other').closed()
    await pass()
    expect(linkedTo()).toBe('GP-3120TUC')
  })
})

describe('the native plug-in', () => {
  it('reconnects ever more slowly, in one loop', async () => {
    await connect('velmor')
    const times: number[] = []
    vi.spyOn(velmor, 'connectPrinter').mockImplementation(({ fail }) => {
      times.push(Date.now())
      fail?.({})
    })
    machine.dropLink()
    await checkVelmorConnection()
    await pass(71_000)
    expect(times.slice(1).map((time, n) => (time - times[n]) / 1000)).toEqual([2, 2, 2, 5, 5, 5, 5, 5, 5, 5, 15, 15])
  })

  it('stays away after "停止搜索" until the next connection', async () => {
    await connect('velmor')
    linkOf('velmor').stopSearch()
    machine.dropLink()
    await pass()
    expect(linkedTo()).toBeUndefined()
    await tapPrinter()
    machine.dropLink()
    await pass()
    expect(linkedTo()).toBe('DL-886BW')
  })
})

describe('the plug-in of Gprinter', () => {
  /** What the bar tells after a check. */
  async function seen() {
    checkGprinterLink()
    await pass(6000)
    return isLinked.value
  }

  it.each([
    ['says so', () => {}],
    ['refuses what is sent', () => vi.spyOn(gprinter, 'isConnected').mockReturnValue({ success: true })],
    ['takes what is sent', () => {
      vi.spyOn(gprinter, 'isConnected').mockReturnValue({ success: true })
      vi.spyOn(gprinter, 'sendHexStr').mockImplementationOnce((_, answer) => answer({ success: true }))
    }],
  ])('is asked whether the printer can be reached: while it is off, it %s', async (_, habits) => {
    await connect('GP')
    expect(await seen()).toBe(true)
    machine.power(false)
    habits()
    expect(await seen()).toBe(false)
    machine.power(true)
    linkOf('GP').confirmChoice()
    await pass(1000)
    expect([isLinked.value, linkedTo(), await seen(), dialogs()]).toEqual([true, 'GP-3120', true, []])
  })

  it('sends nothing to a printer that confirms no labels; a label that fails tells', async () => {
    appData.subVersion = {}
    await connect('GP')
    const take = vi.spyOn(machine, 'take')
    vi.spyOn(gprinter, 'isConnected').mockReturnValue({ success: true })
    expect([await seen(), take.mock.calls]).toEqual([true, []])
    machine.power(false)
    await finished(printSingleLabel({ productName: '白菜' }))
    expect(await seen()).toBe(false)
  })

  it('is connected anew by "确定" while a check has no answer', async () => {
    await connect('GP')
    vi.spyOn(gprinter, 'isConnected').mockReturnValue({ success: true })
    vi.spyOn(gprinter, 'sendHexStr').mockImplementationOnce((_, answer) => answer({ success: true }))
    machine.power(false)
    machine.power(true)
    checkGprinterLink()
    linkOf('GP').confirmChoice()
    await finished(printSingleLabel({ productName: '白菜' }))
    expect([machine.printed.length, isLinked.value]).toEqual([1, true])
  })

  it('keeps a label\'s answers from the check of a page that has closed', async () => {
    await connect('GP')
    const hear = vi.spyOn(machine.peer!, 'hear').mockReturnValue()
    checkGprinterLink()
    await pass(2950)
    nextPage()
    hear.mockRestore()
    await finished(printSingleLabel({ productName: '白菜' }))
    expect([toasts().at(-1), machine.printed.length]).toEqual(['打印成功！', 1])
  })

  it('lets a label wait for the end of a check', async () => {
    await connect('GP')
    checkGprinterLink()
    await finished(printSingleLabel({ productName: '白菜' }))
    expect([toasts().at(-1), machine.printed.length, isLinked.value]).toEqual(['打印成功！', 1, true])
  })
})

describe('from page to page', () => {
  it.each([['other', 'DL-720W', undefined], ['velmor', 'DL-720W', undefined], ['GP', 'GP-3120TUC', 'GP-3120TUC']] as const)('the printer is the same (%s)', async (type, name, between) => {
    await connect(type, name)
    nextPage()
    await pass()
    expect(linkedTo()).toBe(between)
    expect(isLinked.value).toBeFalsy()
    await finished(restoreLink(false))
    expect([linkedTo(), store.blueToothDev?.name]).toEqual([name, name])
  })

  it.each(['other', 'velmor'] as const)('only the head bar finds the printer of an earlier run (%s)', async (type) => {
    await connect(type, 'DL-720W')
    $storeAccess('blueToothDev', undefined)
    nextPage()
    await finished(restoreLink(false))
    expect(store.blueToothDev).toBeUndefined()
    await finished(restoreLink(true))
    expect([linkedTo(), store.blueToothDev?.name]).toEqual(['DL-720W', 'DL-720W'])
  })

  it.each(['other', 'GP', 'velmor'] as const)('a change of type lets the former printer go (%s)', async (type) => {
    await connect(type)
    changePrinterType(type === 'other' ? 'velmor' : 'other')
    await finished(restoreLink(true))
    expect([linkedTo(), store.blueToothDev, uni.getStorageSync('bluetooth_device')]).toEqual([undefined, undefined, ''])
  })
})

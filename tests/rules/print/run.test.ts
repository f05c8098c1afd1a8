import type { LabelRecord } from '@/models/print/label'
import type { PrintCountEntry } from '@/models/print/result'
import type { Supplier } from '@/models/supplier/supplier'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { CallError } from '@/config/callError'
import { api } from '@/config/http.api'
import { BLOCK_QUERY, REALTIME_QUERY } from '@/models/print/status'
import { asked, nativeFault } from '@/platform/printer/fault'
import { $storeAccess, store } from '@/store'
import { restoreLink } from '@/utils/print/connection'
import { printedLines, printSingleLabel, reportPrinted } from '@/utils/print/labels'
import { testPrintTsplCode } from '@/utils/print/pipeline'
import { forgetSupplier, keepSupplier } from '@/utils/supplier/storedSupplier'
import { order } from './labels'
import { ble, connect, dialogs, finished, gprinter, machine, nextPage, pageRun, pass, toasts, velmor } from './support'
import '../fakeUni'

let reports: PrintCountEntry[][]

beforeEach(() => {
  reports = []
  Object.assign(api, { carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds: async (sent: { printCountList: PrintCountEntry[] }) => reports.push(sent.printCountList) })
})

function line(voucherId: number, changes: LabelRecord = {}): LabelRecord {
  return { ...order, proExtEntities: [], voucherId, productName: `货${voucherId}`, printCount: 1, ...changes }
}

/** The labels that came out, as their products' names; attribute labels have a "+", division pages are told by their bags. */
function printed(): string[] {
  return machine.printed.map(({ marks }) => {
    const text = marks.map(mark => 'content' in mark ? mark.content : '').join()
    return text.match(/\d+ 袋/)?.[0] ?? `${text.match(/货\d/)}${text.includes('生产商') ? '+' : ''}`
  })
}

const reported = () => reports.map(entries => entries.map(({ voucherId, isScatteredRecord }) => `货${voucherId}${isScatteredRecord === 1 ? '+' : ''}`))
const printOne = () => testPrintTsplCode(store.blueToothDev!, order)

describe('a print run', () => {
  it.each(['other', 'GP', 'velmor'] as const)('prints every copy with its attribute label, and reports once (%s)', async (type) => {
    await connect(type)
    const host = { reported: vi.fn() }
    const run = pageRun(host)
    await finished(run.batchPrint(() => [line(1, { printCount: 2, isScattered: true }), line(2, { printCount: 0 }), line(3, { printCount: 2 })]))
    expect(printed()).toEqual(['货1', '货1+', '货1', '货1+', '货2', '货3', '货3'])
    expect(reported()).toEqual([printed()])
    expect(run.progress).toMatchObject({ shown: false, done: 3 })
    expect(host.reported).toHaveBeenCalledOnce()
  })

  it.each(['other', 'GP', 'velmor'] as const)('reports exactly the printed labels when the paper ends (%s)', async (type) => {
    await connect(type)
    const run = pageRun()
    machine.loadPaper(3)
    await finished(run.batchPrint(() => [line(1, { printCount: 2 }), line(2, { printCount: 2 }), line(3)]))
    expect(run.progress).toMatchObject({ shown: true, done: 1, text: '打印机状态异常: 打印机缺纸' })
    expect(toasts()).not.toContain('打印成功！')

    // Still without paper: nothing is printed, and nothing reported.
    await finished(run.batchPrint(() => [line(3)]))
    machine.loadPaper()
    await finished(run.batchPrint(() => [line(2), line(3)]))
    expect(reported()).toEqual([['货1', '货1', '货2'], ['货2', '货3']])
    expect(printed()).toEqual(reported().flat())
  })

  it('leaves its progress closed, unless a label fails', async () => {
    await connect('other')
    const run = pageRun()
    machine.loadPaper(2)
    const batch = run.batchPrint(() => [line(1), line(2), line(3)])
    await pass(50)
    run.progress.shown = false
    while (machine.printed.length < 2)
      await pass(10)
    expect(run.progress).toMatchObject({ shown: false, copy: 0, done: 1 })
    await finished(batch)
    expect(run.progress).toMatchObject({ shown: true, copy: 0, done: 2 })
  })

  it.each([
    ['in the middle of a line', 3, [1, 1, 2]],
    ['between two lines', 2, [1, 1]],
  ])('tells once which line lacks copies when the paper ends %s, also when the report fails', async (_, paper, told) => {
    await connect('other')
    Object.assign(api, { carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds: () => Promise.reject(new CallError({})) })
    const heard = vi.fn()
    const stop = printedLines.add(heard)
    machine.loadPaper(paper)
    await finished(pageRun().batchPrint(() => [line(1, { printCount: 2 }), line(2, { printCount: 2 })]))
    stop()
    expect(heard.mock.calls).toEqual([[told, 2]])
  })

  it('puts a division page before each new norm of a batch, but not before single labels', async () => {
    await connect('other')
    $storeAccess('printParams', { printDivisionPage: true })
    const run = pageRun({ getWaitPrintList: async ([id]) => [line(id, { productNormId: 9 }), line(6)] })
    await finished(run.batchPrint(() => [line(1, { printCount: 2 }), line(2), line(3, { productNormId: 7 }), line(4)]))
    await finished(run.batchPrint(() => [line(1)]))
    await finished(run.singlePrint({ voucherId: 5, printCount: 2 }))
    expect(printed()).toEqual(['3 袋', '货1', '货1', '货2', '1 袋', '货3', '3 袋', '货4', '1 袋', '货1', '货5', '货5'])
    expect(reported().flat()).toHaveLength(8)
  })

  it('lets no second run start, also of another page', async () => {
    await connect('other')
    const first = pageRun().batchPrint(() => [line(1, { printCount: 9 })])
    vi.mocked(uni.showToast).mockClear()
    pageRun().batchPrint(() => [line(2)])
    await pass(600)
    pageRun().singlePrint({ voucherId: 2 })
    printSingleLabel(line(3))
    expect(toasts()).toEqual(['上一张标签还在打印，请稍后重试', '上一张标签还在打印，请稍后重试'])
    await finished(first)
    expect(reported()).toEqual([Array.from({ length: 9 }).fill('货1')])
  })

  it('prints once for a double tap, also when the printer is done before the second one', async () => {
    await connect('velmor')
    const run = pageRun({ getWaitPrintList: async ([id]) => [line(id)] })
    for (const print of [() => run.batchPrint(() => [line(1)]), () => run.singlePrint({ voucherId: 2, printCount: 1 })]) {
      print()
      await pass(300)
      print()
      await pass()
    }
    expect(printed()).toEqual(['货1', '货2'])
  })

  it('is over once its labels are out, however long their report takes', async () => {
    await connect('other')
    Object.assign(api, { carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds: () => new Promise(() => {}) })
    vi.mocked(uni.showToast).mockClear()
    for (const print of [() => pageRun().batchPrint(() => [line(1)]), () => printSingleLabel(line(2), { printed: entry => reportPrinted([entry]) }), () => printSingleLabel(line(3))]) {
      print()
      await pass()
    }
    expect([printed(), toasts()]).toEqual([['货1', '货2', '货3'], ['打印成功！', '打印成功！', '打印成功！']])
  })

  it.each(['other', 'GP', 'velmor'] as const)('goes on when its page is left, and the next page shows it and hears of its report (%s)', async (type) => {
    await connect(type)
    vi.mocked(uni.showLoading).mockClear()
    const left = { reported: vi.fn() }
    const first = pageRun(left).batchPrint(() => [line(1), line(2), line(3)])
    await pass(150)
    nextPage()
    const host = { reported: vi.fn() }
    const run = pageRun(host)
    expect(run.progress).toMatchObject({ shown: true, total: 3 })
    await finished(first)
    expect([printed(), reported()]).toEqual([['货1', '货2', '货3'], [['货1', '货2', '货3']]])
    expect([left.reported.mock.calls.length, host.reported.mock.calls.length, run.progress.shown]).toEqual([0, 1, false])
    expect(uni.showLoading).not.toHaveBeenCalled()
  })

  // After 3 s the run is over: a phone may notice only then that the printer was switched off.
  it.each([
    ['DL-720W', 100, ['打印机连接已断开，请核对最近的标签']],
    ['DL-720W', 3000, ['打印机连接已断开，请核对最近的标签']],
    ['GP-3120TUC', 100, []],
  ])('has the labels checked after a loss of the link, unless the printer confirms them (%s, %i ms)', async (name, ms, told) => {
    await connect('other', name)
    const run = pageRun().batchPrint(() => [line(1), line(2), line(3)])
    while (!machine.printed.length)
      await pass(10)
    await pass(ms)
    machine.dropLink()
    await finished(run)
    expect(dialogs()).toEqual(told)
  })

  it('ends with its user, and nobody else reports it', async () => {
    await connect('other')
    const left = pageRun().batchPrint(() => [line(1), line(2), line(3)])
    await pass(150)
    $storeAccess('userInfo', { userCode: 'next' })
    await finished(left)
    expect([printed(), reported()]).toEqual([['货1'], []])
  })

  it('prints every label as its supplier\'s, also when their workspace is left', async () => {
    await connect('other')
    keepSupplier({ id: 1, state: 1, supplierType: '4' } as Supplier)
    const run = pageRun().batchPrint(() => [line(1), line(1)])
    await pass(150)
    forgetSupplier()
    await finished(run)
    const [first, second] = machine.printed.map(({ marks }) => marks.filter(mark => !JSON.stringify(mark).includes('打印：')))
    expect(second).toEqual(first)
  })

  it.each([0, 60_000])('prints although the printer is switched on only %i ms after the page has opened', async (ms) => {
    await connect('other')
    nextPage()
    machine.power(false)
    restoreLink(true)
    await pass(ms)
    machine.power(true)
    await finished(printSingleLabel(line(1)))
    expect(printed()).toEqual(['货1'])
  })

  // After a minute, the user has been asked whether to connect it again, and has declined.
  it.each([['other', 0], ['other', 60_000], ['velmor', 0], ['velmor', 60_000]] as const)('prints although the printer has just been off (%s, %i ms)', async (type, ms) => {
    await connect(type)
    machine.power(false)
    await pass(ms)
    machine.power(true)
    await finished(printSingleLabel(line(1)))
    expect(printed()).toEqual(['货1'])
  })

  it.each(['other', 'GP', 'velmor'] as const)('fails the label whose write is never answered, sends it no second time, and lets the next run start (%s)', async (type) => {
    await connect(type)
    const run = pageRun()
    await finished(run.batchPrint(() => [line(1)]))
    const silent = [vi.spyOn(ble, 'write').mockImplementation(() => asked(() => {})), vi.spyOn(gprinter, 'sendHexStr').mockReturnValue(), vi.spyOn(velmor, 'sendPrintData').mockReturnValue()]
    await finished(run.batchPrint(() => [line(2), line(3)]))
    expect(run.progress.text).toBe('打印机状态异常: 超时未收到响应')
    expect(silent.map(({ mock }) => mock.calls.length).sort()).toEqual([0, 0, 1])
    silent.forEach(spy => spy.mockRestore())
    await finished(run.batchPrint(() => [line(4)]))
    expect([printed(), reported()]).toEqual([['货1', '货4'], [['货1'], ['货4']]])
  })

  it('asks for copies before it asks for a printer', async () => {
    const run = pageRun({ getWaitPrintList: async ([id]) => id ? [line(id)] : [] })
    for (const row of [{ voucherId: 0 }, { voucherId: 1, printCount: 0 }, { voucherId: 1, printCount: 1 }])
      await finished(run.singlePrint(row))
    expect(toasts()).toEqual(['未获取到打印数据！', '打印份数必须大于0！', '请先连接蓝牙打印机'])
  })

  it('tells why a single label failed, and doesn\'t call it printed', async () => {
    await connect('GP')
    machine.dropLink()
    const after = { printed: vi.fn(), failed: vi.fn() }
    await finished(printSingleLabel(line(1), after))
    expect([toasts().at(-1), after.printed.mock.calls.length, after.failed.mock.calls.length]).toEqual(['打印机状态异常: 打印机未连接', 0, 1])
  })

  it('prints through the plug-in that has connected the printer, whatever its name', async () => {
    vi.spyOn(gprinter, 'searchBT').mockImplementation(answer => answer({ success: true, data: { name: 'Printer_3A1F', address: '00:1B:35:00:00:01' } }))
    await connect('GP')
    expect(await finished(printOne())).toMatchObject({ responseBody: '打印成功' })
  })

  it('keeps the plug-in\'s own errors for the log', async () => {
    await connect('GP')
    vi.spyOn(gprinter, 'sendHexStr').mockImplementationOnce((_, answer) => answer({ success: false, msg: 'socket closed' }))
    expect(await finished(printOne())).toMatchObject({ responseBody: '打印机状态异常: 发送查询指令失败: 未知错误', detail: 'socket closed' })
    vi.spyOn(gprinter, 'registerReceivedCallback').mockImplementationOnce(() => {
      throw new Error('null object reference')
    })
    expect(await finished(printOne())).toMatchObject({ responseBody: '打印机状态异常: 打印失败', detail: '注册接收回调失败: Error: null object reference' })
  })

  it('fails the label whose template fails, and reports those before it', async () => {
    await connect('other')
    await finished(pageRun().batchPrint(() => [line(1), line(2, { routeName: 7 as never }), line(3)]))
    expect(reported()).toEqual([['货1']])
  })
})

describe('sending over Bluetooth Low Energy', () => {
  it('keeps a slice within what the link agreed on', async () => {
    await connect('other', 'DL-720W')
    const write = vi.spyOn(ble, 'write')
    await finished(printOne())
    expect(write.mock.calls[0][1]).toHaveLength(97)
  })

  it('sends a label anew when a dropped link is back', async () => {
    await connect('other', 'DL-720W')
    await finished(printOne())
    const result = printOne()
    await pass(70)
    machine.dropLink()
    expect((await finished(result)).isSuccess).toBe(true)
    const [whole, resumed] = machine.printed.map(({ marks }) => marks.filter(mark => !JSON.stringify(mark).includes('打印：')))
    expect(resumed).toEqual(whole)
  })

  it('doesn\'t print a label twice whose link breaks with its last bytes', async () => {
    await connect('other', 'DL-720W')
    const { take } = machine
    vi.spyOn(machine, 'take').mockImplementation((bytes) => {
      take(bytes)
      if (machine.printed.length === 1)
        machine.dropLink()
    })
    expect((await finished(printOne())).responseBody).toBe('打印机状态异常: 打印机连接已断开，请核对最近的标签')
    expect(machine.printed).toHaveLength(1)
  })

  it('waits for a printer that can\'t be connected at once', async () => {
    await connect('other', 'DL-720W')
    vi.mocked(uni.showModal).mockImplementation(options => void setTimeout(() => options?.complete?.({ confirm: true }), 2000))
    const result = printOne()
    await pass(70)
    machine.power(false)
    await pass(3000)
    machine.power(true)
    expect((await finished(result)).isSuccess).toBe(true)
  })

  it('gives up at the fiftieth failure in a row', async () => {
    await connect('other', 'DL-720W')
    const write = vi.spyOn(ble, 'write').mockRejectedValue(nativeFault('writeBLECharacteristicValue:fail no connection', 10006))
    const result = printOne()
    await pass(20 + 22_049)
    expect(write).toHaveBeenCalledTimes(49)
    expect(await finished(result)).toMatchObject({ isSuccess: false, responseBody: '打印机状态异常: 打印机未连接，请重新连接打印机', detail: 'writeBLECharacteristicValue:fail no connection' })
    expect([write.mock.calls.length, toasts().at(-1)]).toEqual([50, '数据发送失败，错误码：10006'])
  })
})

describe('per-ticket control', () => {
  /** Replaces the printer's replies by these, each after so many writes. */
  function answering(replies: Record<number, number[]>) {
    let writes = 0
    return vi.spyOn(machine, 'take').mockImplementation(() => replies[++writes] && setTimeout(machine.peer!.hear, 1, replies[writes]))
  }

  it.each(['other', 'GP'] as const)('takes no early reply for the label\'s own (%s)', async (type) => {
    await connect(type)
    const take = answering({ 1: [0], 2: [...Buffer.from('MODEL:GP')] })
    expect((await finished(printOne())).responseBody).toBe('打印机状态异常: 打印查询超时')
    expect(Buffer.from(take.mock.calls.flat(2)).toString()).toContain('PRINT 1,1\r\n~!T\r\n\x1B!?')
  })

  it('stops writing at a refusal', async () => {
    await connect('other')
    const take = answering({ 1: [0x04], 2: [0x08] })
    expect((await finished(printOne())).responseBody).toBe('打印机状态异常: 打印机开盖')
    expect([take.mock.calls.length, dialogs()]).toEqual([2, ['请检查打印机后重试 打印机开盖']])
  })

  it('stops a label whose printer reports an error beforehand', async () => {
    await connect('GP')
    answering({ 1: [0x45] })
    expect(await finished(printOne())).toMatchObject({ isSuccess: false, responseBody: '打印机状态异常: 缺纸开盖', note: '打印机状态检查失败' })
  })

  it.each([['other', '缺纸'], ['GP', '打印机缺纸']] as const)('takes a late answer to an earlier label for no status (%s)', async (type, fault) => {
    await connect(type)
    machine.loadPaper(0)
    machine.paperOut = true
    const result = printOne()
    machine.peer!.hear([...Buffer.from('MODEL:GP')])
    expect((await finished(result)).responseBody).toBe(`打印机状态异常: ${fault}`)
  })

  it.each(['other', 'GP'] as const)('takes a late answer to the status check for no confirmation, but that to a question after the label (%s)', async (type) => {
    await connect(type)
    const take = vi.spyOn(machine, 'take').mockImplementation(() => void setTimeout(machine.peer!.hear, 1, [0]))
    expect((await finished(printOne())).isSuccess).toBe(true)
    expect(take.mock.calls.flat(2).slice(-8)).toEqual([...BLOCK_QUERY, ...REALTIME_QUERY])
  })

  it('lets silence pass over Bluetooth Low Energy but not through the plug-in, and stops listening', async () => {
    await connect('other')
    answering({})
    const { onValue } = ble
    const stopped = vi.fn()
    vi.spyOn(ble, 'onValue').mockImplementation(listener => stopped.mockImplementation(onValue(listener)))
    expect((await finished(printOne())).responseBody).toBe('打印机状态异常: 打印查询超时')
    expect(stopped).toHaveBeenCalledTimes(2)

    await connect('GP')
    const unregister = vi.spyOn(gprinter, 'unRegisterReceivedCallback')
    expect((await finished(printOne())).responseBody).toBe('打印机状态异常: 超时未收到响应')
    expect(unregister).toHaveBeenCalledOnce()
  })
})

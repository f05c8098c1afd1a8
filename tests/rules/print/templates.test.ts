import type { Label } from '@/models/print/label'
import type { TemplateChoice } from '@/models/print/templates'
import { describe, expect, it } from 'vitest'
import { fillAttrData } from '@/models/print/label'
import { customerName, displayLines, supplierShortName } from '@/models/print/labelTexts'
import { printTunings, settingsForm } from '@/models/print/settings'
import { refusalOf } from '@/models/print/status'
import { getPrintDataByModel } from '@/models/print/templates'
import { getDivisionPrintDataByModel } from '@/models/print/templates/division'
import { job, order, sheetsOf } from './labels'

const sheet = (changes: Label, choice: TemplateChoice, labelJob = job()) => sheetsOf(getPrintDataByModel({ ...order, ...changes }, choice, labelJob))[0]

/** "x,y text" of each text and code. */
function layout(...label: Parameters<typeof sheet>): string[] {
  return sheet(...label).marks.flatMap(mark => 'content' in mark ? [`${mark.x},${mark.y} ${mark.content}`] : [])
}

const QR = '2512260930150042,1042,2084,90211'

describe('choice of the template', () => {
  it.each<[TemplateChoice, string]>([
    [{ paperSize: '', model: 'GP-3120TUC' }, '560x400'],
    [{ paperSize: 99, model: 'GP-3120' }, '560x416'],
    [{ paperSize: -1, model: 'N31BT-7', isAttr: true }, '480x480'],
    [{ paperSize: null }, '480x480'],
    [{ paperSize: 0, model: 'DL-720W' }, '560x400'],
    [{ paperSize: '6', model: 'GP-3120' }, '480x320'],
    [{ paperSize: 4 }, '550x400'],
    [{ paperSize: 4, isAttr: true }, '560x400'],
  ])('%j', (choice, size) => {
    const { width, height } = sheet({}, choice)
    expect(`${width}x${height}`).toBe(size)
  })

  it('shortens every third label of the two GP-3120 templates', () => {
    const shared = job()
    const labels: [Label, TemplateChoice][] = [
      [{}, { paperSize: 1 }],
      [{}, { paperSize: 0 }],
      [{}, { paperSize: 1, isAttr: true }],
      [{ isSamplecode: true }, { paperSize: 1, isAttr: true }],
      [{ isBarcode: true }, { paperSize: 1 }],
      [{}, { paperSize: 1 }],
    ]
    expect(labels.map(([changes, choice]) => sheet(changes, choice, shared).height / 8)).toEqual([52, 50, 52, 51, 51, 52])
  })
})

describe('layouts', () => {
  it('draws the order label of a shop', () => {
    expect(layout({ restaurantType: 2 }, { paperSize: 0 })).toEqual([
      `20,12 ${QR}`,
      '160,12 2512260930150042',
      '380,12 序号:128',
      '160,44 威宁黄心土豆',
      '160,96 5斤/袋',
      '360,96 VIP普',
      '20,150 城***店',
      '400,150 A1',
      '250,150 早',
      '20,204 观山湖3号线',
      '250,204 B17',
      `372,232 ${QR}`,
      '12,256 配送：2025-12-26 09:30:15',
      '12,286 贵阳黔菜供应链有限公司',
      '12,316 打印：2025-12-26 21:05:09',
      '160,354 Tarsel进货',
    ])
  })

  it('frames the whole name of the app, which is 120 dots wide', () => {
    expect(sheet({}, { paperSize: 0 }).marks.slice(-2)).toMatchObject([{ kind: 'box', x: 152, width: 136 }, { x: 160, content: 'Tarsel进货' }])
  })

  const weighedVip = { restaurantType: '3', actualWeight: 5.2, actualWeightUnitName: '斤' }
  const ingredients = { proExtEntities: fillAttrData([{ propertiesId: 36, extPro: '盐'.repeat(43) }]) }

  it.each<[string, Label, TemplateChoice, string[], string?]>([
    ['a personal order', { roleCode: 3 }, { paperSize: 0 }, ['250,172 C17'], '城'],
    ['a personal order keeps its area on square paper', { roleCode: '3' }, { paperSize: 2 }, ['400,160 A1', '250,234 C17'], '早'],
    ['the weight moves the VIP mark', weighedVip, { paperSize: 6 }, ['300,96 实重:5.2斤', '450,174 VIP优']],
    ['the government side without tracking', { supplierType: '4' }, { paperSize: 0 }, ['20,150 城东果蔬店', `372,232 ${QR}`], '贵阳'],
    ['a name of 18 in CPCL', { productName: '菜'.repeat(18) }, { paperSize: 4 }, [`5,200 ${QR}`, '220,260 序号:128']],
    ['a name of 19 in CPCL', { productName: '菜'.repeat(19) }, { paperSize: 4 }, [`5,236 ${QR}`, '220,282 序号:128']],
    ['a personal order in CPCL', { roleCode: 3, ...weighedVip }, { paperSize: 7 }, ['5,60 供应商：贵***司', '370,180 VIP优'], 'A1'],
    ['a number for the order', { bookCode: 2512260930150 }, { paperSize: 0 }, ['160,12 2512260930150']],
    ['a number for the product', { isBarcode: true, productCode: 3891379877281 }, { paperSize: 4 }, ['26,210 3891379877281']],
    ['a barcode goes before a sample', { isBarcode: true, isSamplecode: true }, { paperSize: 0 }, ['26,130 3891379877281824'], '送检'],
    ['a sample', { isSamplecode: true, appCode: null }, { paperSize: 6 }, ['12,98 送检重量:0克', '350,128 90211', '160,208 Tarsel优选']],
    ['long ingredients', ingredients, { paperSize: 0, isAttr: true }, ['360,200 保质期： - ', `26,290 ${'盐'.repeat(8)}`, '26,350 联系方式: - ']],
    ['the contact before the address', {}, { paperSize: 6, isAttr: true }, ['26,235 联系方式: - ', '26,265 生产地址： - ']],
  ])('%s', (_, changes, choice, marks, absent = 'undefined') => {
    expect(layout(changes, choice)).toEqual(expect.arrayContaining(marks))
    expect(layout(changes, choice).join()).not.toContain(absent)
  })

  it('dates the traceability link by the day of printing, for the government side only', () => {
    const link = (day: number, supplierType: number) => layout({ supplierType }, { paperSize: 0 }, job({ tracking: true, now: new Date(2026, 0, day) })).find(mark => mark.includes('https'))
    expect([link(1, 4), link(2, 4), link(2, 1)]).toEqual([
      '372,202 https://trace.example.com/tracking/show/code_389137987728182420260101?order=2512260930150042',
      expect.stringContaining('20260102?'),
      undefined,
    ])
  })

  it('prints neither "null" nor "undefined" for an empty record', () => {
    const empty = Object.fromEntries(Object.keys(order).map(name => [name, null]))
    for (let paperSize = 0; paperSize < 8; paperSize++) {
      for (const [kind, isAttr] of [[{}, false], [{}, true], [{ isBarcode: true }, false], [{ isSamplecode: true }, false]] as const)
        expect(layout({ ...empty, ...kind }, { paperSize, isAttr }).join()).not.toMatch(/null|undefined|NaN/)
    }
  })

  it.each([['', 400], [3, 480], [99, 320], [5, undefined]])('makes the division page of paper size %j', (paperSize, height) => {
    expect(sheetsOf(getDivisionPrintDataByModel(order, [], paperSize, job()))[0]?.height).toBe(height)
  })
})

describe('texts', () => {
  it('breaks a name by its width', () => {
    expect(['菜'.repeat(40), 'a'.repeat(32), ''].map(name => displayLines(name, 30).map(line => line.length))).toEqual([[16, 16, 8], [31, 1], []])
  })

  it('masks names', () => {
    expect(['张三丰', '城东果蔬'].map(relationName => customerName({ relationName }))).toEqual(['张三丰', '城***蔬'])
    expect([{ productName: '【东坡农场】土豆', supplierName: '别家' }, { supplierName: '甲' }, {}].map(supplierShortName)).toEqual(['东***场', '甲***甲', '***'])
  })

  it.each([[[0x04], '打印机缺纸'], [[0x0C], '打印机缺纸、开盖'], [[0x41], '打印机开盖'], [[0x21], '打印机错误'], [[0x20], undefined], [[4, 4], undefined]])('judges the reply %j', (reply, refusal) => {
    expect(refusalOf(reply)).toBe(refusal)
  })
})

describe('settings', () => {
  it.each([
    [{ printMtuValue: 0, printDelayValue: '' }, null, { sliceSize: 20, interval: 20, mtu: 128 }],
    [{ printMtuValue: '', printDelayValue: '35' }, { mtu: '64', printInterval: 9 }, { sliceSize: 64, interval: 35, mtu: 64 }],
    [{ enableControl: false, printDivisionPage: false }, { enableControl: true, printDivisionPage: true }, { control: false, divisionPages: true }],
    [{ enableControl: true }, {}, { control: false }],
  ])('%j under %j', (params, switches, tunings) => {
    expect(printTunings(params, switches)).toMatchObject(tunings)
  })

  it('shows the size that the labels go by', () => {
    expect([settingsForm(), settingsForm({ printPaperSize: 0 }), settingsForm(null, { printPaperSize: '6' })].map(form => form.printPaperSize)).toEqual([99, 0, 6])
  })

  it('saves as switched off only what the user has switched off', () => {
    const allowed = { enableControl: true }
    expect([settingsForm(), settingsForm(null, allowed), settingsForm({ enableControl: false }, allowed)].map(form => form.enableControl)).toEqual([undefined, true, false])
  })
})

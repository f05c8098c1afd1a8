import { execFileSync } from 'node:child_process'
import { describe, expect, it } from 'vitest'
import { jpPrinter as cpclPrinter } from '@/models/print/commands/cpcl'
import { jpPrinter as escPrinter } from '@/models/print/commands/esc'
import { jpPrinter as tsplPrinter } from '@/models/print/commands/tspl'
import { getPrintDataByModel } from '@/models/print/templates'
import { job, order, sheetsOf } from './labels'

type Esc = ReturnType<typeof escPrinter.createNew>

/** The system's own decoder. */
const fromGbk = (bytes: number[]) => execFileSync('iconv', ['-f', 'GBK', '-t', 'UTF-8'], { input: Buffer.from(bytes) }).toString()
const hex = (bytes: number[]) => Buffer.from(bytes).toString('hex')

describe('label commands', () => {
  it('writes TSPL in GBK, a line for each command', () => {
    const tspl = tsplPrinter.createNew()
    tspl.setSize(70, 50)
    tspl.setGap(1)
    tspl.setText(5, 20, 'TSS24.BF2', 1, 2, '鲜藕（镕）5"装 ¥3')
    tspl.setBarCode(26, 90, '128M', 100, 1, 2, 2, '69"01')
    tspl.setQR(20, 12, 'L', 5, 'A', '1,2')
    tspl.setPagePrint()
    expect(fromGbk(tspl.getData()).split('\r\n')).toEqual([
      'SIZE 70 mm,50 mm',
      'GAP 1 mm,0 mm',
      'TEXT 5,20,"TSS24.BF2",0,1,2,"鲜藕（镕）5＂装 ￥3"',
      'BARCODE 26,90,"128M",100,1,0,2,2,"69\\["]01"',
      'QRCODE 20,12,L,5,A,0,"1,2"',
      'PRINT 1,1',
      '',
    ])
  })

  it('writes CPCL with its fields in the order of the language', () => {
    const cpcl = cpclPrinter.createNew()
    cpcl.init(400)
    cpcl.setSize(2)
    cpcl.setText(5, 20, '4', 0, '名称：土豆')
    cpcl.setBarCode(26, 90, '6901')
    cpcl.setQR(5, 200, '')
    cpcl.diyCode('T 0 0 1 1 a\r\n')
    cpcl.setPagePrint()
    expect(fromGbk(cpcl.getData()).split('\r\n')).toEqual([
      '! 0 200 200 400 1',
      'SETMAG 2 2',
      'TEXT 4 0 5 20 名称：土豆',
      'BARCODE 128 1 1 50 26 90 6901',
      'BARCODE QR 5 200 M 2 U 6',
      'MA,',
      'ENDQR',
      'T 0 0 1 1 a',
      'FORM',
      'PRINT',
      '',
    ])
  })

  it('fills a CPCL raster\'s row with dark bits, and ends no line', () => {
    const cpcl = cpclPrinter.createNew()
    const greens = [128, 129, 255, 255, 255, 255, 255, 255, 255, 255]
    cpcl.setBitmap(1, 2, { width: 10, height: 1, data: greens.flatMap(green => [0, green, 0, 255]) })
    expect(cpcl.getData()).toEqual([...Buffer.from('CG 2 1 1 2 '), 0x80, 0x3F])
  })

  it.each([0, 4])('lets no text add a command (paper size %i)', (paperSize) => {
    const attack = '"\r\nPRINT 9,9\r\n\x1B!?'
    for (const kind of [{}, { isBarcode: true }]) {
      const bytes = getPrintDataByModel({ ...order, ...kind, productName: attack, bookCode: attack, barCode: attack }, { paperSize }, job())
      expect(sheetsOf(bytes)).toHaveLength(1)
      expect(bytes).not.toContain(0x1B)
    }
  })
})

describe('receipt commands', () => {
  const twoRows = { width: 8, height: 2, data: Array.from({ length: 64 }, (_, index) => index === 3 ? 255 : 0) }

  it.each<[string, (esc: Esc) => void, string]>([
    ['bars too thin and too wide', esc => [0, 9].forEach(esc.setBarcodeWidth), '1d77011d7706'],
    ['beeps out of range', esc => esc.setSound(-3, 12), '1b420109'],
    ['no beep', esc => esc.setSound(0, 0), '1b420000'],
    ['a position of two bytes', esc => esc.setAbsolutePrintPosition(300), '1b242c01'],
    ['a barcode', esc => esc.setBarcodeContent('No.3020'), '1d6b49067b431e147b424e6f2e33303230'],
    ['long QR data', esc => esc.setStoreQRCodeData('中'.repeat(150)), `1d286b2f01315030${'d6d0'.repeat(150)}`],
    ['a QR module too large', esc => esc.setSelectSizeOfModuleForQRCode(20), '1d286b030031430f'],
    ['a text with a command in it', esc => esc.setText('a\x1B@\n'), '6140'],
    ['a picture, last row first', esc => esc.setBitmap(twoRows), '1d763000010002000080'],
  ])('%s', (_, write, bytes) => {
    const esc = escPrinter.createNew()
    write(esc)
    expect(hex(esc.getData())).toBe(bytes)
  })
})

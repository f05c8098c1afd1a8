import type { Bitmap } from './byteList'
import { byteList, gbk, packDots, plain } from './byteList'

const ESC = 0x1B
const GS = 0x1D
const RASTER = [GS, 0x76, 0x30, 0]

const twoBytes = (value: number) => [value % 256, Math.floor(value / 256)]
const beeps = (value: number) => value < 0 ? 1 : Math.min(value, 9)
const within = (value: number, most: number) => Math.max(1, Math.min(value, most))

/** Receipts in ESC/POS. */
function createNew() {
  const list = byteList()
  const add = (...bytes: number[]) => list.push(bytes)
  const qrCommand = (...body: number[]) => add(GS, 0x28, 0x6B, ...twoBytes(body.length + 1), 0x31, ...body)

  /** Code 128 of "No." and at least four digits: those four as two pairs in code set C, the others in code set B. */
  function setBarcodeContent(content: string) {
    const text = plain(content).trim()
    const digits = text.replace('No.', '').trim()
    const code = [...gbk('{C'), Number(digits.slice(0, 2)) || 0, Number(digits.slice(2, 4)) || 0, ...gbk(`{B${digits.slice(4)}`)]
    add(GS, 0x6B, 73, code.length, ...code)
    list.text(text)
  }

  /** The rows go from the last to the first; only a pixel whose four bytes are 0 stays blank. */
  function setBitmap({ width, height, data }: Bitmap) {
    add(...RASTER, Math.ceil(width / 8), 0, ...twoBytes(height))
    for (let row = height - 1; row >= 0; row--)
      list.push(packDots(width, column => [0, 1, 2, 3].some(part => data[4 * (row * width + column) + part])))
  }

  /** A raster of 240 by 240 dots, centred. */
  function setPrintImageQRCode(raster: number[]) {
    add(ESC, 0x61, 1, ...RASTER, 30, 0, 240, 0)
    list.push(raster)
    add(ESC, 0x4A, 3, ESC, 0x40)
  }

  return {
    name: '账单模式',
    init: () => add(ESC, 0x40),
    setText: (text: string) => list.text(plain(text)),
    setBarcodeWidth: (width: number) => add(GS, 0x77, within(width, 6)),
    setBarcodeHeight: (height: number) => add(GS, 0x68, height),
    setBarcodeContent,
    setSelectSizeOfModuleForQRCode: (size: number) => qrCommand(0x43, within(size, 15)),
    setSelectErrorCorrectionLevelForQRCode: (level: number) => qrCommand(0x45, level),
    setStoreQRCodeData: (text: string) => qrCommand(0x50, 0x30, ...gbk(plain(text))),
    setPrintQRCode: () => qrCommand(0x51, 0x30),
    setPrintImageQRCode,
    setHorTab: () => add(0x09),
    setAbsolutePrintPosition: (position: number) => add(ESC, 0x24, ...twoBytes(position)),
    setRelativePrintPositon: (offset: number) => add(ESC, 0x5C, ...twoBytes(offset)),
    setSelectJustification: (side: number) => add(ESC, 0x61, side),
    setLeftMargin: (margin: number) => add(GS, 0x4C, ...twoBytes(margin)),
    setPrintingAreaWidth: (width: number) => add(GS, 0x57, ...twoBytes(width)),
    setSound: (count: number, time: number) => add(ESC, 0x42, beeps(count), beeps(time)),
    setBitmap,
    setPrint: () => add(0x0A),
    setPrintAndFeed: (dots: number) => add(ESC, 0x4A, dots),
    setPrintAndFeedRow: (rows: number) => add(ESC, 0x64, rows),
    getData: list.getData,
  }
}

export const jpPrinter = { createNew }

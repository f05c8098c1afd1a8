import type { Bitmap } from './byteList'
import { byteList, packDots } from './byteList'

/** All measures are dots. Magnification (`setSize`) and boldness hold for every text that follows. */
function createNew() {
  const list = byteList()
  const { line } = list
  return {
    name: 'CPLP模式',
    init: (height: number) => line(`! 0 200 200 ${height} 1`),
    setWidth: (width: number) => line(`PAGE-WIDTH ${width}`),
    setSize: (across: number, down = across) => line(`SETMAG ${across} ${down}`),
    setBold: (level: number) => line(`SETBOLD ${level}`),
    setBarCode(x: number, y: number, content: string, narrow = 1, height = 50, ratio = 1, type = '128') {
      line(`BARCODE ${type} ${narrow} ${ratio} ${height} ${x} ${y} ${content}`)
    },
    setText: (x: number, y: number, font: number | string, size: number, text: string) => line(`TEXT ${font} ${size} ${x} ${y} ${text}`),
    setQR(x: number, y: number, content: string, model = 2, unit = 6) {
      line(`BARCODE QR ${x} ${y} M ${model} U ${unit}`)
      line(`MA,${content}`)
      line('ENDQR')
    },
    setBox: (x0: number, y0: number, x1: number, y1: number, thickness = 2) => line(`BOX ${x0} ${y0} ${x1} ${y1} ${thickness}`),
    setLine: (x0: number, y0: number, x1: number, y1: number, width = 2) => line(`LINE ${x0} ${y0} ${x1} ${y1} ${width}`),
    /** A pixel with little green is black, as are the bits that fill up a row. No line end follows. */
    setBitmap(x: number, y: number, { width, height, data }: Bitmap) {
      list.text(`CG ${Math.ceil(width / 8)} ${height} ${x} ${y} `)
      for (let row = 0; row < height; row++)
        list.push(packDots(width, column => column >= width || data[4 * (row * width + column) + 1] <= 128))
    },
    setPagePrint() {
      line('FORM')
      line('PRINT')
    },
    // Raw: the caller writes whole commands, line ends included.
    addCommand: list.text,
    diyCode: list.text,
    pushCode: list.push,
    getData: list.getData,
  }
}

export const jpPrinter = { createNew }

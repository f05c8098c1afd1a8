import { byteList } from './byteList'

/** Readable text takes the wide quotation mark, which no printer mistakes for the end; a code must keep its content. */
const quotedText = (text: string) => `"${text.replace(/"/g, '＂')}"`
const quotedCode = (content: string) => `"${content.replace(/"/g, '\\["]')}"`

/** Paper is measured in millimetres, all else in dots, 8 to the millimetre. */
function createNew() {
  const { line, getData } = byteList()
  return {
    setSize: (width: number, height: number) => line(`SIZE ${width} mm,${height} mm`),
    setGap: (gap: number) => line(`GAP ${gap} mm,0 mm`),
    setReference: (x: number, y: number) => line(`REFERENCE ${x},${y}`),
    setCls: () => line('CLS'),
    setText(x: number, y: number, font: string, across: number, down: number, text: string) {
      line(`TEXT ${x},${y},"${font}",0,${across},${down},${quotedText(text)}`)
    },
    setBarCode(x: number, y: number, type: string, height: number, readable: number, narrow: number, wide: number, content: string) {
      line(`BARCODE ${x},${y},"${type}",${height},${readable},0,${narrow},${wide},${quotedCode(content)}`)
    },
    setQR(x: number, y: number, level: string, cell: number, mode: string, content: string) {
      line(`QRCODE ${x},${y},${level},${cell},${mode},0,${quotedCode(content)}`)
    },
    setBar: (x: number, y: number, width: number, height: number) => line(`BAR ${x},${y},${width},${height}`),
    setBox: (x0: number, y0: number, x1: number, y1: number, thickness: number) => line(`BOX ${x0},${y0},${x1},${y1},${thickness}`),
    setPagePrint: () => line('PRINT 1,1'),
    getData,
  }
}

export const jpPrinter = { createNew }

/** Reads TSPL and CPCL line by line, as a printer does. All measures are dots. */

interface At {
  x: number
  y: number
}

export type Mark = At & (
  | { kind: 'text', content: string, across: number, down: number, bold?: boolean }
  | { kind: 'qr', content: string, cell: number, level: 'L' | 'M' | 'Q' | 'H' }
  | { kind: 'barcode', content: string, height: number, narrow: number, readable: boolean }
  | { kind: 'box', width: number, height: number, thickness: number }
)

export interface Sheet {
  width: number
  height: number
  marks: Mark[]
}

const DOTS_PER_MM = 8

/** Returns the function that takes one line after another; a line that prints gives the finished sheet. */
export function createReader(): (line: string) => Sheet | undefined {
  const sheet: Sheet = { width: 480, height: 480, marks: [] }
  const readCpcl = cpclReader(sheet)
  let inCpcl = false
  return (line) => {
    inCpcl ||= line.startsWith('! ')
    if (!/^PRINT\b/.test(line)) {
      inCpcl ? readCpcl(line) : readTspl(sheet, line)
      return undefined
    }
    inCpcl = false
    return { ...sheet, marks: [...sheet.marks] }
  }
}

function readTspl(sheet: Sheet, line: string) {
  const [command] = line.split(' ')
  const fields = (line.slice(command.length + 1).match(/"(?:\\\["\]|[^"])*"|[^,]+/g) ?? []).map(field => field.replace(/^"|"$/g, '').replace(/\\\["\]/g, '"'))
  const numbers = fields.map(field => Number.parseFloat(field))
  const [x, y] = numbers
  switch (command) {
    case 'SIZE':
      return Object.assign(sheet, { width: x * DOTS_PER_MM, height: y * DOTS_PER_MM })
    case 'CLS':
      return sheet.marks.splice(0)
    case 'TEXT':
      return sheet.marks.push({ kind: 'text', x, y, across: numbers[4], down: numbers[5], content: fields[6] })
    case 'QRCODE':
      return sheet.marks.push({ kind: 'qr', x, y, level: fields[2] as 'L', cell: numbers[3], content: fields[6] })
    case 'BARCODE':
      return sheet.marks.push({ kind: 'barcode', x, y, height: numbers[3], readable: numbers[4] > 0, narrow: numbers[6], content: fields[8] })
    case 'BAR':
      return sheet.marks.push({ kind: 'box', x, y, width: numbers[2], height: numbers[3], thickness: numbers[3] })
    case 'BOX':
      return sheet.marks.push({ kind: 'box', x, y, width: numbers[2] - x, height: numbers[3] - y, thickness: numbers[4] })
  }
}

/** Every font is drawn as the one of 24 dots. */
function cpclReader(sheet: Sheet) {
  let style = { across: 1, down: 1, bold: false }
  let qr = { x: 0, y: 0, cell: 6 }
  return (line: string) => {
    const words = line.split(' ')
    const numbers = words.map(Number)
    const textFrom = (index: number) => words.slice(index).join(' ')
    if (line.startsWith('MA,'))
      return sheet.marks.push({ kind: 'qr', ...qr, level: 'M', content: line.slice(3) })
    switch (words[0]) {
      case '!':
        style = { across: 1, down: 1, bold: false }
        return Object.assign(sheet, { width: 576, height: numbers[4], marks: [] })
      case 'PAGE-WIDTH':
        return sheet.width = numbers[1]
      case 'SETMAG':
        return Object.assign(style, { across: numbers[1], down: numbers[2] })
      case 'SETBOLD':
        return style.bold = numbers[1] > 0
      case 'T':
      case 'TEXT':
        return sheet.marks.push({ kind: 'text', x: numbers[3], y: numbers[4], ...style, content: textFrom(5) })
      case 'B':
      case 'BARCODE':
        if (words[1] === 'QR')
          return qr = { x: numbers[2], y: numbers[3], cell: numbers[7] }
        return sheet.marks.push({
          kind: 'barcode',
          narrow: numbers[2],
          height: numbers[4],
          x: numbers[5],
          y: numbers[6],
          readable: false,
          content: textFrom(7),
        })
    }
  }
}

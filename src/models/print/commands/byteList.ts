import GBK from 'gbk.js/dist/gbk.min.js'

/** Four bytes a pixel, row after row. */
export interface Bitmap {
  width: number
  height: number
  data: ArrayLike<number>
}

/** The encoder searches its whole table for every character, and labels repeat theirs. GBK has only the wide yuan sign. */
const known = new Map<string, number[]>([['¥', GBK.encode('￥')]])

export function gbk(text: string): number[] {
  const bytes: number[] = []
  for (const character of text) {
    if (!known.has(character))
      known.set(character, GBK.encode(character))
    bytes.push(...known.get(character)!)
  }
  return bytes
}

/** Without control characters, a text can't end its command or begin another. */
export function plain(text: string): string {
  // eslint-disable-next-line no-control-regex
  return text.replace(/[\x00-\x1F\x7F-\x9F]/g, '')
}

/** What every command builder writes to. */
export function byteList() {
  const bytes: number[] = []
  const push = (values: number[]) => values.forEach(value => bytes.push(value))
  return {
    push,
    text: (text: string) => push(gbk(text)),
    line: (text: string) => push(gbk(`${plain(text)}\r\n`)),
    getData: () => bytes,
  }
}

/** One row of dots, eight to a byte, the leftmost in the highest bit. */
export function packDots(width: number, isBlack: (column: number) => boolean): number[] {
  return Array.from({ length: Math.ceil(width / 8) }, (_, index) => {
    let byte = 0
    for (let bit = 0; bit < 8; bit++)
      byte = byte * 2 + Number(isBlack(index * 8 + bit))
    return byte
  })
}

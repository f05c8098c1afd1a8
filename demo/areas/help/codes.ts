import { Buffer } from 'node:buffer'
import { encode } from 'uqr'

/** Interleaved 2 of 5: which of a digit's five bars are wide. */
const DIGITS = ['00110', '10001', '01001', '11000', '00101', '10100', '01100', '00011', '10010', '01010']

export function qrPicture(text: string): Buffer {
  return bitmap(encode(text, { border: 2 }).data, 12, 12)
}

/** Takes an even number of digits. */
export function barPicture(digits: string): Buffer {
  const wide = digits.replace(/(\d)(\d)/g, (_, bars, spaces) => [...DIGITS[bars]].map((bar, n) => bar + DIGITS[spaces][n]).join(''))
  const stripes = [...`0000${wide}100`].flatMap((isWide, n) => Array.from({ length: isWide === '1' ? 3 : 1 }, () => n % 2 === 0))
  return bitmap([stripes], 4, 150)
}

/** A black and white BMP. Viewers go by a picture's bytes, so it may stand where a JPEG is expected. */
function bitmap(dark: boolean[][], cellWidth: number, cellHeight: number): Buffer {
  const HEAD = 62
  const [width, height] = [dark[0].length * cellWidth, dark.length * cellHeight]
  const rowBytes = Math.ceil(width / 32) * 4
  const file = Buffer.alloc(HEAD + rowBytes * height)
  const WHITE = 0xFFFFFF
  const ONE_PLANE_ONE_BIT = 0x10001
  file.write('BM')
  ;[file.length, 0, HEAD, 40, width, height, ONE_PLANE_ONE_BIT, 0, 0, 0, 0, 2, 0, WHITE].forEach((field, n) => file.writeUInt32LE(field, 2 + 4 * n))
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (dark[Math.floor(y / cellHeight)][Math.floor(x / cellWidth)])
        file[HEAD + (height - 1 - y) * rowBytes + (x >> 3)] |= 0x80 >> x % 8
    }
  }
  return file
}

/** Asks for the status: the printer answers at once, with one byte. */
export const REALTIME_QUERY = [0x1B, 0x21, 0x3F]
/** Asks for the model: the printer answers "MODEL:…" once it has worked through all that was sent before. */
export const BLOCK_QUERY = [0x7E, 0x21, 0x54, 0x0D, 0x0A]

const ERROR = 0x01
const PAPER_OUT = 0x04
const COVER_OPEN = 0x08
const BUFFER_FULL = 0x20
/** A second bit for the cover, which the check before a label reads only through the plug-in. */
export const LID_OPEN = 0x40

export interface PrinterStatus {
  error: boolean
  paperOut: boolean
  coverOpen: boolean
  bufferFull: boolean
  /** Why there was no status byte. */
  note?: string
}

export function readStatus(byte: number, alsoCover = 0): PrinterStatus {
  const has = (bits: number) => (byte & bits) !== 0
  return { error: has(ERROR), paperOut: has(PAPER_OUT), coverOpen: has(COVER_OPEN | alsoCover), bufferFull: has(BUFFER_FULL) }
}

export function noStatus(note: string): PrinterStatus {
  return { ...readStatus(0), note }
}

/** Why a printer's reply says that a label has failed; undefined when it confirms the label. Only a status byte can refuse. */
export function refusalOf(reply: number[]): string | undefined {
  if (reply.length !== 1)
    return undefined
  const { error, paperOut, coverOpen } = readStatus(reply[0], LID_OPEN)
  if (paperOut)
    return coverOpen ? '打印机缺纸、开盖' : '打印机缺纸'
  if (coverOpen)
    return '打印机开盖'
  return error ? '打印机错误' : undefined
}

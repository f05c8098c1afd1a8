import { isChinese } from '@/models/common/texts'

/** A failure of the printer or of the link to it, in words for the user; empty where there are none. */
export class PrinterFault extends Error {
  /** The `detail` is what native code has said, for the log. */
  constructor(message = '', readonly errCode?: number, readonly detail = message) {
    super(message)
  }
}

export const NOT_CONNECTED = '打印机未连接，请重新连接打印机'
/** For labels that were on their way when the link broke: only the user can see whether they came out. */
export const CHECK_LABELS = '打印机连接已断开，请核对最近的标签'

/** What the errors of the phone's Bluetooth mean to the user. */
const MEANINGS: Record<number, string | undefined> = {
  10000: NOT_CONNECTED,
  10001: '请打开蓝牙和定位功能',
  10002: NOT_CONNECTED,
  10003: NOT_CONNECTED,
  10006: NOT_CONNECTED,
  10007: '当前特征值不支持此操作',
  10012: NOT_CONNECTED,
}

/** The printer makers' plug-ins speak to the user, the runtime to developers. */
export function nativeFault(text: string, code?: number) {
  return new PrinterFault(isChinese(text) ? text : MEANINGS[code ?? 0], code, text)
}

/** Native code has not answered. Whether it did its work is unknown, so nobody may repeat it. */
export class Silence extends PrinterFault {
  constructor() {
    super('超时未收到响应')
  }
}

/** Longer than any work that a printer is asked for in one go. */
const ANSWER_WAIT = 15_000

/** For a `catch` block: hands back a printer's fault and throws anything else on. */
export function printerFault(error: unknown): PrinterFault {
  if (error instanceof PrinterFault)
    return error
  throw error
}

export interface Callbacks<T> {
  success?: (answer: T) => void
  fail?: (failure: { errMsg?: string, errCode?: number, code?: number }) => void
}

/** An operation with callbacks as a promise. Whatever goes wrong in native code is a fault, also when it throws or never answers. */
export function asked<T>(operation: (callbacks: Required<Callbacks<T>>) => void, wait = ANSWER_WAIT): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  return new Promise<T>((resolve, reject) => {
    timer = setTimeout(() => reject(new Silence()), wait)
    try {
      operation({ success: resolve, fail: ({ errMsg = '', errCode, code }) => reject(nativeFault(errMsg, errCode ?? code)) })
    }
    catch (error) {
      reject(nativeFault(String(error)))
    }
  }).finally(() => clearTimeout(timer))
}

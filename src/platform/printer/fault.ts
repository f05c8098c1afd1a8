/** A failure of the printer or of the link to it, in words for the user. */
export class PrinterFault extends Error {
  constructor(message = '', readonly errCode?: number) {
    super(message)
  }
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
      operation({ success: resolve, fail: ({ errMsg, errCode, code }) => reject(new PrinterFault(errMsg, errCode ?? code)) })
    }
    catch (error) {
      reject(new PrinterFault(String(error)))
    }
  }).finally(() => clearTimeout(timer))
}

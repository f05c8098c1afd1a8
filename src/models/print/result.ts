import type { Label } from './label'
import type { Printer } from './printer'

/** How one label went. */
export interface PrintResult extends Pick<Label, 'bookCode' | 'supplierName' | 'aliasName'> {
  isSuccess: boolean
  /** What the user is told. */
  responseBody: string
  requestBody: { devInfo: Printer, dataInfo: Label }
  createUser: Label['supplierId']
  productName: string
  /** Whether the printer had to confirm the label; absent when the label was stopped before it was sent. */
  enableControl?: boolean
  note?: string
  /** What native code has said of a failure, for the log. */
  detail?: string
}

export const LabelKind = { Attribute: 1, Main: 2 } as const

/** One printed label, as the backend is told of it. */
export interface PrintCountEntry extends Pick<Label, 'scanCodeId' | 'voucherId' | 'supplierLabelSort' | 'supplierName' | 'aliasName'> {
  isSuccess: boolean
  printCount: 1
  isScatteredRecord: typeof LabelKind[keyof typeof LabelKind]
  responseBody: string
  requestBody: string
}

/** With a `fault`, the label has failed. */
export function printResult(devInfo: Printer, label: Label, { fault, ...more }: { fault?: string } & Pick<PrintResult, 'enableControl' | 'note' | 'detail'>): PrintResult {
  const isSuccess = fault === undefined
  return {
    ...more,
    isSuccess,
    responseBody: isSuccess ? '打印成功' : `打印机状态异常: ${fault}`,
    requestBody: { devInfo, dataInfo: label },
    bookCode: label.bookCode,
    supplierName: label.supplierName,
    aliasName: label.aliasName,
    createUser: label.supplierId,
    productName: `${label.productName ?? ''}${isSuccess ? '成功' : '失败'}`,
  }
}

export function printCountEntry({ isSuccess, responseBody, requestBody }: PrintResult, isAttr = false): PrintCountEntry {
  const { scanCodeId, voucherId, supplierName, aliasName } = requestBody.dataInfo
  return {
    isSuccess,
    scanCodeId,
    voucherId,
    supplierName,
    aliasName,
    printCount: 1,
    isScatteredRecord: isAttr ? LabelKind.Attribute : LabelKind.Main,
    responseBody,
    requestBody: JSON.stringify(requestBody),
  }
}

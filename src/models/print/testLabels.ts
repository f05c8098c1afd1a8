/*
 * Supplies what test prints need, in two kinds. `testLabels` and `barcodePageTestLabels` return
 * records that still have to go through a template, and the second derives its records from the
 * first. The other functions write a finished print themselves, as ESC bytes, CPCL bytes or plain
 * TSPL text, and use none of those records.
 */
import type { LabelRecord, ProductProperty } from './label'
import { jpPrinter as cpclPrinter } from './commands/cpcl'
import { jpPrinter as escPrinter } from './commands/esc'

/**
 * Keyed by property id. Integer keys are enumerated in ascending order, so the attributes come out
 * from 10 to 41 wherever an entry is written.
 */
const SAMPLE_TEXTS = {
  10: '100天',
  11: '冷藏',
  12: '商品描述',
  26: '贵阳',
  30: '优质',
  31: '形状',
  32: '大',
  33: '5%以内',
  35: '小尺寸',
  36: '配料',
  37: '2024-09-06',
  38: '煮熟了吃',
  39: '贵阳土特产',
  40: '示例省示例市示例区示例路1号示例产业园2栋',
  41: '13800000000',
}

/**
 * `Object.entries` gives the ids as strings, hence the conversion. Both test labels hold this same
 * array, so a change made through one shows in the other.
 */
export const demoAttr: ProductProperty[] = Object.entries(SAMPLE_TEXTS).map(([id, extPro]) => ({ propertiesId: Number(id), extPro }))

/** What a test print prints: the label of a shop, then that of a personal user. */
export function testLabels(): LabelRecord[] {
  // The two sides hold only what differs; the fields added in `map` are the same for both, apart
  // from the number in the names, which is the index plus one.
  return [
    { roleCode: 2, routeName: 'B-10号金关云岩老城区', routeNameArea: 'TQ', supplierName: '测试打印的供应商测试打印的供应商的供应商' },
    { roleCode: 3, routeName: 'C-云4', routeNameArea: 'C', supplierName: '测试打印的供应商' },
  ].map((side, index) => ({
    ...side,
    productName: `测试打印的第测试打印的第${index + 1}个商品`,
    relationName: `这个是第${index + 1}个测试打印数据`,
    bookCode: '1592535519182880',
    productCode: '3891379877281824',
    productId: '123456',
    productNormId: '666666',
    id: 1,
    payTime: '2023-11-19 12:34:56',
    printCount: 1,
    count: 99,
    supplierLabelSort: 8,
    supplierId: 0,
    isScattered: false,
    trueWeightNumber: 8,
    weightNumberUnitName: '袋(200 斤/袋)',
    skuValue: '30 斤/袋',
    proExtEntities: demoAttr,
  }))
}

/** The barcode page has test labels of its own. */
export function barcodePageTestLabels(): LabelRecord[] {
  // Matched to the labels by index and spread over them, so a field that is not named here
  // survives: the first label keeps its area "TQ", the second its route name "C-云4".
  const routes = [{ routeName: 'B-小河线' }, { routeNameArea: 'C-云' }]
  // Destructuring `productCode` away leaves these labels without one.
  return testLabels().map(({ productCode: _, ...label }, index) =>
    ({ ...label, ...routes[index], productName: `测试打印的第${index + 1}个商品`, bookCode: '18888888888888888', isScattered: true }))
}

export function escTestTicket(): number[] {
  const esc = escPrinter.createNew()
  esc.init()
  esc.setSelectJustification(0)
  for (const line of [
    '油品名称：92#汽油',
    '用户卡号：12345678',
    '加油数量：48.07升',
    '油品价格：8.05元',
    '加油金额：387元',
    '结算方式：用户卡',
    '卡余额：413.87元',
    '单位名称：供电局',
    '油站名称：测试油站名称',
    '加油时间：2022-10-13 11：34：59',
  ]) {
    esc.setText(line)
    // Ends the row; without it the texts would run on in one line.
    esc.setPrintAndFeedRow(1)
  }
  esc.setBarcodeWidth(2)
  esc.setBarcodeHeight(100)
  esc.setBarcodeContent('No.1234567890')
  esc.setPrintAndFeedRow(1)
  // The module size and the data have to be set before the command that prints the QR code.
  esc.setSelectSizeOfModuleForQRCode(5)
  esc.setStoreQRCodeData('qrcode')
  esc.setPrintQRCode()
  esc.setPrintAndFeedRow(4)
  return esc.getData()
}

export function cpclTestLabel(): number[] {
  const cpcl = cpclPrinter.createNew()
  cpcl.init(600)
  // Raw CPCL commands, each ended by CR and LF. The last three belong together: the QR command,
  // its data line and `ENDQR` have to follow one another in this order.
  for (const line of [
    'TEXT 0 0 30 20 测试打印条码二维码',
    'BARCODE 128 2 1 80 30 50 1234567890',
    'T 0 0 30 140 No.1234567890',
    'B QR 30 180 M 2 U 6',
    'MA,12345678901',
    'ENDQR',
  ])
    cpcl.diyCode(`${line}\r\n`)
  cpcl.setPagePrint()
  return cpcl.getData()
}

/** The test label for the native plug-in, which takes it as text. */
export function velmorTestLabel(connectedMode = ''): string {
  // Size and gap come first, `CLS` clears the image buffer before anything is drawn, and `PRINT`
  // has to be last. Without a mode, the text after the colon is empty.
  return [
    'SIZE 40 mm,30 mm',
    'GAP 2 mm,0 mm',
    'CLS',
    'TEXT 10,10,"TSS24.BF2",0,1,1,"velmor-printer 测试"',
    `TEXT 10,40,"TSS24.BF2",0,1,1,"连接模式: ${connectedMode}"`,
    'BARCODE 10,80,"128",60,1,0,2,2,"1234567890"',
    'PRINT 1,1',
  ].join('\n')
}

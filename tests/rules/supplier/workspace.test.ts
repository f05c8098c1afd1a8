import type { SupplierAfterSaleCase } from '@/models/supplier/afterSale/cases'
import type { DutyDivisionRecord } from '@/models/supplier/afterSale/duties'
import type { SupplierOrderLine } from '@/models/supplier/orders/orderLine'
import { describe, expect, it } from 'vitest'
import { signedPrice } from '@/models/common/money'
import { timeRefusal, weekChanges, weekOf, weekRefusal } from '@/models/supplier/admin/hours'
import { decisionDeadline, decisionText, stepNote } from '@/models/supplier/afterSale/cases'
import { appealText, canAnswer, dutyTitle, lastReview } from '@/models/supplier/afterSale/duties'
import { InvoiceFile, invoiceFile } from '@/models/supplier/finance/invoices'
import { awaitsAnswer, chargesTotal } from '@/models/supplier/finance/statements'
import { axisDivisions } from '@/models/supplier/home/figures'
import { lineMarks, LineState, weighingRows } from '@/models/supplier/orders/orderLine'

it.each([[[0, 3, 1, 2], 3], [[2, 2, 2], 2], [[7, 7], 5], [[0, 0], 0], [[1, 9], 5], [[], 5]])('the counts %j divide the axis by %i', (counts, parts) => {
  expect(axisDivisions(counts)).toBe(parts)
})

describe('order lines', () => {
  const line = (more: Partial<SupplierOrderLine>) => ({ id: 1, bookCode: 'DD1', productName: '土豆', ...more })

  it.each([
    [{ restaurantType: 2, isReply: 2, stockAmount: 3 }, LineState.ToShip, ['已缺货上报', 'VIP普']],
    [{ restaurantType: 2, isReply: 2, stockAmount: 3 }, LineState.Finished, ['已缺货上报:3', 'VIP']],
    [{ restaurantType: 3, isFullGift: 1 }, LineState.ToShip, ['VIP优', '赠品']],
    [{ restaurantType: 3, isMoreAndLess: 1, isfixed: 1 }, LineState.Cancelled, ['多退少补', '固定价']],
  ])('%j in state %i is marked %j', (more, state, marks) => {
    expect(lineMarks(line(more), state).map(({ label }) => label)).toEqual(marks)
  })

  it.each([
    [{ moreAndLessAmount: 250, moreAndLessType: '1', moreAndLessStatus: '2' }, '退补状态：已补 退补重量：0.5斤 补货金额：¥2.50'],
    [{ moreAndLessAmount: 250, moreAndLessType: '2' }, '退补状态：未退 退补重量：0.5斤 退货金额：¥2.50'],
    [{ moreAndLessAmount: null }, ''],
  ])('weighed as %j reads %j', (more, text) => {
    expect(weighingRows(line({ isMoreAndLess: 1, moreAndLessQuantity: 0.5, ...more })).map(({ label, value }) => label + value).join(' ')).toBe(text)
  })
})

describe('after-sales', () => {
  const NOW = 1_800_000_000_000
  const ago = (minutes: number) => NOW - minutes * 60_000

  it.each<[Partial<SupplierAfterSaleCase>, number | string]>([
    [{ dataSource: '3', createTime: ago(29), supplierHandleWay: '0' }, 60],
    [{ dataSource: '3', createTime: ago(29), supplierHandleWay: '' }, 60],
    [{ dataSource: '3', createTime: ago(31), supplierHandleWay: '0' }, '已超时'],
    [{ dataSource: '3', createTime: null }, '已超时'],
    [{ dataSource: '3', createTime: ago(1), supplierHandleWay: '1' }, '自己处理'],
    [{ dataSource: '5', createTime: ago(40), supplierHandleWay: '2' }, '平台处理'],
    [{ dataSource: '4', createTime: ago(90), surplusBringBackTime: 500, isBringBackTimeout: 0 }, 500],
    [{ dataSource: '2', surplusBringBackTime: 500, isBringBackTimeout: 1, supplierHandleWay: '4' }, '确认带回'],
    [{ dataSource: '1', surplusBringBackTime: 0, isBringBackTimeout: 0, supplierHandleWay: '6', callBackBookCode: 'TH1' }, '已生成带回单'],
    [{ dataSource: '1', supplierHandleWay: '6', callBackBookCode: 0 }, '已超时'],
  ])('the case %j leaves %j', (more, left) => {
    const record = { id: 1, productName: '土豆', handleStatus: '0', ...more }
    const deadline = decisionDeadline(record, NOW)
    expect(deadline ? (deadline - NOW) / 1000 : decisionText(record)).toBe(left)
  })

  const duty = (more: Partial<DutyDivisionRecord>) => ({ id: 1, productName: '土豆', bookCode: 'DD1', status: 0, complainAging: 60, checkIssue: '一审', checkIssue2: '二审', ...more })

  it.each([
    [{ handling: '0', checkComplaint: '0' }, true, '立即申诉', undefined],
    [{ handling: '0', checkComplaint: '2' }, true, undefined, undefined],
    [{ handling: '0', checkComplaint: '0', complainAging: 0 }, false, undefined, undefined],
    [{ handling: '2', checkComplaint: '2' }, true, '再次申诉', { state: '驳回申诉', opinion: '一审' }],
    [{ handling: '2', checkComplaint: '1' }, false, undefined, { state: '同意申诉', opinion: '一审' }],
    [{ handling: '3', checkComplaint: null }, false, undefined, { state: '待审核', opinion: '二审' }],
  ])('the duty %j: answerable %j, appeal %j', (more, ...expected) => {
    expect([canAnswer(duty(more)), appealText(duty(more)), lastReview(duty(more))]).toEqual(expected)
  })

  it('names a duty by its own dictionary, and tidies the note of a step', () => {
    const dictionary = [{ dictType: 'HANDLE_WAY', dictValue: '1', dictLabel: '退款' }, { dictType: 'AFTER_SALES_TYPE', dictValue: '1', dictLabel: '质量' }]
    expect(dutyTitle(duty({ afterSaleTypeParent: '1' }), dictionary)).toBe('质量')
    expect(dutyTitle(duty({ afterSaleTypeParent: '1', afterSaleTypeChildren: '9' }), dictionary)).toBe('质量-')
    expect(stepNote({ id: 1, nodeHandleDescription: 'NULL-已核实null' })).toBe('已核实')
  })
})

describe('opening hours', () => {
  const week = weekOf([
    { id: 7, weekDay: '1', isEnable: 1, businessStartTime: 8.5 * 3600 + 59, businessEndTime: 24 * 3600 },
    { id: 8, weekDay: 2, isEnable: 2, businessStartTime: 0, businessEndTime: null },
  ])
  const [monday, tuesday, wednesday] = week

  it('sends all seven days, by whether they have an id', () => {
    const { addList, editList } = weekChanges(week)
    expect([monday.start, monday.end, tuesday.start, tuesday.end]).toEqual(['08:30', '24:00', '', ''])
    expect(editList).toEqual([
      { id: 7, weekDay: 1, isEnable: 1, businessStartTime: 30_600, businessEndTime: 86_400 },
      { id: 8, weekDay: 2, isEnable: 2, businessStartTime: 0, businessEndTime: 0 },
    ])
    expect(addList.map(day => day.weekDayName).join()).toBe('周三,周四,周五,周六,周日')
  })

  it.each([
    [weekRefusal([tuesday]), '请至少选择一天营业'],
    [weekRefusal([{ ...monday, end: '08:30' }, wednesday]), '请设置周三的营业时段'],
    [weekRefusal([{ ...monday, end: '08:30' }]), '周一开始时间必须小于结束时间'],
    [weekRefusal([monday, tuesday]), undefined],
    [timeRefusal(wednesday, 'end', '00:00'), '周三结束时间必须大于开始时间'],
    [timeRefusal(wednesday, 'start', '23:59'), undefined],
  ])('refusal %#', (refusal, text) => expect(refusal).toBe(text))
})

describe('money', () => {
  it('sums six charges, keeps signs, and waits for an answer only while there is time', () => {
    expect(chargesTotal({ otherAmount: 1, fineAmount: 2, serviceAmount: 4, connectionAmount: 8, supplementaryAmount: 16, storageAmount: 32 })).toBe(63)
    expect([-1505, 0, null, 1505].map(signedPrice)).toEqual(['-15.05', 0, 0, '15.05'])
    expect([['1', 5], ['1', 0], ['2', 5]].map(([status, left]) => awaitsAnswer({ confirmStatus: String(status), remainingConfirmTime: Number(left) }))).toEqual([true, false, false])
  })

  it.each([
    [null, InvoiceFile.Pdf, '未找到发票文件'],
    [[{ FileType: 13, FileUrl: 'https://tax.test/a.pdf' }], InvoiceFile.Pdf, 'https://tax.test/a.pdf'],
    [[{ FileType: 13, FileUrl: 'https://tax.test/a.pdf' }], InvoiceFile.Preview, '暂无预览链接'],
    [[{ FileType: 13, FileUrl: 'file:///etc/passwd' }], InvoiceFile.Pdf, '暂无PDF下载链接'],
  ])('of the files %j, type %i gives %s', (ElecInvoiceFileList, type, outcome) => {
    const { url, lack } = invoiceFile({ PurchaserName: '', InvoiceTime: '', ElecInvoiceFileList }, type)
    expect(url ?? lack).toBe(outcome)
  })
})

import type { InvoiceTitle } from '@/models/invoice/title'
import { expect, it } from 'vitest'
import { maskedName, maskedPhone } from '@/models/invoice/application'
import { titleErrors, titleForm } from '@/models/invoice/title'

it.each<[InvoiceTitle, string[]]>([
  [{}, []],
  [{ name: '', phone: '' }, ['请输入姓名', '请输入电话']],
  [{ upType: 2 }, ['请输入纳税人识别号']],
  [{ upType: 2, taxpayerIdentification: '9152' }, []],
  [{ receiptEmail: '  ' }, []],
  [{ receiptEmail: 'Li.j+1@a-b.com.CN' }, []],
  [{ receiptEmail: 'li@example.c' }, ['请输入正确的邮箱地址']],
])('checks the title %j', (title, errors) => {
  expect(Object.values(titleErrors({ upType: 1, name: '李', phone: '1', ...title })).filter(Boolean)).toEqual(errors)
})

it('fills only what a saved title lacks from the buyer', () => {
  expect(titleForm({ id: 7, name: null, phone: '2', invoiceCategory: 2 }, { receiver: '李', receiveTel: '1' }))
    .toEqual({ id: 7, name: '李', phone: '2', invoiceCategory: 2, receiptEmail: '' })
  expect(titleForm({ upType: 2 }, { receiver: '李', receiveTel: '1' })).toMatchObject({ name: '', phone: '1' })
})

it('masks the issuer', () => {
  expect([null, '黄', '黄岚', '一二三四五六七'].map(maskedName)).toEqual(['', '黄', '黄*', '一*****'])
  expect([null, '0851-123', '转13900000020'].map(maskedPhone)).toEqual(['', '0851-123', '转139****0020'])
})

import type { Page } from '../../models/common/paging'
import type { InvoiceApplication, InvoiceDetail, InvoiceMonthBook } from '../../models/invoice/application'
import type { OpenInvoiceRecord } from '../../models/invoice/record'
import type { InvoiceTitle } from '../../models/invoice/title'
import { get, once, post, REQUIRED } from '../endpoint'

/** Invoices and invoice-plus requests. */
export default {
  findInvoicePageList: post('/dorvshop/book_info/findInvoicePageList'),
  open_invoice_record: post<Page<OpenInvoiceRecord>>('/dorvshop/open_invoice/appList', {}),
  saveInvoice: post('/dorvshop/open_invoice/saveInvoice'),
  getInvoiceDetail: get<OpenInvoiceRecord>('/dorvshop/open_invoice/getDetail'),
  findInvoiceByCode: get('/dorvshop/book_info/findInvoiceByCode'),
  openInvoicePlus_finAppPageList: post<Page<InvoiceApplication>>('/dorvshop/openInvoicePlus/findAppPageList', {}),
  openInvoicePlus_finAppMonthBookPageList: post<Page<InvoiceMonthBook>>('/dorvshop/openInvoicePlus/findAppMonthBookPageList', {}),
  openInvoicePlus_saveBaseInfo: post<number>('/dorvshop/openInvoicePlus/saveBaseInfo'),
  openInvoicePlus_addInvoiceBooks: once(post('/dorvshop/openInvoicePlus/addInvoiceBooks')),
  openInvoicePlus_findInfoByParam: get<InvoiceTitle>('/dorvshop/openInvoicePlus/findInfoByParam'),
  openInvoicePlus_findInvoiceBooksDetail: get<InvoiceDetail>('/dorvshop/openInvoicePlus/findInvoiceBooksDetail', REQUIRED),
}

import { get, post } from '../endpoint'

/** Invoices and invoice-plus requests. */
export default {
  findInvoicePageList: post('/dorvshop/book_info/findInvoicePageList'),
  open_invoice_record: post('/dorvshop/open_invoice/appList'),
  saveInvoice: post('/dorvshop/open_invoice/saveInvoice'),
  getInvoiceDetail: get('/dorvshop/open_invoice/getDetail'),
  findInvoiceByCode: get('/dorvshop/book_info/findInvoiceByCode'),
  openInvoicePlus_finAppPageList: post('/dorvshop/openInvoicePlus/findAppPageList'),
  openInvoicePlus_finAppMonthBookPageList: post('/dorvshop/openInvoicePlus/findAppMonthBookPageList'),
  openInvoicePlus_saveBaseInfo: post('/dorvshop/openInvoicePlus/saveBaseInfo'),
  openInvoicePlus_addInvoiceBooks: post('/dorvshop/openInvoicePlus/addInvoiceBooks'),
  openInvoicePlus_findInfoByParam: get('/dorvshop/openInvoicePlus/findInfoByParam'),
  openInvoicePlus_findInvoiceBooksDetail: get('/dorvshop/openInvoicePlus/findInvoiceBooksDetail'),
}

/** Invoices and invoice-plus requests. */
export default {
  findInvoicePageList: 'POST /dorvshop/book_info/findInvoicePageList',
  open_invoice_record: 'POST /dorvshop/open_invoice/appList',
  saveInvoice: 'POST /dorvshop/open_invoice/saveInvoice',
  getInvoiceDetail: 'GET /dorvshop/open_invoice/getDetail',
  findInvoiceByCode: 'GET /dorvshop/book_info/findInvoiceByCode',
  openInvoicePlus_finAppPageList: 'POST /dorvshop/openInvoicePlus/findAppPageList',
  openInvoicePlus_finAppMonthBookPageList: 'POST /dorvshop/openInvoicePlus/findAppMonthBookPageList',
  openInvoicePlus_saveBaseInfo: 'POST /dorvshop/openInvoicePlus/saveBaseInfo',
  openInvoicePlus_addInvoiceBooks: 'POST /dorvshop/openInvoicePlus/addInvoiceBooks',
  openInvoicePlus_findInfoByParam: 'GET /dorvshop/openInvoicePlus/findInfoByParam',
  openInvoicePlus_findInvoiceBooksDetail: 'GET /dorvshop/openInvoicePlus/findInvoiceBooksDetail',
} as const

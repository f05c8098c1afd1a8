/*
 * Joins accounts, statements and invoices into one area. The spreadsheet and the PDF are services
 * with their own GET routes, apart from the named answers.
 */
import type { Area } from '../../answer'
import { accountAnswers, accountSheet } from './accounts'
import { invoiceAnswers, invoicePdf } from './invoices'
import { statementAnswers } from './statements'

export const supplierFinance: Area = {
  answers: { ...accountAnswers, ...statementAnswers, ...invoiceAnswers },
  services: {
    appExportAccount: { at: 'GET /dorvshop/supplier_account/appExportAccount', answer: accountSheet },
    invoicePdf: { at: 'GET /tax/invoice.pdf', answer: invoicePdf },
  },
}

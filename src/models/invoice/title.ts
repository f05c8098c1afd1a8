import type { ChosenRole } from '../account/role'
import type { Choice } from '../common/choices'
import { sameCode } from '../common/codes'

/** `upType` */
export const TitleKind = { Personal: 1, Company: 2 } as const
export const TITLE_KINDS: Choice<number>[] = [{ value: TitleKind.Personal, label: '个人' }, { value: TitleKind.Company, label: '企业' }]

const ORDINARY = 1
export const CATEGORIES: Choice<number>[] = [{ value: ORDINARY, label: '普票' }, { value: 2, label: '专票' }]

const EMAIL = /^[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,}$/i

/** To whom an invoice is made out. A buyer keeps one of each kind. */
export interface InvoiceTitle {
  id?: number | null
  upType?: number | null
  restaurantCode?: string | null
  invoiceCategory?: number | null
  name?: string | null
  phone?: string | null
  taxpayerIdentification?: string | null
  receiptEmail?: string | null
  bankName?: string | null
  bankAccount?: string | null
  companyPhone?: string | null
  companyAddress?: string | null
}

export const isCompany = ({ upType }: InvoiceTitle) => sameCode(upType, TitleKind.Company)

/** What the saved title lacks is taken from the buyer, whose receiver is no company. */
export function titleForm(saved: InvoiceTitle, role?: Pick<ChosenRole, 'receiver' | 'receiveTel'> | null): InvoiceTitle {
  return {
    ...saved,
    name: saved.name ?? (isCompany(saved) ? '' : role?.receiver ?? ''),
    phone: saved.phone ?? role?.receiveTel ?? '',
    invoiceCategory: saved.invoiceCategory ?? ORDINARY,
    receiptEmail: saved.receiptEmail ?? '',
  }
}

export function titleErrors(title: InvoiceTitle) {
  const { name, phone, taxpayerIdentification, receiptEmail } = title
  return {
    name: name ? '' : isCompany(title) ? '请输入企业名称' : '请输入姓名',
    taxpayerIdentification: isCompany(title) && !taxpayerIdentification?.trim() ? '请输入纳税人识别号' : '',
    phone: phone ? '' : '请输入电话',
    receiptEmail: receiptEmail?.trim() && !EMAIL.test(receiptEmail) ? '请输入正确的邮箱地址' : '',
  }
}

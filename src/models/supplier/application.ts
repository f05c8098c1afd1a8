import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'
import { labelOf } from '../common/choices'
import { sameCode } from '../common/codes'
import { commaList } from '../common/lists'
import { YesNo } from './goods/product'
import { SupplierState, SupplierType } from './supplier'

export const SUPPLIER_TYPES: Choice<Code>[] = [
  { value: SupplierType.Platform, label: '平台' },
  { value: SupplierType.Replenishment, label: '补采' },
  { value: SupplierType.Government, label: 'G端' },
]

export const INVOICE_CHOICES: Choice<Code>[] = [{ value: YesNo.Yes, label: '是' }, { value: YesNo.No, label: '否' }]

export const BUSINESS_TYPES: Choice<Code>[] = [
  { value: 1, label: '小规模' },
  { value: 2, label: '一般纳税人' },
  { value: 3, label: '个体工商户' },
]

export const FIRST_REVIEW: Choice<number>[] = [
  { value: SupplierState.AwaitingExamination, label: '待审核' },
  { value: SupplierState.Open, label: '通过(可修改联系电话)' },
  { value: SupplierState.Rejected, label: '不通过(可修改后重新提交)' },
  { value: SupplierState.ShutDown, label: '已关停(可联系后台重新启用)' },
]

export const FinalReview = { Waiting: 1, Approved: 2, Rejected: 3 } as const

export const FINAL_REVIEW: Choice<number>[] = [
  { value: FinalReview.Waiting, label: '待审核' },
  { value: FinalReview.Approved, label: '通过(可修改联系电话)' },
  { value: FinalReview.Rejected, label: '不通过(可修改后重新提交)' },
]

/** A supplier's record as given in its application. Pictures are texts with commas between them, except `shopPhotos`. */
export interface SupplierApplication {
  id?: number | null
  /** The mobile of the platform's salesperson who opens the account. */
  framePhone?: string | null
  name?: string | null
  linkName?: string | null
  linkPhone?: string | null
  address?: string | null
  longitude?: number | string | null
  latitude?: number | string | null
  areaName?: string | null
  areaCode?: string | null
  bankName?: string | null
  /** The bank's clearing number. */
  bankNumber?: string | null
  bankAccount?: string | null
  payeeName?: string | null
  businessLicenseUrl?: string | null
  foodBusinessLicense?: string | null
  shopPhotos?: string[] | null
  legalIdCardFront?: string | null
  legalIdCardBack?: string | null
  supplierType?: Code | null
  isInvoice?: Code | null
  merchantTaxId?: string | null
  /** Its account at the tax bureau. */
  loginName?: string | null
  businessType?: Code | null
  businessTypeName?: string | null
  channelId?: Code | null
  channelName?: string | null
  unifiedCreditCode?: string | null
  state?: Code | null
  finallyExamineState?: Code | null
  finallyExaRefundReason?: string | null
}

export interface BankEntry {
  bankName: string
  bankNumber?: string | null
}

export type ApplicationForm = ReturnType<typeof formOf>
export type ApplicationField = keyof ReturnType<typeof faultsOf>

export function formOf(stored: SupplierApplication = {}) {
  const text = (value?: Code | null) => String(value ?? '')
  return {
    id: stored.id ?? null,
    subscriber: text(stored.framePhone),
    supplierType: stored.supplierType || SupplierType.Platform as Code,
    channelId: stored.channelId ?? '',
    channelName: text(stored.channelName),
    areaCode: text(stored.areaCode),
    areaName: text(stored.areaName),
    supplierName: text(stored.name),
    contactName: text(stored.linkName),
    contactPhone: text(stored.linkPhone),
    businessType: stored.businessType ?? '',
    isInvoice: stored.isInvoice || YesNo.Yes as Code,
    merchantTaxId: text(stored.merchantTaxId),
    loginName: text(stored.loginName),
    adress: text(stored.address),
    lat: stored.latitude ?? '',
    lng: stored.longitude ?? '',
    bankName: text(stored.bankName),
    bankNumber: text(stored.bankNumber),
    bankAccount: text(stored.bankAccount),
    payeeName: text(stored.payeeName),
    unifiedCreditCode: text(stored.unifiedCreditCode),
    shopPhotos: stored.shopPhotos ?? [],
    legalIdCardFront: commaList(stored.legalIdCardFront),
    legalIdCardBack: commaList(stored.legalIdCardBack),
    businessLicenseUrl: commaList(stored.businessLicenseUrl),
    foodBusinessLicense: commaList(stored.foodBusinessLicense),
  }
}

/** What to tell under each field; an empty text where nothing is wrong. */
export function faultsOf(form: ApplicationForm) {
  const unless = (met: unknown, message: string) => met ? '' : message
  return {
    subscriber: unless(/^\d{11}$/.test(form.subscriber), '请输入BD手机号'),
    channelName: unless(form.channelName, '请选择合作商'),
    areaName: unless(form.areaName, '请输入站点'),
    supplierName: unless(form.supplierName, '请输入供应商名称'),
    contactName: unless(form.contactName, '请输入联系人'),
    contactPhone: unless(/^\d+$/.test(form.contactPhone), '请输入联系电话') || unless(form.contactPhone.length === 11, '联系电话输入不正确'),
    businessType: unless(labelOf(BUSINESS_TYPES, form.businessType), '请选择企业类型'),
    merchantTaxId: unless(form.merchantTaxId, '请输入发票税号'),
    loginName: unless(form.loginName, '请输入电税账号'),
    adress: unless(form.adress, '请选择详细地址'),
    bankName: unless(form.bankName, '请输入收款银行'),
    bankNumber: unless(form.bankNumber, '请输入银行行号'),
    bankAccount: unless(/^\d+$/.test(form.bankAccount), '请输入收款账号'),
    payeeName: unless(form.payeeName, '请输入收款方姓名'),
    unifiedCreditCode: unless(form.unifiedCreditCode, '请输入统一社会信用代码'),
    businessLicenseUrl: unless(form.businessLicenseUrl.length, '请选择营业执照'),
    foodBusinessLicense: unless(form.foodBusinessLicense.length, '请选择食品经营许可证'),
  }
}

export function applicationOf(form: ApplicationForm) {
  return {
    framePhone: form.subscriber,
    linkName: form.contactName,
    name: form.supplierName,
    linkPhone: form.contactPhone,
    address: form.adress,
    longitude: form.lng,
    latitude: form.lat,
    id: form.id,
    areaName: form.areaName,
    areaCode: form.areaCode,
    bankName: form.bankName,
    bankAccount: form.bankAccount,
    payeeName: form.payeeName,
    businessLicenseUrl: form.businessLicenseUrl.join(),
    foodBusinessLicense: form.foodBusinessLicense.join(),
    supplierType: form.supplierType,
    isInvoice: form.isInvoice,
    shopPhotos: form.shopPhotos,
    legalIdCardFront: form.legalIdCardFront.join(),
    legalIdCardBack: form.legalIdCardBack.join(),
    merchantTaxId: form.merchantTaxId,
    loginName: form.loginName.replace(/\s/g, ''),
    businessType: form.businessType,
    businessTypeName: labelOf(BUSINESS_TYPES, form.businessType),
    channelId: form.channelId,
    channelName: form.channelName,
    unifiedCreditCode: form.unifiedCreditCode,
    bankNumber: form.bankNumber.replace(/\s/g, ''),
  }
}

/** A supplier that has been shut down can send nothing. */
export function wayToSend({ state }: SupplierApplication): 'add' | 'update' | undefined {
  if (sameCode(state, SupplierState.ShutDown))
    return undefined
  return labelOf(FIRST_REVIEW, state) ? 'update' : 'add'
}

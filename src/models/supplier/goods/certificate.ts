import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import { commaList } from '../../common/lists'

export const CheckState = { Waiting: 0, Approved: 1, Rejected: 2 } as const

/** An inspection report, a health certificate or the like, which the platform reviews. */
export interface CertificateRecord {
  id: number
  qualificationsType: string
  /** Its pictures, with commas between them. */
  qualificationsUrl?: string | null
  /** The first and second category level, with a comma between them. */
  productTypeIds?: string | null
  productTypeNames?: string | null
  createTime: number
}

export interface CertificateCounts {
  count0?: number | null
  count1?: number | null
  count2?: number | null
}

/** A supplier's qualification pictures. They are reviewed together, with the same states as a product. */
export interface QualificationPictureSet {
  qualificationsUrl?: string | null
  examineState?: Code | null
  examineTime?: Time
  refundReason?: string | null
}

/** The first and second level of a category, and the text that names them. */
export interface CertificateCategory {
  category: string
  productType1: Code
  productType2: Code
}

export interface CertificateForm {
  id?: number
  qualificationsType?: string
  appliesTo: CertificateCategory
  pictures: string[]
}

export const NO_CATEGORY: CertificateCategory = { category: '', productType1: '', productType2: '' }

export function certificateTabs(counts?: CertificateCounts): Choice<number>[] {
  return [
    { value: CheckState.Approved, label: '已通过', count: counts && (counts.count1 ?? 0) },
    { value: CheckState.Waiting, label: '待审核', count: counts && (counts.count0 ?? 0) },
    { value: CheckState.Rejected, label: '未通过', count: counts && (counts.count2 ?? 0) },
  ]
}

export function categoryOf(levels: { id: Code, typeName: string }[]): CertificateCategory {
  return { category: levels.map(({ typeName }) => typeName).join('-'), productType1: levels[0]?.id ?? '', productType2: levels[1]?.id ?? '' }
}

export function categoryFilter({ productType1, productType2 }: CertificateCategory): string {
  return productType1 ? `${productType1},${productType2}` : ''
}

export function certificateForm(certificate?: CertificateRecord): CertificateForm {
  const [productType1 = '', productType2 = ''] = certificate?.productTypeIds?.split(',') ?? []
  return {
    id: certificate?.id,
    qualificationsType: certificate?.qualificationsType,
    appliesTo: { category: certificate?.productTypeNames ?? '', productType1, productType2 },
    pictures: commaList(certificate?.qualificationsUrl),
  }
}

/** A health certificate belongs to a person, so it needs no category. */
export function needsCategory({ qualificationsType }: CertificateForm): boolean {
  return qualificationsType !== '健康证'
}

export function certificateFault(form: CertificateForm): string | undefined {
  if (!form.qualificationsType)
    return '请选择票证类型！'
  if (needsCategory(form) && !form.appliesTo.category)
    return '请选择商品分类！'
  return form.pictures.length ? undefined : '请选择票证图片！'
}

/** The category of a form that doesn't show it isn't sent. */
export function certificateBody(form: CertificateForm) {
  const { id, qualificationsType, pictures } = form
  const { category, productType1, productType2 } = needsCategory(form) ? form.appliesTo : NO_CATEGORY
  return {
    id,
    qualificationsType,
    category,
    productType1,
    productType2,
    productTypeIds: `${productType1},${productType2}`,
    productTypeNames: category,
    qualificationsUrl: pictures.join(),
  }
}

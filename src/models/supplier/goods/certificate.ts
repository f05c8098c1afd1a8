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

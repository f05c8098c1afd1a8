import type { OrderLine } from './order'
import { isSet, sameCode } from '../common/codes'

/** The kinds of photos, in the order of the forms and of the example pictures. */
export const PHOTO_KINDS = [
  { field: 'productFullPic', title: '商品完整图' },
  { field: 'productLabelPic', title: '商品标签图' },
  { field: 'descriptionPic', title: '损坏描述图' },
] as const
export type PhotoField = typeof PHOTO_KINDS[number]['field']

export const PHOTOS_PER_KIND = 3

/** Goods that never arrived can't be photographed. */
const TYPE_WITHOUT_PHOTOS = 3

export interface Proof extends Record<PhotoField, string[]> {
  description: string
}

/** What a buyer fills in for one line; the codes are values of the after-sale dictionaries. */
export interface Claim extends Proof {
  afterSaleTypeParent: string
  afterSaleTypeChildren: string
  wantHandle: string
}

/** A line of the editor. */
export interface ClaimLine extends Claim {
  line: OrderLine
  ticked: boolean
}

type ClaimedGoods = Pick<OrderLine, 'bookCode' | 'productId' | 'productNormId'> & { productName?: string }

/** One line of an application, as the backend takes it. It covers the whole order line, so it has no amount. */
export type AfterSaleRecord = ReturnType<typeof afterSaleRecord>

export function blankProof(): Proof {
  return { productFullPic: [], productLabelPic: [], descriptionPic: [], description: '' }
}

export function blankClaim(): Claim {
  return { afterSaleTypeParent: '', afterSaleTypeChildren: '', wantHandle: '', ...blankProof() }
}

export function claimLine(line: OrderLine, ticked = false): ClaimLine {
  return { line, ticked, ...blankClaim() }
}

/** The first thing that a claim still lacks. */
export function missingField(claim: Claim) {
  if (!isSet(claim.afterSaleTypeParent))
    return 'afterSaleTypeParent'
  if (!isSet(claim.wantHandle))
    return 'wantHandle'
  const kinds = sameCode(claim.afterSaleTypeParent, TYPE_WITHOUT_PHOTOS) ? [] : PHOTO_KINDS
  return kinds.find(({ field }) => !claim[field].length)?.field ?? (claim.description ? undefined : 'description')
}

const REFUSALS = {
  afterSaleTypeParent: '请选择售后类型',
  wantHandle: '请选择售后诉求',
  productFullPic: '请上传商品完整图',
  productLabelPic: '请上传商品标签图',
  descriptionPic: '请上传损坏描述图',
  description: '请填售后描述',
}

/** Why these claims can't go out: what the last incomplete one lacks. */
export function applicationRefusal(claims: Claim[]): string | undefined {
  if (!claims.length)
    return '请选择售后商品'
  const missing = claims.map(missingField).reverse().find(Boolean)
  return missing && REFUSALS[missing]
}

export function hasProof(proof: Proof): boolean {
  return !!proof.description || PHOTO_KINDS.some(({ field }) => proof[field].length > 0)
}

export function proofRecord({ productFullPic, productLabelPic, descriptionPic, description }: Proof) {
  return { productFullPic: productFullPic.join(','), productLabelPic: productLabelPic.join(','), descriptionPic: descriptionPic.join(','), description }
}

export function afterSaleRecord({ bookCode, productId, productNormId, productName }: ClaimedGoods, claim: Claim) {
  const { afterSaleTypeParent, afterSaleTypeChildren, wantHandle } = claim
  return { bookCode, productId, productNormId, productName, afterSaleTypeParent, afterSaleTypeChildren, wantHandle, ...proofRecord(claim) }
}

export const canClaim = ({ isAfterSale }: OrderLine) => sameCode(isAfterSale, 0)
export const hasCase = ({ isAfterSale }: OrderLine) => Number(isAfterSale) > 0
export const isTooLate = ({ isAfterSale }: OrderLine) => Number(isAfterSale) < 0

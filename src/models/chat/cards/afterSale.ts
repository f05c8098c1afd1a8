import type { Claim } from '../../order/afterSale'
import type { BuyerCase } from '../../order/afterSaleCase'
import type { AfterSaleEntry } from '../../order/afterSaleDictionary'
import type { OrderLine, OrderRecord } from '../../order/order'
import { isSet, sameCode } from '../../common/codes'
import { blankClaim, canClaim, missingField } from '../../order/afterSale'
import { isFinished, listedOrder } from '../../order/order'

export interface ClaimChoices {
  /** A tree of two levels. */
  types: AfterSaleEntry[]
  wishes: AfterSaleEntry[]
}

type DetailLine = OrderLine & { productNorm?: string | null, productFullPic?: string | null }

/** A product of the form, and what the user has filled in for it. */
export interface FormLine extends Claim {
  line: DetailLine
  /** Pictures that are still being uploaded. */
  uploading: number
}

export interface ResultItem {
  productName: string
  afterSaleTypeName: string
  wantHandleName: string
}

/** What was submitted for one order, over all submissions. */
export interface AfterSaleResult {
  items: ResultItem[]
  submitTime: string
  orderNo: string
}

export const orderKey = ({ bookCode, id }: OrderRecord) => bookCode || String(id)

export function isInAfterSaleWindow(order: OrderRecord, now: number): boolean {
  return isFinished(order) && !!order.afterTimeStamp && listedOrder(order, now).showAfterSale
}

/** A product of the order, and what the user has `filled` in for it already. */
export function formLine(order: OrderRecord, product: DetailLine, filled?: FormLine): FormLine {
  const line = {
    ...product,
    bookCode: orderKey(order),
    productNorm: product.normWeChartVo?.packgeUnitName || product.productNorm,
    productPic: product.productPic || product.productFullPic,
    price: product.price || product.totalPrice || 0,
    isAfterSale: product.isAfterSale ?? 0,
  }
  return { uploading: 0, ...blankClaim(), ...filled, line }
}

/** The user chooses among the types of the second level. */
export function typeChoices({ types }: ClaimChoices) {
  return types.flatMap(parent => (parent.children ?? []).map(({ dictValue, dictLabel }) => ({ dictValue, dictLabel, parentValue: parent.dictValue })))
}

/** The lines that the user has begun to fill in; a picture of the label or the damage alone is no beginning. */
export function candidatesOf(lines: FormLine[]): FormLine[] {
  return lines.filter(each => canClaim(each.line) && (isSet(each.afterSaleTypeParent) || isSet(each.wantHandle) || each.description || each.productFullPic.length))
}

/** What the first incomplete candidate lacks. */
export function formRefusal(candidates: FormLine[]): string | undefined {
  return candidates.length ? candidates.map(lineRefusal).find(Boolean) : '请先选择售后商品并填写信息'
}

function lineRefusal(claim: FormLine): string | undefined {
  if (claim.uploading)
    return '图片上传中...'
  const name = `【${claim.line.productName}】`
  const missing = missingField({ ...claim, description: claim.description.trim() })
  return missing && {
    afterSaleTypeParent: `请选择${name}的售后类型`,
    wantHandle: `请选择${name}的售后诉求`,
    productFullPic: `请上传${name}的商品完整图`,
    productLabelPic: `请上传${name}的商品标签图`,
    descriptionPic: `请上传${name}的损坏描述图`,
    description: `请填写${name}的售后描述`,
  }[missing]
}

/** The codes of a claim or a case in words; one that the dictionaries lack stays as it is. */
export function claimNames({ types, wishes }: ClaimChoices, claim: Partial<Pick<BuyerCase, 'afterSaleTypeParent' | 'afterSaleTypeChildren' | 'wantHandle'>>) {
  const [parent, child] = [claim.afterSaleTypeParent, claim.afterSaleTypeChildren].map(code => labelIn(flattened(types), code))
  return { afterSaleTypeName: [parent || '-', child].filter(Boolean).join('-'), wantHandleName: labelIn(wishes, claim.wantHandle) || '-' }
}

function flattened(entries: AfterSaleEntry[]): AfterSaleEntry[] {
  return entries.flatMap(entry => [entry, ...flattened(entry.children ?? [])])
}

function labelIn(entries: AfterSaleEntry[], code: unknown): string {
  return isSet(code) ? [...entries].reverse().find(({ dictValue }) => sameCode(dictValue, code))?.dictLabel || String(code) : ''
}

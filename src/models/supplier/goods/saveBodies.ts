import type { NormDraft } from './normDraft'
import type { SupplierNorm } from './product'
import type { ProductDraft, ProductForm } from './productForm'
import { priceValue } from '../../common/money'
import { savedPrices } from './prices'
import { Channel } from './productForm'
import { getPropertyValues } from './properties'

const ROLE_CODES = { [Channel.Wholesale]: '1', [Channel.Shops]: '2', [Channel.Consumers]: '3' }

export type NormBody = ReturnType<typeof normFields> & { normId?: number }

/** A record for each norm, each with all fields of the product. */
export function newProductBody(draft: ProductDraft, supplierId: number | string) {
  return draft.norms.map(norm => ({ supplierId, ...productFields(draft), ...normFields(norm, draft.form), imageType: 1 }))
}

export function changedProductBody(draft: ProductDraft, productId: number) {
  const norms = draft.norms.map<NormBody>(norm => ({ normId: norm.normId, ...normFields(norm, draft.form) }))
  return { productId, ...productFields(draft), sourceType: 1, norms }
}

/** Whether no price, unit, content, weight or volume has changed, and no norm was added or removed. */
export function areSameNorms(norms: NormBody[], stored: SupplierNorm[]): boolean {
  const keys = (list: (NormBody | SupplierNorm)[]) => list.map(normKey).sort().join('\n')
  return keys(norms) === keys(stored)
}

function normKey(norm: NormBody | SupplierNorm): string {
  const { normId, priceUnit, priceUnitName, notePackageUnitName, unitCount, weight, volume } = norm
  return [normId, priceUnit, priceUnitName, notePackageUnitName, priceValue(norm.unitPrice), priceValue(norm.truePrice), unitCount, weight, volume].join('|')
}

function productFields({ form, properties }: ProductDraft) {
  return {
    productName: form.name,
    productDes: form.productDes,
    typeId: form.typeId,
    parentIds: form.parentIds,
    isScattered: form.isScattered ?? 0,
    isFullGift: form.isFullGift,
    picList: [...form.picList, ...form.dynamicImageDetailList],
    qcReport: form.qcReport.join(),
    proList: getPropertyValues(properties),
  }
}

function normFields(norm: NormDraft, form: ProductForm) {
  return {
    unitCount: norm.unitCount,
    priceUnit: norm.priceUnit,
    priceUnitName: norm.priceUnitName,
    notePackageUnitName: norm.pkgUnitName,
    pkgUnitName: norm.pkgUnitName,
    pkgUnit: norm.pkgUnit,
    pkgCount: 1,
    weight: norm.weight,
    volume: Number(norm.volume),
    ...savedPrices(norm.unitPrice, norm.truePrice, norm.ratePer),
    roleCode: ROLE_CODES[form.radio],
    amount: form.radio === Channel.Wholesale ? form.amount : undefined,
    isPromotional: form.isPromotional,
    promotionalCondition: form.promotionalCondition,
    restrictedQuantity: form.restrictedQuantity,
    fullPrice: form.fullPrice,
    productRelationIds: form.relationProduct.map(({ productId }) => productId).join(),
  }
}

import type { NormDraft } from './normDraft'
import type { NormTerms, PictureRecord, RelatedProduct, SupplierProduct } from './product'
import type { PropertyField } from './properties'
import type { Template } from './template'
import { sameCode } from '../../common/codes'
import { commaList } from '../../common/lists'
import { DESCRIPTION } from '../../goods/product'
import { wrongNorm } from './normDraft'
import { Condition, PictureType, YesNo } from './product'
import { missingValue, namesMaker } from './properties'

export enum Channel {
  Shops = '商务端',
  Consumers = '客户端',
  Wholesale = '批发端',
}

const USUAL_BATCH = 50
const WHOLESALE_ROLE = 1
const SHOP_ROLE = 2

const SPECIAL_CHARACTER = /[`~!#$%^&*@=<>?:{}|￥…《》？：“”；‘’，。、]/
const SYMBOL = /[\u{1F000}-\u{1FBFF}\u2122-\u2B55\u303D\u3030\xA9\xAE]|\d\uFE0F?\u20E3|[\u203C-\u3299]\uFE0F/u

/** The promotion can't be set in the editor: it comes with a stored product. */
interface Promotion {
  isPromotional: number
  restrictedQuantity?: number
  promotionalCondition?: number
  /** In fen. */
  fullPrice?: number
  relationProduct: RelatedProduct[]
}

export interface ProductForm extends Promotion {
  name: string
  productDes: string
  typeId?: number
  parentIds: string
  /** The name of the category. */
  sort: string
  /** "1" when the category demands a quality report. */
  qcReportNotNull: string
  qcReport: string[]
  isScattered?: number
  isFullGift: number
  radio: Channel
  /** The smallest batch of the wholesale channel. */
  amount: number | string
  picList: PictureRecord[]
  dynamicImageDetailList: PictureRecord[]
}

/** All that the editor saves. */
export interface ProductDraft {
  form: ProductForm
  norms: NormDraft[]
  properties: PropertyField[]
}

export function emptyForm(): ProductForm {
  return {
    name: '',
    productDes: '',
    parentIds: '',
    sort: '',
    qcReportNotNull: '0',
    qcReport: [],
    isScattered: 0,
    isFullGift: YesNo.No,
    radio: Channel.Shops,
    amount: USUAL_BATCH,
    picList: [],
    dynamicImageDetailList: [],
    isPromotional: YesNo.No,
    relationProduct: [],
  }
}

export function storedForm(product: SupplierProduct): ProductForm {
  const first = product.norms?.[0]
  return {
    ...takenOver(product, first),
    productDes: product.productDes ?? '',
    qcReport: commaList(product.qcReport),
    // A report can be replaced, not taken away.
    qcReportNotNull: product.qcReport ? '1' : '0',
    isScattered: Number(product.isScattered ?? 0),
    radio: channelOf(first?.roleCode),
    isPromotional: Number(first?.isPromotional) || YesNo.No,
    picList: (product.picture ?? []).map(thumbnailUrl => ({ thumbnailType: PictureType.Main, thumbnailUrl })),
    dynamicImageDetailList: (product.detailPicture ?? []).map(thumbnailUrl => ({ thumbnailType: PictureType.Detail, thumbnailUrl })),
  }
}

export function copiedForm(template: Template): ProductForm {
  return {
    ...takenOver(template, template.normWeChartVo?.[0]),
    productDes: template.proList?.find(({ propertiesId }) => sameCode(propertiesId, DESCRIPTION))?.extPro ?? '',
    isScattered: undefined,
    picList: [...template.picList ?? []],
    dynamicImageDetailList: [...template.detailPicList ?? []],
  }
}

/** A template's properties without the description, which has its own field; the supplier replaces the maker. */
export function copiedProperties({ proList }: Template) {
  return (proList ?? [])
    .filter(({ propertiesId }) => !sameCode(propertiesId, DESCRIPTION))
    .map(property => namesMaker(property) ? { ...property, extPro: '' } : property)
}

/** The role by which categories, their properties and their units are looked up. */
export function lookUpRole({ radio }: ProductForm): number {
  return radio === Channel.Consumers ? 3 : SHOP_ROLE
}

/** The categories above the product's own, from the top. */
export function parentsOf({ parentIds }: ProductForm): string[] {
  return parentIds ? parentIds.split(',') : []
}

export function hasThreeLevels(form: ProductForm): boolean {
  return parentsOf(form).length > 1
}

export function canAddNorm({ radio, isPromotional, isFullGift }: ProductForm): boolean {
  return radio === Channel.Shops && isPromotional !== YesNo.Yes && isFullGift !== YesNo.Yes
}

export function hasRelatedProducts({ isPromotional, promotionalCondition }: ProductForm): boolean {
  return isPromotional === YesNo.Yes && promotionalCondition === Condition.RelatedProducts
}

export function isAllowedName(name: string): boolean {
  return !SPECIAL_CHARACTER.test(name) && !SYMBOL.test(name)
}

/** The messages that stand at the form's own fields. */
export function fieldErrors(form: ProductForm) {
  return {
    name: form.name ? '' : '请输入商品名称',
    sort: form.sort ? '' : '请选择分类',
    picList: wrongPictures(form.picList, '请至少上传1张图片'),
    dynamicImageDetailList: wrongPictures(form.dynamicImageDetailList, '请上传详情图'),
    productDes: form.productDes.trim() ? '' : '请输入商品描述',
  }
}

/** The first reason why the product can't be saved. */
export function refusal({ form, norms, properties }: ProductDraft): string | undefined {
  const promotional = form.isPromotional === YesNo.Yes
  const missing = (fields: PropertyField[]) => fields.map(field => missingValue(field, form.isScattered))
  return [
    promotional && form.radio === Channel.Shops && norms.length > 1 && '促销商品只能添加一个规格',
    !isAllowedName(form.name) && '商品名称不能输入特殊字符或表情包',
    form.qcReportNotNull === '1' && !form.qcReport.length && '请选择质检报告',
    promotional && wrongPromotion(form),
    ...missing(properties.filter(({ origin }) => origin === 'category')),
    ...Object.values(fieldErrors(form)),
    ...missing(properties),
    wrongNorm(norms),
  ].find(Boolean) || undefined
}

function wrongPromotion({ restrictedQuantity, promotionalCondition, relationProduct, fullPrice }: Promotion): string | undefined {
  if (!restrictedQuantity)
    return '请填写限购数量'
  if (!promotionalCondition)
    return '请选择促销条件'
  if (promotionalCondition === Condition.RelatedProducts && !relationProduct.length)
    return '请选择关联商品'
  if (promotionalCondition === Condition.OrderAmount && !fullPrice)
    return '请填写满金额'
}

function wrongPictures(pictures: PictureRecord[], ifNone: string): string {
  if (!pictures.length)
    return ifNone
  return pictures.every(({ thumbnailUrl }) => thumbnailUrl) ? '' : '上传失败重新上传'
}

function takenOver(product: SupplierProduct | Template, first?: NormTerms): ProductForm {
  return {
    ...emptyForm(),
    name: product.productName,
    typeId: product.typeId ?? undefined,
    parentIds: product.parentIds ?? '',
    isFullGift: Number(product.isFullGift) || YesNo.No,
    amount: (sameCode(first?.roleCode, WHOLESALE_ROLE) && first?.amount) || USUAL_BATCH,
    restrictedQuantity: first?.restrictedQuantity || undefined,
    promotionalCondition: Number(first?.promotionalCondition) || undefined,
    fullPrice: first?.fullPrice || undefined,
    relationProduct: first?.promRelationList ?? [],
  }
}

function channelOf(roleCode: unknown): Channel {
  if (sameCode(roleCode, SHOP_ROLE))
    return Channel.Shops
  return sameCode(roleCode, WHOLESALE_ROLE) ? Channel.Wholesale : Channel.Consumers
}

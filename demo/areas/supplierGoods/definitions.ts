/*
 * Serves the fixed choices a supplier meets when describing goods: child categories, property
 * definitions, cuts and price units. The properties come from constant tables, while three answers
 * walk the world's category tree through one shared test for meat. The property tables also settle
 * the source type stamped on properties when a product is saved, so a change to them reaches both
 * the form and the stored goods.
 */
import type { PropertyDefinition } from '../../../src/models/supplier/goods/properties'
import type { Answers } from '../../answer'
import type { World } from '../../world'
import { need } from '../../answer'
import { CITY } from '../account/people'
import { unitCode } from './world'

const ATTRIBUTE = 2
const TAG = 3
/** The first-level category whose goods need a report, name their cut and are priced by weight. */
const MEAT = 11002

const supplierProperties = [
  property(30, '等级', ['优质', '普通', '食堂菜', '自定义']),
  property(32, '瑕疵占比', ['3%以内', '5%以内', '7%以内', '自定义']),
  { ...property(31, '标签'), sourceType: TAG },
]

/**
 * The spread sets a sourceType over the 1 that the helper gives, so it must come before the
 * override.
 */
const otherProperties = [
  { ...property(11, '贮存条件', ['阴凉通风', '冷藏', '冷冻', '自定义']), sourceType: ATTRIBUTE },
  property(13, '保质期'),
  { ...property(10, '产地'), sourceType: ATTRIBUTE },
  property(26, '尺寸'),
  property(36, '配料(成分)'),
  property(38, '生产(或包装)日期'),
  property(37, '食用方法'),
  property(39, '生产商名称'),
  property(40, '地址'),
  property(41, '联系方式'),
  property(42, '品牌'),
  property(43, '口感'),
  property(44, '采摘日期'),
]

/** What the platform lays down for all products. */
export const definitions: Answers = {
  findListToSupplier({ world, data }) {
    need(data, 'parentId')
    return world.categories
      .filter(({ parentId }) => parentId === Number(data.parentId))
      .map(({ id, typeName }) => ({ id, typeName, qcReportNotNull: isMeat(world, id) ? '1' : '0' }))
  },
  findSProductPreteriesList: () => supplierProperties,
  productPropertiesList: () => [...supplierProperties, ...otherProperties],
  findProductProListByThirdTypeId({ world, data }) {
    need(data, 'thirdTypeId', 'roleCode')
    return isMeat(world, data.thirdTypeId) ? [{ productProId: 50, propertiesName: '分割方式', required: true }] : []
  },
  findProductTypePriceUnit({ world, data }) {
    need(data, 'typeId', 'roleCode')
    return isMeat(world, data.typeId) ? ['斤', '千克'].map(name => ({ priceUnit: unitCode(name) })) : []
  },
  findDefultSetBusinessArea: () => CITY,
}

/**
 * Compares ids strictly, so the id must be a number. For example, 31 gives 3, 11 gives 2, and 13
 * or an unlisted id gives 1.
 */
export function sourceTypeOf(propertiesId: unknown): number {
  return [...supplierProperties, ...otherProperties].find(({ id }) => id === propertiesId)?.sourceType ?? 1
}

/**
 * Climbs exactly two parents, so it holds for third-level categories and is false for the
 * first-level one and its direct children. An unknown id has no parent, becomes NaN on the next
 * step, matches nothing and gives false.
 */
function isMeat({ categories }: World, thirdTypeId: unknown): boolean {
  const parentOf = (typeId: unknown) => categories.find(({ id }) => id === Number(typeId))?.parentId
  return parentOf(parentOf(thirdTypeId)) === MEAT
}

function property(id: number, propertiesName: string, options: string[] = []): PropertyDefinition {
  return { id, propertiesName, sourceType: 1, required: false, propertiesValueList: options.map(extPro => ({ extPro })) }
}

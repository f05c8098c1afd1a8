import type { Property } from '../../goods/product'
import { sameCode } from '../../common/codes'

export const CUSTOM = '自定义'

const BASIC_SET = ['贮存条件', '保质期', '产地', '尺寸']
/** What the label of a bulk product must tell. */
const LABEL_SET = ['配料(成分)', '生产(或包装)日期', '食用方法', '生产商名称', '地址', '联系方式']
const MAKER_PROPERTIES: Record<number, keyof Maker> = { 39: 'name', 40: 'address', 41: 'linkPhone' }
const INPUT_LIMITS: Record<number, number> = { 26: 30, 36: 30, 37: 20, 39: 12, 40: 30, 41: 11 }
const DEFECT_SHARE = '瑕疵占比'
const DEFECTS_BY_GRADE: Record<string, string> = { 优质: '3%以内', 普通: '5%以内', 食堂菜: '7%以内' }

interface PropertyOption {
  extPro: string
  disabled?: boolean | null
}

export interface PropertyDefinition {
  id: number
  propertiesId?: number | null
  propertiesName: string
  propertiesValueList?: PropertyOption[] | null
  required?: boolean | number | null
  sourceType?: number | null
  value?: string | null
}

export interface CategoryProperty extends Pick<PropertyDefinition, 'propertiesName' | 'propertiesValueList' | 'required'> {
  productProId: number
}

/** The supplier, who is the maker until they say otherwise. */
export interface Maker {
  name?: string | null
  address?: string | null
  linkPhone?: string | null
}

/** A property in the editor. */
export interface PropertyField {
  id: number
  propertiesName: string
  origin: 'category' | 'supplier' | 'basic' | 'added'
  options: PropertyOption[]
  required: boolean
  value: string
  /** The text that goes with the choice "自定义". */
  inputValue: string
}

export function categoryFields(properties: CategoryProperty[], stored: Property[]): PropertyField[] {
  return properties.map(({ productProId: id, propertiesName }) => field({ id, propertiesName }, 'category', { required: true, value: storedValue(stored, id) }))
}

export function supplierFields(definitions: PropertyDefinition[], stored: Property[]): PropertyField[] {
  return definitions.filter(({ propertiesName }) => propertiesName !== '标签').map((definition) => {
    const value = storedValue(stored, definition.id)
    const options = definition.propertiesValueList ?? []
    const isCustom = options.length > 0 && !options.some(({ extPro }) => extPro === value)
    return field(definition, 'supplier', { required: true, ...isCustom ? { value: CUSTOM, inputValue: value } : { value } })
  })
}

/** The properties of a stored product or a template, or else the basic set; then the rest of the label set. */
export function basicFields(definitions: PropertyDefinition[], stored: Property[] | undefined, maker: Maker = {}): PropertyField[] {
  const first = stored
    ? stored.flatMap(({ propertiesId }) => definitions.find(({ id }) => sameCode(id, propertiesId)) ?? [])
    : definitions.filter(isBasic).map(definition => ({ ...definition, required: true }))
  const labels = definitions.filter(definition => isLabel(definition) && !first.includes(definition))
  return [...first, ...labels].map(definition => field(definition, 'basic', {
    value: storedValue(stored ?? [], definition.id) || maker[MAKER_PROPERTIES[definition.id]] || '',
  }))
}

export function addedField({ id, propertiesId, propertiesName, value }: PropertyDefinition): PropertyField {
  return field({ id: propertiesId || id, propertiesName }, 'added', { value: value ?? '' })
}

/** What "添加更多属性" offers. */
export function addableDefinitions(definitions: PropertyDefinition[], used: { id: number }[]): PropertyDefinition[] {
  return definitions.filter(definition => !isBasic(definition) && !used.some(({ id }) => id === addedField(definition).id))
}

export function namesMaker({ propertiesId }: Property): boolean {
  return propertiesId in MAKER_PROPERTIES
}

export function isRequired(field: PropertyField, isScattered?: number): boolean {
  if (isDefectShare(field))
    return false
  return field.origin === 'basic' && isLabel(field) ? isScattered === 1 : field.required
}

export function isDateField({ origin, propertiesName, options }: PropertyField): boolean {
  return (origin === 'basic' || origin === 'added') && !options.length && propertiesName.includes('日期')
}

/** How many characters can be typed. A stored value that is longer is shown whole, as it is saved. */
export function inputLimit({ id, origin, value, inputValue }: PropertyField): number {
  const limit = origin === 'category' ? 20 : INPUT_LIMITS[id] ?? 6
  return Math.max(limit, (value === CUSTOM ? inputValue : value).length)
}

/** Whether the field is the share of defects, which follows from the grade and can't be chosen. */
export function isDefectShare({ origin, propertiesName }: PropertyField): boolean {
  return origin === 'supplier' && propertiesName === DEFECT_SHARE
}

/** The share of defects that goes with a choice; undefined when the choice is no grade. */
export function defectShareFor({ propertiesName, value }: PropertyField): string | undefined {
  return propertiesName === '等级' ? DEFECTS_BY_GRADE[value] ?? '' : undefined
}

export function missingValue(field: PropertyField, isScattered?: number): string | undefined {
  if (isRequired(field, isScattered) && !field.value)
    return (field.options.length ? '请选择' : '请输入') + field.propertiesName
}

export function getPropertyValues(fields: PropertyField[]): Property[] {
  return fields
    .filter(({ value }) => value)
    .map(({ id, propertiesName, value, inputValue }) => ({ propertiesId: id, propertiesName, extPro: (value === CUSTOM && inputValue) || value }))
}

function field({ id, propertiesName, propertiesValueList, required }: PropertyDefinition, origin: PropertyField['origin'], start: Partial<PropertyField>): PropertyField {
  return { id, propertiesName, origin, options: propertiesValueList ?? [], required: !!required, value: '', inputValue: '', ...start }
}

function storedValue(stored: Property[], id: number): string {
  return stored.find(({ propertiesId }) => sameCode(propertiesId, id))?.extPro ?? ''
}

function isBasic({ propertiesName }: { propertiesName: string }): boolean {
  return BASIC_SET.includes(propertiesName)
}

function isLabel({ propertiesName }: { propertiesName: string }): boolean {
  return LABEL_SET.includes(propertiesName)
}

import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import { labelOf } from '../../common/choices'
import { CustomerType } from '../customerType'
import { Wave } from '../waves'

/** This area or route stands for no filter. */
const ALL = '全部'

export enum LabelSide {
  Shops = 2,
  Consumers = 3,
}

export const labelSides: Choice<Code>[] = [
  { label: '商家端', value: LabelSide.Shops },
  { label: '客户端', value: LabelSide.Consumers },
]

/** The filters that the label page and the weighing page share. */
export interface PrintFilter {
  keyWord: string
  deliveryDate: string
  restGroupDeliveryType?: Wave
  restaurantType: number
  skuValue?: string
  routeNameArea?: string
  routeName?: string
}

export interface LabelFilter extends PrintFilter {
  roleName: string
  roleCode: Code
  routeNameArea: string
  routeName: string
  /** Orders that were paid later are left out. */
  endPayTime: string
}

export function newLabelFilter(): LabelFilter {
  return { ...sideFilter(LabelSide.Shops), roleCode: String(LabelSide.Shops), keyWord: '', endPayTime: '', deliveryDate: '', restaurantType: CustomerType.All }
}

/** Each side has its own areas and routes, and its usual wave. */
export function sideFilter(roleCode: LabelSide) {
  const restGroupDeliveryType = roleCode === LabelSide.Consumers ? Wave.SmallHours : Wave.Morning
  return { roleCode, roleName: labelOf(labelSides, roleCode), restGroupDeliveryType, routeNameArea: ALL, routeName: ALL }
}

export function filterAsSent(filter: PrintFilter) {
  return { ...filter, ...placesOf(filter, undefined), restaurantType: filter.restaurantType || undefined }
}

/** The query for the norms that fit the other filters. */
export function normQuery({ skuValue: _, ...filter }: PrintFilter) {
  return { ...filter, ...placesOf(filter, '') }
}

function placesOf({ routeNameArea, routeName }: PrintFilter, all?: string) {
  return { routeNameArea: routeNameArea === ALL ? all : routeNameArea, routeName: routeName === ALL ? all : routeName }
}

export function placeChoices(names: string[] = []): Choice<string>[] {
  return [ALL, ...names].map(name => ({ label: name, value: name }))
}

/** Whether the route lies outside the area; the name of a route contains that of its area. */
export function leavesArea({ routeName, routeNameArea }: Pick<LabelFilter, 'routeName' | 'routeNameArea'>): boolean {
  return [routeName, routeNameArea].every(name => name && name !== ALL) && !routeName.includes(routeNameArea)
}

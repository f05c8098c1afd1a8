import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { plainYuan } from '../../common/money'
import { WorkTab } from './supplyTask'

export enum MakeUpKind {
  AfterWarehouse = 0,
  BeforeWarehouse = 1,
}

/** `supplierCheckStatus` */
export enum ReplenishmentState {
  ToAccept = '0',
  ToPickUp = '1',
  Refused = '2',
  Done = '3',
}

/** The `deliveryStatus` at which the courier is known. */
export const COURIER_ASSIGNED = 100

/** The platform's request to buy goods and hand them to its courier. */
export interface ReplenishmentOrder {
  id: number
  productPic?: string | null
  productName: string
  supplierCheckStatus?: Code | null
  bucaiAmount?: number | null
  unitstr?: string | null
  /** In kilograms. */
  cargoWeight?: number | null
  remark?: string | null
  createTime?: Time
  /** Seconds left to answer, when the list was sent. */
  countDown?: number | null
  deliveryStatus?: Code | null
  dmName?: string | null
  dmMobile?: string | null
  supplierQuotation?: Fen
}

export const makeUpKinds: Choice<MakeUpKind>[] = [
  { value: MakeUpKind.AfterWarehouse, label: '仓后补采' },
  { value: MakeUpKind.BeforeWarehouse, label: '仓前补采' },
]

export const replenishmentStates: Choice[] = [
  { value: ReplenishmentState.ToAccept, label: '待接单', tone: 'orange' },
  { value: ReplenishmentState.ToPickUp, label: '待取货', tone: 'blue' },
  { value: ReplenishmentState.Refused, label: '已拒绝' },
  { value: ReplenishmentState.Done, label: '已完成', tone: 'green' },
]

export const STATES_OF_TAB = {
  [WorkTab.Pending]: [ReplenishmentState.ToAccept, ReplenishmentState.ToPickUp],
  [WorkTab.Done]: [ReplenishmentState.Refused, ReplenishmentState.Done],
}

export function isToAccept({ supplierCheckStatus }: ReplenishmentOrder): boolean {
  return sameCode(supplierCheckStatus, ReplenishmentState.ToAccept)
}

export function hasCourier({ deliveryStatus }: ReplenishmentOrder): boolean {
  return sameCode(deliveryStatus, COURIER_ASSIGNED)
}

export function awaitsCourier({ supplierCheckStatus, deliveryStatus }: ReplenishmentOrder): boolean {
  return sameCode(supplierCheckStatus, ReplenishmentState.ToPickUp) && Number(deliveryStatus) > 0
}

export function canHandOver(order: ReplenishmentOrder): boolean {
  return awaitsCourier(order) && hasCourier(order)
}

/** The last four digits of the mobile stay visible: the courier has to say them. */
export function courierText({ dmName, dmMobile }: ReplenishmentOrder): string {
  return (dmName ?? '') + (dmMobile ? `(${dmMobile.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')})` : '')
}

export function quantityText({ bucaiAmount, unitstr }: ReplenishmentOrder): string {
  return `${bucaiAmount ?? ''}${unitstr ?? ''}`
}

export function weightText({ cargoWeight }: ReplenishmentOrder): string {
  return `${cargoWeight ?? ''}千克`
}

export function handOverQuestion(order: ReplenishmentOrder): string {
  const fee = plainYuan(order.supplierQuotation)
  return `您好，此操作确定“${order.productName}”，数量：${quantityText(order)}，重量:${weightText(order)}，费用：${fee}元，交付配送员。`
}

export function wrongFee(yuan: string): string | undefined {
  if (!Number(yuan))
    return '请输入补采费用'
  return /^\d+(?:\.\d{1,2})?$/.test(yuan) ? undefined : '请输入正确的补采费用,保留两位小数'
}

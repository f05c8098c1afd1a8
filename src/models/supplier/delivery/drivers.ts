import type { Code } from '../../common/codes'
import { sameCode } from '../../common/codes'
import { DeliveryMode } from '../orders/orderLine'

export interface Driver {
  id: number
  driverName: string
  driverMobile: string
  deliveryMode?: Code | null
  /** 1: switched on. */
  isEnable?: Code | null
}

/** Someone who can be made a driver. */
export interface Candidate {
  name: string
  mobile: string
}

export function isEnabled({ isEnable }: Driver): boolean {
  return sameCode(isEnable, 1)
}

export function drivesToWarehouse({ deliveryMode }: Driver): boolean {
  return sameCode(deliveryMode, DeliveryMode.Warehouse)
}

export function matching(candidates: Candidate[], text: string): Candidate[] {
  return candidates.filter(({ name, mobile }) => name.includes(text) || mobile.includes(text))
}

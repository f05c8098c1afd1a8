import { sameCode } from '../common/codes'

export enum SupplierState {
  AwaitingExamination = 0,
  Open = 1,
  Rejected = 2,
  ShutDown = 3,
}

export enum SupplierType {
  Platform = '1',
  Replenishment = '2',
  Government = '4',
}

/** The supplier that a user acts for. */
export interface Supplier {
  id: number
  name?: string | null
  address?: string | null
  /** The mobile of the supplier's own account. */
  linkPhone?: string | null
  state: SupplierState
  /** 1 while opening or closing the business waits for the platform. */
  examineState?: number | null
  areaCode?: string | null
  areaName?: string | null
  supplierType?: string | null
  /** The delivery waves that it serves, such as "1,3". */
  restGroupDeliveryType?: string | null
  /** 2: this user may not act for it. */
  isEnable?: number | null
  /** 1: it sells through the partner channel. */
  isKivanel?: number | null
  /** 1: it takes supply tasks. */
  isBeforeStoreRestock?: number | null
  /** 1: deliveries are to be scanned in by `signTime`. */
  isSignState?: number | null
  signTime?: string | null
  /** 1 once its account at the tax bureau is authenticated. */
  inStatus?: number | null
  merchantTaxId?: string | null
  loginName?: string | null
  /** The province of its tax bureau. */
  inAreaCode?: string | null
  /** The identity with which the supplier logs in at the tax bureau. */
  loginAuth?: number | string | null
}

/** The supplier as the backend sends it, with the password of the tax bureau. */
export interface SupplierReply extends Supplier {
  loginPassword?: string | null
}

/** One of the suppliers of an account. */
export interface SupplierEntry {
  id: number
  name: string
  /** 1: the supplier in use. */
  useState?: number | null
}

export const supplierStateTexts: Record<SupplierState, string> = {
  [SupplierState.AwaitingExamination]: '待审核',
  [SupplierState.Open]: '营业中',
  [SupplierState.Rejected]: '拒绝',
  [SupplierState.ShutDown]: '关停',
}

export function isOpen({ state }: Partial<Supplier>): boolean {
  return sameCode(state, SupplierState.Open)
}

export function isAdmitted({ state }: Supplier): boolean {
  return !sameCode(state, SupplierState.AwaitingExamination)
}

export function servesGovernment({ supplierType }: Partial<Supplier>): boolean {
  return sameCode(supplierType, SupplierType.Government)
}

/** What the supplier can request of the platform: to close or to open its business. A request without an answer is pending. */
export function businessChange(supplier: Supplier): 'close' | 'open' | 'pending' | undefined {
  if (!isOpen(supplier) && !sameCode(supplier.state, SupplierState.ShutDown))
    return undefined
  if (sameCode(supplier.examineState, 1))
    return 'pending'
  return isOpen(supplier) ? 'close' : 'open'
}

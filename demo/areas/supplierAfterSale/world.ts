import type { World } from '../../world'
import type { AfterSaleCase } from '../afterSale/world'
import { Appeals, Review } from '../../../src/models/supplier/afterSale/duties'
import { HOUR } from '../../clock'
import { part } from '../../part'
import { casesOf, CaseState } from '../afterSale/world'
import { lineTotal } from '../order/world'

/** What a supplier is charged for a case. */
export interface Duty {
  id: number
  of: AfterSaleCase
  createTime: number
  deductAmount: number
  admitted?: boolean
  handling: Appeals
  /** Absent while an appeal is being reviewed. */
  checkComplaint?: Review
  checkIssue?: string
  checkIssue2?: string
}

const OUTCOMES: Pick<Duty, 'handling' | 'checkComplaint' | 'checkIssue' | 'checkIssue2'>[] = [
  { handling: Appeals.None, checkComplaint: Review.None },
  { handling: Appeals.One, checkComplaint: Review.Rejected, checkIssue: '凭证看不出出库时的状态，请补充' },
  { handling: Appeals.One, checkComplaint: Review.Granted, checkIssue: '经核实为配送途中损坏' },
  { handling: Appeals.Two, checkComplaint: Review.Upheld, checkIssue2: '复核后维持原责任划分' },
]

/** Each supplier's latest duty can still be appealed. */
const duties = part(world => casesOf(world).filter(({ handleStatus }) => handleStatus === CaseState.Done).map((of, _, done): Duty => {
  const n = done.filter(({ line }) => line.goods.supplierId === of.line.goods.supplierId).indexOf(of)
  return { id: of.id + 10_000, of, createTime: world.now() - n * n * 5 * HOUR, deductAmount: lineTotal(of.line), ...OUTCOMES[n % OUTCOMES.length] }
}))

export function casesOfSupplier(world: World, supplierId: number): AfterSaleCase[] {
  return casesOf(world).filter(({ line }) => line.goods.supplierId === supplierId)
}

export function dutiesOf(world: World, supplierId: number): Duty[] {
  return duties(world).filter(({ of }) => of.line.goods.supplierId === supplierId)
}

/** The duties that stand, and are taken from the supplier's accounts. */
export function chargedDuties(world: World, supplierId: number): Duty[] {
  return dutiesOf(world, supplierId).filter(({ checkComplaint }) => checkComplaint !== Review.Granted)
}

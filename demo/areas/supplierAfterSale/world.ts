import type { World } from '../../world'
import type { AfterSaleCase } from '../afterSale/world'
import { Appeals, Review } from '../../../src/models/supplier/afterSale/duties'
import { HOUR } from '../../clock'
import { part } from '../../part'
import { casesOf } from '../afterSale/world'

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
const duties = part(world => casesOf(world).filter(({ handlePrice, closeTime }) => handlePrice && !closeTime).map((of, _, done): Duty => {
  const n = done.filter(({ line }) => line.goods.supplierId === of.line.goods.supplierId).indexOf(of)
  return newDuty(of, world.now() - n * n * 5 * HOUR, OUTCOMES[n % OUTCOMES.length])
}))

function newDuty(of: AfterSaleCase, createTime: number, outcome = OUTCOMES[0]): Duty {
  return { id: of.id + 10_000, of, createTime, deductAmount: of.handlePrice!, ...outcome }
}

export function casesOfSupplier(world: World, supplierId: number): AfterSaleCase[] {
  return casesOf(world).filter(({ line }) => line.goods.supplierId === supplierId)
}

/** Every refund becomes a duty of the supplier. */
export function dutiesOf(world: World, supplierId: number): Duty[] {
  const known = duties(world)
  const refunded = casesOf(world).filter(each => each.handlePrice && !known.some(({ of }) => of === each))
  known.unshift(...refunded.map(of => newDuty(of, of.closeTime!)))
  return known.filter(({ of }) => of.line.goods.supplierId === supplierId)
}

/** The duties that stand, and are taken from the supplier's accounts. */
export function chargedDuties(world: World, supplierId: number): Duty[] {
  return dutiesOf(world, supplierId).filter(({ checkComplaint }) => checkComplaint !== Review.Granted)
}

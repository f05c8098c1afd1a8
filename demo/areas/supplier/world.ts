import type { SupplierReply } from '../../../src/models/supplier/supplier'
import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { User } from '../account/world'
import { SupplierState, SupplierType } from '../../../src/models/supplier/supplier'
import { found, Refusal } from '../../answer'
import { part } from '../../part'
import { CITY } from '../account/people'
import { suppliers as sellers } from '../goods/world'

export interface DemoSupplier extends SupplierReply {
  name: string
}

/** Someone who may act for a supplier. */
export interface Member {
  id: number
  supplierId: number
  realName: string
  mobile: string
  /** 1 the main account, 2 a sub-account. */
  isMain: number
  /** 2: switched off. */
  isEnable: number
}

const OWNER = '13800000005'

/** The sellers of the catalogue and one that has only applied. The test supplier acts for 501, 502 and 504. */
export const suppliersOf = part(() => {
  const records = [
    supplier(501, { supplierType: SupplierType.Replenishment, restGroupDeliveryType: '1,2', isKivanel: 1, isBeforeStoreRestock: 1, isSignState: 1, signTime: '04:30' }),
    supplier(502, { supplierType: SupplierType.Government, restGroupDeliveryType: '1,3', address: '贵州省贵阳市南明区五里冲批发市场8号' }),
    supplier(503, { linkPhone: '13700000503' }),
    supplier(4, { linkPhone: '13700000004' }),
    supplier(504, { name: '黔生菌菇种植场', state: SupplierState.AwaitingExamination }),
  ]
  const members: Member[] = [
    ...records.map(({ id, linkPhone }) => ({ id, supplierId: id, realName: linkPhone === OWNER ? '赵黔生' : '刘德贵', mobile: linkPhone!, isMain: 1, isEnable: 1 })),
    { id: 601, supplierId: 501, realName: '孙小燕', mobile: '13800000006', isMain: 2, isEnable: 2 },
    { id: 602, supplierId: 501, realName: '赵小军', mobile: '13700000602', isMain: 2, isEnable: 1 },
  ]
  /** The supplier that a user has switched to, by mobile. */
  const inUse = new Map<string, number>()
  return { records, members, inUse }
})

export function supplierById(world: World, id: unknown): DemoSupplier {
  return found(suppliersOf(world).records.find(each => each.id === Number(id)), '供应商不存在')
}

export function membershipsOf(world: World, { info }: User): Member[] {
  return suppliersOf(world).members.filter(({ mobile }) => mobile === info.mobile)
}

export function membershipInUse(world: World, user: User): Member | undefined {
  const memberships = membershipsOf(world, user)
  return memberships.find(({ supplierId }) => supplierId === suppliersOf(world).inUse.get(user.info.mobile)) ?? memberships[0]
}

/** The supplier that the asking user acts for. Refuses users without a supplier, and calls whose `supplierId` names another. */
export function supplierOf({ world, user, data }: Pick<Ask, 'world' | 'data'> & { user?: User }): DemoSupplier {
  const { supplierId } = found(user && membershipInUse(world, user), '您还没有成为供应商')
  const named = data.search?.supplierId || data.supplierId
  if (named && Number(named) !== supplierId)
    throw new Refusal('您没有该供应商的权限')
  return supplierById(world, supplierId)
}

function supplier(id: number, more: Partial<DemoSupplier>): DemoSupplier {
  return {
    id,
    name: sellers.find(({ supplierId }) => supplierId === id)?.supplierName ?? '',
    address: '贵州省贵阳市花溪区农产品物流园A区12号',
    linkPhone: OWNER,
    state: SupplierState.Open,
    examineState: 0,
    supplierType: SupplierType.Platform,
    ...CITY,
    ...more,
  }
}

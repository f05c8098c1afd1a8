import type { CertificateRecord } from '../../../src/models/supplier/goods/certificate'
import type { Answers } from '../../answer'
import { CheckState } from '../../../src/models/supplier/goods/certificate'
import { need, paged } from '../../answer'
import { DAY } from '../../clock'
import { part } from '../../part'
import { supplierOf } from '../supplier/world'

export interface Certificate extends CertificateRecord {
  supplierId: number
  checkState: number
}

const TYPES = ['检测报告', '检疫合格证', '产地证明', '健康证']

/** The test supplier has two approved certificates for each second level of vegetables and meat. */
export const certificatesOf = part<Certificate[]>(world => world.categories.flatMap(({ id, parentId, typeName }, n) => {
  const parent = world.categories.find(each => each.id === parentId && [11001, 11002].includes(parentId))
  return TYPES.slice(0, parent ? 2 : 0).map(qualificationsType => ({
    id: world.nextId(),
    supplierId: 501,
    checkState: CheckState.Approved,
    qualificationsType,
    qualificationsUrl: 'pictures/scroll.svg,pictures/page-facing-up.svg',
    productTypeIds: `${parentId},${id}`,
    productTypeNames: `${parent!.typeName}-${typeName}`,
    createTime: world.now() - (n + 1) * DAY,
  }))
}))

export const certificates: Answers = {
  supplierQualificationsInfo_qualificationsTypes: () => TYPES,

  supplierQualificationsInfo_pageList(ask) {
    const { data } = ask
    need(data, 'supplierId', 'checkState')
    // Approved certificates are public.
    const id = data.checkState === CheckState.Approved ? Number(data.supplierId) : supplierOf(ask).id
    const category = (data.productTypeIds ?? '').split(',').slice(0, 2).join()
    const { records, total } = paged(certificatesOf(ask.world).filter(each => each.supplierId === id
      && each.checkState === data.checkState
      && (!data.qualificationsType || each.qualificationsType === data.qualificationsType)
      && (!category || each.productTypeIds === category)), data)
    return { list: records, total }
  },
}

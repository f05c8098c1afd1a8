/*
 * Manages a supplier's certificates and its sets of qualification pictures, both kept in lists per
 * world. Adding or editing a certificate runs through submitted, which sets it to waiting; nothing
 * here approves or rejects one. Access to single certificates runs through ownCertificate, so
 * another supplier's id is answered as not found. Only the list request can reach beyond the
 * asking supplier, and only for approved certificates.
 */
import type { CertificateRecord, QualificationPictureSet } from '../../../src/models/supplier/goods/certificate'
import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import { CheckState } from '../../../src/models/supplier/goods/certificate'
import { ExamineState } from '../../../src/models/supplier/goods/product'
import { found, need, paged, Refusal } from '../../answer'
import { DAY, HOUR, isWithin } from '../../clock'
import { part } from '../../part'
import { supplierOf } from '../supplier/world'

/**
 * Adds the owner, by which the lists are filtered, and a review state that is always present.
 */
export interface Certificate extends CertificateRecord {
  supplierId: number
  checkState: number
}

const TYPES = ['检测报告', '检疫合格证', '产地证明', '健康证']

/**
 * The two waiting and the one rejected certificate are copies of the first three approved ones
 * with their own ids, so they share type, category and creation time with them.
 */
export const certificatesOf = part<Certificate[]>((world) => {
  const approved = approvedCertificates(world)
  const others = [CheckState.Waiting, CheckState.Waiting, CheckState.Rejected].map((checkState, n) => ({ ...approved[n], id: world.nextId(), checkState }))
  return [...approved, ...others]
})

/** Sets of qualification pictures, the latest first. */
const pictureSetsOf = part<(QualificationPictureSet & { supplierId: number })[]>(world => [
  { supplierId: 501, qualificationsUrl: 'pictures/scroll.svg,pictures/page-facing-up.svg', examineState: ExamineState.Refused, examineTime: world.now() - DAY, refundReason: '第一张证件已过有效期' },
])

/** The test supplier has two for each second level of vegetables and meat. */
function approvedCertificates(world: World): Certificate[] {
  // n counts through all categories, not only those that get certificates: the one at index 4 has
  // certificates that are 5 days old. Both certificates of a category share the same time.
  return world.categories.flatMap(({ id, parentId, typeName }, n) => {
    // There is a parent only if the category hangs directly below one of these two ids.
    const parent = world.categories.find(each => each.id === parentId && [11001, 11002].includes(parentId))
    // Without a parent the slice is empty and the callback does not run, which is why it can rely
    // on parent being set. With one, the first two types are used.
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
  })
}

export const certificates: Answers = {
  supplierQualificationsInfo_qualificationsTypes: () => TYPES,

  supplierQualificationsInfo_pageList(ask) {
    const { data } = ask
    need(data, 'supplierId', 'checkState')
    // Approved certificates are public.
    const id = data.checkState === CheckState.Approved ? Number(data.supplierId) : supplierOf(ask).id
    // Only the first two levels count: '11001,7,9' is searched as '11001,7'. The match is on the
    // whole text, so '11001' alone does not find '11001,7'; an empty value switches the filter
    // off.
    const category = (data.productTypeIds ?? '').split(',').slice(0, 2).join()
    const { records, total } = paged(certificatesOf(ask.world).filter(each => each.supplierId === id
      && each.checkState === data.checkState
      && (!data.qualificationsType || each.qualificationsType === data.qualificationsType)
      && isWithin(each.createTime, data.startTime, data.endTime)
      && (!category || each.productTypeIds === category)), data)
    return { list: records, total }
  },

  supplierQualificationsInfo_countSize(ask) {
    need(ask.data, 'supplierId')
    // Counts the asking supplier's own certificates, whatever supplierId the request carries.
    const count = (state: number) => ownCertificates(ask).filter(({ checkState }) => checkState === state).length
    return { count0: count(CheckState.Waiting), count1: count(CheckState.Approved), count2: count(CheckState.Rejected) }
  },

  supplierQualificationsInfo_add(ask) {
    // The new certificate goes to the front, so it leads the next list.
    certificatesOf(ask.world).unshift({ id: ask.world.nextId(), ...submitted(ask) })
    return true
  },

  supplierQualificationsInfo_edit(ask) {
    const certificate = ownCertificate(ask, ask.data.id)
    // Waiting and rejected certificates can be changed. The change sends them back to waiting with
    // a new creation time, while id and place in the list stay.
    if (certificate.checkState === CheckState.Approved)
      throw new Refusal('已通过的票证不能修改')
    Object.assign(certificate, submitted(ask))
    return true
  },

  supplierQualificationsInfo_remove(ask) {
    // Removal has to work on the shared list, since ownCertificates gives a filtered copy.
    const all = certificatesOf(ask.world)
    // All ids are looked up before the first one is removed, so an id that is not found stops the
    // request while the list is still whole.
    for (const certificate of ask.list.map(id => ownCertificate(ask, id)))
      all.splice(all.indexOf(certificate), 1)
    return true
  },

  supplierQualificationsInfo_findDetails(ask) {
    const { checkState, createTime, qualificationsUrl } = ownCertificate(ask, ask.data.id)
    const sent = { id: 1, createTime, handleUserName: supplierOf(ask).name, nodeTitle: '提交票证', nodeHandleCertificate: qualificationsUrl }
    // Any state but approved gets the text of a rejection. That also holds for a waiting
    // certificate, but its verdict is left out of the histories below.
    const nodeTitle = checkState === CheckState.Approved ? '审核通过' : '图片模糊，请重新上传'
    // No time of review is stored, so the verdict is dated one hour after the certificate was sent
    // in.
    const verdict = { id: 2, createTime: createTime + HOUR, handleUserName: '品控审核员', nodeTitle, nodeHandleCertificate: undefined }
    return { nodeHistories: checkState === CheckState.Waiting ? [sent] : [sent, verdict] }
  },

  supplierQualificationsImage_findPageList(ask) {
    need(ask.data.search, 'supplierId')
    const { id } = supplierOf(ask)
    return paged(pictureSetsOf(ask.world).filter(({ supplierId }) => supplierId === id), ask.data)
  },

  supplierQualificationsImage_add(ask) {
    need(ask.data, 'supplierId')
    // The owner is taken from the asking supplier, not from the supplierId in the request. The set
    // has no examineTime while it waits.
    pictureSetsOf(ask.world).unshift({ supplierId: supplierOf(ask).id, qualificationsUrl: ask.data.qualificationsUrl, examineState: ExamineState.Waiting, examineTime: undefined })
    return true
  },
}

/**
 * The array is new but the certificates in it are the stored ones, so changing one through it
 * lasts.
 */
function ownCertificates(ask: Ask): Certificate[] {
  const { id } = supplierOf(ask)
  return certificatesOf(ask.world).filter(({ supplierId }) => supplierId === id)
}

function ownCertificate(ask: Ask, id: unknown): Certificate {
  // The id is turned into a number, so '12' finds certificate 12; a value that is no number
  // matches none.
  return found(ownCertificates(ask).find(certificate => certificate.id === Number(id)), '票证不存在')
}

/** A certificate that is added or changed waits for its review. */
function submitted(ask: Ask): Omit<Certificate, 'id'> {
  // The category names are passed on but not required. The id is left to the callers, because an
  // edit must keep the old one.
  need(ask.data, 'supplierId', 'qualificationsType', 'qualificationsUrl', 'productTypeIds')
  const { qualificationsType, qualificationsUrl, productTypeIds, productTypeNames } = ask.data
  return { supplierId: supplierOf(ask).id, checkState: CheckState.Waiting, qualificationsType, qualificationsUrl, productTypeIds, productTypeNames, createTime: ask.world.now() }
}

import type { SupplierApplication } from '../../../src/models/supplier/application'
import type { Answers, Ask, OpenAsk } from '../../answer'
import { FinalReview } from '../../../src/models/supplier/application'
import { isOpen, SupplierState } from '../../../src/models/supplier/supplier'
import { found, need, paged, Refusal } from '../../answer'
import { part } from '../../part'
import { CITY } from '../account/people'
import { membershipsOf, supplierById, suppliersOf } from './world'

const CHANNELS = [{ channelId: 1, thirdName: '平台直营' }, { channelId: 2, thirdName: '黔菜出山' }]

/** The last one has no clearing number. */
const BANKS = ['中国工商银行', '中国农业银行', '中国银行', '中国建设银行', '交通银行', '招商银行', '中国邮政储蓄银行', '中信银行', '兴业银行', '贵阳银行', '贵州银行']
  .map((bankName, n) => ({ bankName, bankNumber: `${102 + n}701000011` as string | undefined }))
  .concat({ bankName: '花溪农村商业银行', bankNumber: undefined })

const SEEDED: SupplierApplication = {
  framePhone: '13700000100',
  linkName: '赵黔生',
  longitude: 106.6703,
  latitude: 26.4098,
  ...BANKS[0],
  bankAccount: '6222000000000000501',
  payeeName: '赵黔生',
  businessLicenseUrl: 'pictures/scroll.svg',
  foodBusinessLicense: 'pictures/page-with-curl.svg,pictures/page-facing-up.svg',
  shopPhotos: ['/pictures/convenience-store.svg'],
  legalIdCardFront: '/pictures/identification-card.svg',
  legalIdCardBack: '/pictures/identification-card.svg',
  isInvoice: 1,
  merchantTaxId: '91520100MA00000501',
  loginName: 'zhaoqiansheng',
  businessType: '2',
  channelId: CHANNELS[0].channelId,
  channelName: CHANNELS[0].thirdName,
  unifiedCreditCode: '91520100MA00000501',
}

/** What suppliers have sent, by their id. */
const applicationsOf = part(() => new Map<number, SupplierApplication>())

/** Refuses everybody but the supplier's own people: the application holds the bank account. */
export function ownApplication({ world, user, data }: OpenAsk) {
  if (!user || !membershipsOf(world, user).some(({ supplierId }) => supplierId === Number(data.id)))
    return undefined
  const { loginPassword: _, ...supplier } = supplierById(world, data.id)
  const finallyExamineState = isOpen(supplier) ? FinalReview.Approved : FinalReview.Waiting
  return { ...applicationsOf(world).get(supplier.id) ?? SEEDED, ...supplier, finallyExamineState, finallyExaRefundReason: undefined }
}

export const applications: Answers = {
  thirdChannel_findList: () => CHANNELS,
  setBusinessArea_findList: () => [CITY, { areaCode: '520300', areaName: '遵义市' }],
  findFrontListPage: ({ data }) => paged(BANKS.filter(({ bankName }) => bankName.includes(data.search?.bankName ?? '')), data),

  addSupplier(ask) {
    const { world, user, data } = ask
    const { records, members } = suppliersOf(world)
    const supplier = { ...supplierFields(data), id: world.nextId(), state: SupplierState.AwaitingExamination }
    if (records.some(({ name }) => name === supplier.name))
      throw new Refusal('该供应商名称已存在')
    records.push(supplier)
    members.push({ id: world.nextId(), supplierId: supplier.id, realName: data.linkName, mobile: user.info.mobile, isMain: 1, isEnable: 1 })
    applicationsOf(world).set(supplier.id, data)
    return true
  },

  updateById(ask) {
    const supplier = supplierById(ask.world, found(ownApplication(ask), '您没有该供应商的权限').id)
    Object.assign(supplier, supplierFields(ask.data), supplier.state === SupplierState.Rejected && { state: SupplierState.AwaitingExamination })
    applicationsOf(ask.world).set(supplier.id, ask.data)
    return true
  },
}

/** What the supplier's record takes over from a complete application. */
function supplierFields(data: Ask['data']) {
  need(data, 'framePhone', 'name', 'linkName', 'linkPhone', 'address', 'areaCode', 'channelId', 'bankName', 'bankNumber', 'bankAccount', 'payeeName')
  need(data, 'businessLicenseUrl', 'foodBusinessLicense', 'shopPhotos', 'legalIdCardFront', 'legalIdCardBack', 'unifiedCreditCode')
  const { name, address, linkPhone, areaCode, areaName, supplierType, merchantTaxId, loginName } = data
  return { name, address, linkPhone, areaCode, areaName, supplierType, merchantTaxId, loginName }
}

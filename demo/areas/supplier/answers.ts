import type { Answers } from '../../answer'
import { found, need } from '../../answer'
import { membershipInUse, membershipsOf, supplierById, supplierOf, suppliersOf } from './world'

export const answers: Answers = {
  getSupplierByUser({ world, user }) {
    const member = membershipInUse(world, user)
    return member ? { ...supplierById(world, member.supplierId), isEnable: member.isEnable } : null
  },
  supplier_selectListByUserCode: ({ world, user }) => membershipsOf(world, user).map(member => ({
    id: member.supplierId,
    name: supplierById(world, member.supplierId).name,
    useState: member === membershipInUse(world, user) ? 1 : 0,
  })),
  supplier_changeUseState({ world, user, data }) {
    need(data, 'supplierId')
    const member = found(membershipsOf(world, user).find(({ supplierId }) => supplierId === Number(data.supplierId)), '您没有该供应商的权限')
    suppliersOf(world).inUse.set(user.info.mobile, member.supplierId)
    return true
  },
  supplier_changeExamineState(ask) {
    need(ask.data, 'id', 'examineState')
    supplierOf({ ...ask, data: { supplierId: ask.data.id } }).examineState = Number(ask.data.examineState)
    return true
  },
  supplierReply_findAppSupplierStockRepurPromptNotice: ({ world, user }) => ({
    noReplySupplierList: [],
    stockConfirmSupplierList: membershipsOf(world, user).map(({ supplierId }) => supplierId),
    repurOrderSupplierList: [],
  }),
}

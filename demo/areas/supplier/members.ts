import type { Answers, Ask } from '../../answer'
import type { Member } from './world'
import { AccountKind } from '../../../src/models/supplier/admin/people'
import { found, need, Refusal } from '../../answer'
import { supplierOf, suppliersOf } from './world'

export const memberAnswers: Answers = {
  supplierfindListByParam(ask) {
    need(ask.data, 'supplierId')
    return own(ask)
  },
  add(ask) {
    suppliersOf(ask.world).members.push({ id: ask.world.nextId(), supplierId: supplierOf(ask).id, ...person(ask), isMain: AccountKind.Sub, isEnable: 1 })
    return true
  },
  edit: ask => Object.assign(named(ask), person(ask)),
  deleteInfoById(ask) {
    const { members } = suppliersOf(ask.world)
    if (named(ask).isMain === AccountKind.Main)
      throw new Refusal('请先设置另一个主账号')
    members.splice(members.indexOf(named(ask)), 1)
    return true
  },
  supplier_user_changeSubToMain(ask) {
    const main = named(ask)
    for (const member of own(ask))
      member.isMain = member === main ? AccountKind.Main : AccountKind.Sub
    return true
  },
}

function own(ask: Ask): Member[] {
  const { id } = supplierOf(ask)
  return suppliersOf(ask.world).members.filter(({ supplierId }) => supplierId === id)
}

function named(ask: Ask): Member {
  return found(own(ask).find(({ id }) => id === Number(ask.data.id)), '账号不存在')
}

function person(ask: Ask) {
  need(ask.data, 'realName', 'mobile', 'appId')
  const { id, realName, mobile } = ask.data
  if (own(ask).some(member => member.mobile === mobile && member.id !== id))
    throw new Refusal('该手机号已添加')
  return { realName, mobile }
}

import type { Standing } from '@/components/account/menu'
import type { StoreState } from '@/store'
import { beforeEach, expect, it, vi } from 'vitest'
import { menuRows } from '@/components/account/menu'
import { isVipShop, personalRole } from '@/models/account/role'
import { openBills, openSupplier } from '@/pages/mine/mine/actions'
import { store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { forgetUser } from '@/utils/account/session'

await vi.hoisted(() => import('../fakeUni'))

const shop = { code: 2, id: 'R1', name: '一号店' } as const
const team = { code: 1, id: 7, name: '一号食堂' } as const
const athome = { ...personalRole(), receiveAdress: '中山路1号' }
const placeholder = { code: 2, id: '', name: '欢迎光临Tarsel进货' }

beforeEach(() => {
  vi.clearAllMocks()
  forgetUser()
})

it.each<[string, Partial<StoreState>, number | string, Record<string, unknown>]>([
  ['a shop waits while its buyer acts as personal user', { chooseRole: shop, userRoleC: athome, hideProductPrice: false }, '3', { chooseRole: athome, userRole: shop, hideProductPrice: false }],
  ['a shop returns with its prices, and the address of the personal user waits', { chooseRole: athome, userRole: shop, userInfo: { roleCode: 2 } }, 2, { chooseRole: shop, userRole: undefined, userRoleC: athome, hideProductPrice: false }],
  ['an enterprise that waits returns with its prices, also when a shop was asked for', { chooseRole: personalRole(), userRole: team, userInfo: { roleCode: 1 } }, 2, { chooseRole: team, hideProductPrice: false }],
  ['a shop that waits for another kind of user returns without prices', { chooseRole: personalRole(), userRole: shop, userInfo: { roleCode: 3 } }, 2, { chooseRole: shop, hideProductPrice: true }],
  ['a placeholder stands in for a shop that nobody has', { chooseRole: athome }, 1, { chooseRole: placeholder, userRoleC: athome, hideProductPrice: true, hideProductPriceText: '开通店铺可见' }],
  ['a placeholder waits like a shop', { chooseRole: placeholder as typeof shop }, 3, { chooseRole: personalRole(), userRole: placeholder }],
])('%s', (_, before, code, after) => {
  store.$patch(before)
  expect(exchangeCurrentRole(code)).toBe(true)
  expect(store.$state).toMatchObject(after)
  expect(uni.$emit).toHaveBeenCalledWith('roleChange', false)
})

it.each<[string, Partial<StoreState>, unknown]>([
  ['a personal user who asks for that role', { chooseRole: athome, userRole: shop }, 3],
  ['nobody who asks for the personal role', {}, 3],
  ['a shop buyer whom a link asks to be an enterprise', { chooseRole: shop }, 1],
  ['a role that is none', { chooseRole: athome }, 4],
  ['no role', { chooseRole: athome }, undefined],
])('leaves %s as they are', (_, before, code) => {
  store.$patch(before)
  expect(exchangeCurrentRole(code as number)).toBe(false)
  expect(store.chooseRole).toEqual(before.chooseRole)
  expect(uni.$emit).not.toHaveBeenCalled()
})

it.each<[string, Standing, string]>([
  ['a shop on account period', { role: { ...shop, settlementMode: '2' }, administersStorage: true, showsSupplier: true }, '我的钱包 我的优惠券 我的订单 我的账单 退补明细 账户余额 消费分析 开发票 售后规则 | 开通商城 店铺信息 在线客服 企微客服 | 供应商入驻 供应商管理'],
  ['a buyer who waits for their first shop', { role: { ...shop, id: '' } }, '我的钱包 我的优惠券 我的订单 消费分析 开发票 售后规则 | 开通商城 店铺信息 在线客服 企微客服'],
  ['an enterprise buyer', { role: team, showsSupplier: true }, '我的钱包 我的优惠券 我的订单 退补明细 账户余额 售后规则 | 店铺信息 在线客服 企微客服'],
  ['a personal user who hands out pick-up orders and supplies', { role: athome, administersStorage: true, supplierType: '2' }, '我的钱包 我的优惠券 助力抢好货 我的订单 核销 消费分析 补采管理 开发票 售后规则 | 开通商城 店铺信息 在线客服 企微客服'],
  ['consignment staff who buy for a shop', { role: shop, warehouse: 'W1' }, '我的钱包 我的优惠券 我的订单 退补明细 账户余额 消费分析 开发票 售后规则 | 开通商城 店铺信息 在线客服 企微客服'],
])('%s finds their entries', (_, standing, entries) => {
  expect(texts(standing)).toBe(`待付款 待发货 待收货 已完成 | ${entries}`)
})

it('consignment staff who are not buying find their warehouse alone', () => {
  expect(texts({ role: athome, warehouse: 'W1' })).toBe('仓库管理 盘点管理 铺货订单 售后管理 报损管理 订单查询')
})

it.each([[1, '/pages/myBill/index'], ['2', '/pages/myBill/gateBill'], ['', undefined]])('a shop of level "%s" has its bills on %s', (restaurantLevel, url) => {
  store.$patch({ chooseRole: { ...shop, restaurantLevel } })
  openBills()
  expect(vi.mocked(uni.navigateTo).mock.lastCall?.[0].url).toBe(url)
})

it('the supplier\'s own account gets in, also where it is disabled', () => {
  store.$patch({ userInfo: { mobile: '13800000005' } })
  openSupplier({ id: 1, linkPhone: '13800000005', isEnable: 2 })
  expect(uni.navigateTo).toHaveBeenCalledWith(expect.objectContaining({ url: '/pages/supplier/index' }))
})

it('a VIP shop is known by a number, not by digits', () => {
  expect([1, 2, 3, '2'].map(restaurantType => isVipShop({ ...shop, restaurantType }))).toEqual([false, true, true, false])
})

function texts(standing: Standing): string {
  return menuRows(standing).map(row => row.map(({ text }) => text).join(' ')).join(' | ')
}

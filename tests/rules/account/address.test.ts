import type { ReceiveAddress } from '@/models/account/address'
import type { ChosenRole } from '@/models/account/role'
import { expect, it } from 'vitest'
import { addressForm, deliverTo, isDeliveredTo, readAddress, refreshedRole, savedAddress } from '@/models/account/address'
import { personalRole, Role } from '@/models/account/role'

const shop: ChosenRole = { code: Role.Shop, id: 'R1', name: '一号店', receiver: '李姐', receiveTel: '13800000002', receiveAdress: '中山路1号-2栋', regionCode: '520102016', regionName: '新华路街道', lat: 26.5, lng: 106.7 }
const address: ReceiveAddress = { id: 7, receiveName: '陈晨', receiveTel: '13800000004', receiveAdress: 'A-B-C', regionCode: '520115006', regionName: '世纪城街道', lat: 26.6, lng: 106.6, warehouseCode: 'GY01', warehouseName: '贵阳仓' }

it.each([
  ['A-B-C', 'A', 'B-C'],
  ['A', 'A', ''],
  [undefined, '', ''],
])('%s opens as place and house number, and is saved unchanged', (receiveAdress, place, house) => {
  const form = addressForm({ ...address, receiveAdress })
  expect(form).toMatchObject({ receiveAdress: place, house })
  expect(savedAddress(form, shop)).toEqual({ ...address, receiveAdress: receiveAdress ?? '', house, relationCode: 'R1', roleCode: 2, relationName: '一号店' })
})

it('a blank house number is not joined', () => {
  expect(savedAddress({ ...addressForm(address), receiveAdress: 'A', house: '  ' }, personalRole()).receiveAdress).toBe('A')
})

it('a new address starts from the shop, whose own address stays whole', () => {
  const { receiveTel, receiveAdress, regionCode, regionName, lat, lng } = shop
  expect(addressForm(undefined, shop)).toEqual({ id: '', receiveName: '李姐', receiveTel, receiveAdress, regionCode, regionName, lat, lng, house: '' })
  expect(addressForm(undefined, { ...shop, code: Role.Personal })).toMatchObject({ receiveName: '', receiveTel: '', receiveAdress: '' })
})

it('orders go to the chosen address; only a personal user takes its warehouse over', () => {
  const { id, receiveName, warehouseCode, warehouseName, ...delivery } = address
  const ownAddress = { receiver: '李姐', receiveTel: '13800000002', receiveAdress: '中山路1号-2栋' }
  const picked = { ...shop, isAddressPicked: true, ownAddress, receiver: '陈晨', ...delivery }
  expect(deliverTo(shop, address)).toEqual(picked)
  expect(deliverTo(picked, address)).toEqual(picked)
  expect(deliverTo(personalRole(), address)).toEqual({ ...personalRole(), isAddressPicked: true, receiver: '陈晨', ...delivery, warehouseCode, warehouseName })
})

it.each<[string, Partial<ChosenRole>, Partial<ChosenRole>, string]>([
  ['stays while the shop\'s own address does', {}, {}, 'A-B-C'],
  ['ends with a new address of the shop', { receiveAdress: '新华路9号' }, {}, '新华路9号'],
  ['ends with another phone there', { receiveTel: '13800000009' }, {}, '中山路1号-2栋'],
  ['ends when nothing tells what the shop\'s own was', {}, { ownAddress: undefined }, '中山路1号-2栋'],
])('a picked address %s', (_, changed, stored, receiveAdress) => {
  expect(refreshedRole({ ...shop, ...changed }, { ...deliverTo(shop, address), ...stored }).receiveAdress).toBe(receiveAdress)
})

it.each<[string, ChosenRole | undefined, Partial<ReceiveAddress>, boolean]>([
  ['a shop\'s own place, whatever the receiver and the house number', shop, { receiveAdress: '中山路1号-3栋' }, true],
  ['another place than the shop\'s own', shop, {}, false],
  ['a place that nobody knows', personalRole(), { receiveAdress: '' }, false],
  ['the picked address', deliverTo(shop, address), {}, true],
  ['the picked place, but to another receiver', deliverTo(shop, address), { receiveName: '李姐' }, false],
])('orders and %s', (_, role, changed, expected) => {
  expect(isDeliveredTo(role, { ...address, ...changed })).toBe(expected)
})

it.each([undefined, '{"id":1,"receiveNa', 'null', '7', '[]', '{"id":1,"receiveAdress":5}'])('the parameter %s is no address', (text) => {
  expect(readAddress(text)).toBeUndefined()
})

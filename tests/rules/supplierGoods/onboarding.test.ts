import type { ApplicationField } from '@/models/supplier/application'
import { expect, it } from 'vitest'
import { faultsOf, formOf, wayToSend } from '@/models/supplier/application'
import { categoryOf, certificateBody, certificateFault, certificateForm } from '@/models/supplier/goods/certificate'

it.each([[null, 'add'], [0, 'update'], ['1', 'update'], [2, 'update'], [3, undefined]])('an application in state %j is sent by %s', (state, way) => {
  expect(wayToSend({ state })).toBe(way)
})

it.each<[ApplicationField, string, string]>([
  ['contactPhone', '', '请输入联系电话'],
  ['contactPhone', '1380000000', '联系电话输入不正确'],
  ['subscriber', '1380000000', '请输入BD手机号'],
  ['subscriber', '13800000001', ''],
  ['bankAccount', '6222e3', '请输入收款账号'],
  ['businessType', '2', ''],
  ['businessType', '9', '请选择企业类型'],
])('%s "%s"', (name, text, fault) => {
  expect(faultsOf({ ...formOf(), [name]: text })[name]).toBe(fault)
})

it.each([
  [{}, '请选择票证类型！'],
  [{ qualificationsType: '检测报告' }, '请选择商品分类！'],
  [{ qualificationsType: '检测报告', appliesTo: categoryOf([{ id: 1, typeName: '蔬菜' }]) }, '请选择票证图片！'],
  [{ qualificationsType: '健康证', pictures: ['a'] }, undefined],
])('checks the certificate %j', (entries, fault) => {
  expect(certificateFault({ ...certificateForm(), ...entries })).toBe(fault)
})

it('sends a lone comma for no category, and for one that is hidden', () => {
  const hidden = { qualificationsType: '健康证', appliesTo: categoryOf([{ id: 1, typeName: '蔬菜' }]) }
  for (const entries of [{}, hidden])
    expect(certificateBody({ ...certificateForm(), ...entries })).toMatchObject({ category: '', productTypeIds: ',', productTypeNames: '' })
})

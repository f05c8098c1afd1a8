import type { Claim } from '@/models/order/afterSale'
import { expect, it } from 'vitest'
import { applicationRefusal, blankClaim } from '@/models/order/afterSale'
import { labelOrValue } from '@/models/order/afterSaleDictionary'

const NO_PHOTOS = { productFullPic: [], productLabelPic: [], descriptionPic: [] }
const COMPLETE = { afterSaleTypeParent: '1', wantHandle: '1', productFullPic: ['a'], productLabelPic: ['b'], descriptionPic: ['c'], description: '坏了' }

it.each<[string, Partial<Claim>[], string | undefined]>([
  ['no line', [], '请选择售后商品'],
  ['an empty line', [blankClaim()], '请选择售后类型'],
  ['no wish', [{ wantHandle: '', ...NO_PHOTOS }], '请选择售后诉求'],
  ['no photos', [NO_PHOTOS], '请上传商品完整图'],
  ['no label photo', [{ productLabelPic: [], descriptionPic: [] }], '请上传商品标签图'],
  ['no damage photo', [{ descriptionPic: [], description: '' }], '请上传损坏描述图'],
  ['missing goods need no photos', [{ afterSaleTypeParent: '3', ...NO_PHOTOS }], undefined],
  ['but a description', [{ afterSaleTypeParent: '3', ...NO_PHOTOS, description: '' }], '请填售后描述'],
  ['blanks are a description', [{ description: ' ' }], undefined],
  ['the last failing line speaks', [{ afterSaleTypeParent: '' }, { description: '' }, {}], '请填售后描述'],
])('an application: %s', (_, claims, refusal) => {
  expect(applicationRefusal(claims.map(claim => ({ ...blankClaim(), ...COMPLETE, ...claim })))).toBe(refusal)
})

it('labels a value by its dictionary, and shows it bare while there is none', () => {
  const dictionary = [{ dictType: 'A', dictValue: '1', dictLabel: '质量' }, { dictType: 'B', dictValue: '1', dictLabel: '退款' }]
  expect([labelOrValue(dictionary, 'B', 1), labelOrValue(dictionary, 'B', 2), labelOrValue([], 'B', 0)]).toEqual(['退款', '', '0'])
})

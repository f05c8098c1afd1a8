import type { NormDraft, TypedField, UnitField } from '@/models/supplier/goods/normDraft'
import type { ProductForm } from '@/models/supplier/goods/productForm'
import { describe, expect, it } from 'vitest'
import { defaultNorm, normForChannel, withAdmittedUnit, withTyped, withUnit, wrongNorm } from '@/models/supplier/goods/normDraft'
import { Channel, emptyForm, isAllowedName, refusal } from '@/models/supplier/goods/productForm'
import { basicFields, categoryFields, getPropertyValues, isRequired, missingValue, supplierFields } from '@/models/supplier/goods/properties'
import { newProductBody } from '@/models/supplier/goods/saveBodies'
import { PriceEnum } from '@/models/supplier/priceUnits'

/** A bag of 10 斤 at 2.50 a 斤, with a weight that was typed. */
const bag: NormDraft = { ...defaultNorm(), unitCount: '10', unitPrice: '2.5', truePrice: '25.00', weight: '7', volume: '0.02' }
const picture = { thumbnailUrl: 'a.jpg' }
const form: ProductForm = { ...emptyForm(), name: '青菜', sort: '叶菜', productDes: '新鲜', picList: [picture], dynamicImageDetailList: [picture] }

describe('norms', () => {
  it.each<[TypedField, string, Partial<NormDraft>]>([
    ['unitCount', '3', { truePrice: '7.50', weight: '1.50' }],
    ['unitCount', '', { truePrice: '', weight: '7' }],
    ['unitPrice', '0.', { unitPrice: '0.', truePrice: '', weight: '5.00' }],
    ['truePrice', '30', { unitPrice: '3.00', weight: '7' }],
    ['weight', '001..5a', { weight: '1.5' }],
    ['volume', '0.5', { volume: '0.5' }],
  ])('%s typed as %j', (field, text, expected) => {
    expect(withTyped(bag, field, text)).toMatchObject(expected)
  })

  it.each<[UnitField, string, Partial<NormDraft>]>([
    ['calcUnitName', '袋', { truePrice: '2.50', weight: '5.00' }],
    ['priceUnitName', '千克', { priceUnit: 4, calcUnitName: '千克', weight: '10' }],
    ['priceUnitName', '克', { weight: '0.01' }],
    ['priceUnitName', '只', { weight: '7', truePrice: '25.00' }],
    ['pkgUnitName', '箱', { pkgUnit: '8', calcUnitName: '斤' }],
  ])('%s chosen as %s', (field, name, expected) => {
    expect(withUnit(bag, field, PriceEnum.find(({ label }) => label === name)!, [])).toMatchObject(expected)
  })

  it.each([[['1'], '斤', '2.5'], [['袋'], '袋', ''], [[8], '', '']])('in a category that binds %j', (bound, calcUnitName, unitPrice) => {
    expect(withAdmittedUnit(bag, bound)).toMatchObject({ calcUnitName, unitPrice })
  })

  it('is priced by the package for consumers, and for shops again as it was typed', () => {
    const forConsumers = normForChannel(bag, false)
    expect(forConsumers).toMatchObject({ calcUnitName: '袋', truePrice: '2.50', weight: '5.00' })
    expect(normForChannel(withAdmittedUnit(forConsumers, ['斤']), true)).toEqual(bag)
    expect(normForChannel(withTyped(forConsumers, 'volume', '0.2'), true)).toEqual({ ...bag, volume: '0.2' })
    expect(normForChannel(withTyped(forConsumers, 'truePrice', '30'), true)).toMatchObject({ unitPrice: '30.00' })
    expect(normForChannel({ ...bag, calcUnitName: '袋' }, true)).toMatchObject({ calcUnitName: '斤', truePrice: '25.00' })
  })

  it.each<[Partial<NormDraft>[], string]>([
    [[{ weight: '' }, { truePrice: '', volume: '' }, {}], '请填写规格2商品售价'],
    [[{ weight: '1.2.3' }], '请填写规格1规格重量'],
    [[{ volume: '.' }], '请填写规格1规格体积'],
    [[{}, { unitPrice: '2.505' }], '请输入正确的单价(保留两位小数)'],
  ])('%j', (changes, wrong) => {
    expect(wrongNorm(changes.map(change => ({ ...bag, ...change })))).toBe(wrong)
  })
})

describe('properties', () => {
  const definitions = [{ id: 39, propertiesName: '生产商名称' }, { id: 10, propertiesName: '产地' }, { id: 42, propertiesName: '品牌' }]

  it('starts from the basic set or from what is stored; a bulk product needs its label', () => {
    const fresh = basicFields(definitions, undefined, { name: '黔味' })
    expect(fresh.map(field => [field.id, field.value, isRequired(field, 0), isRequired(field, 1)])).toEqual([[10, '', true, true], [39, '黔味', false, true]])
    expect(basicFields(definitions, [{ propertiesId: '42', extPro: '山里' }, { propertiesId: 99 }])).toMatchObject([{ id: 42, value: '山里' }, { id: 39 }])
  })

  it('asks for a grade, but not for the share of defects, which a grade of one\'s own leaves open', () => {
    const fields = supplierFields(['等级', '瑕疵占比'].map((propertiesName, id) => ({ id, propertiesName })), [])
    expect(fields.map(field => missingValue(field))).toEqual(['请输入等级', undefined])
  })

  it('sends a custom text only while 自定义 is chosen', () => {
    const [grade] = supplierFields([{ id: 30, propertiesName: '等级', propertiesValueList: [{ extPro: '优质' }] }], [{ propertiesId: 30, extPro: '精品' }])
    const sent = getPropertyValues([grade, { ...grade, value: '优质' }, { ...grade, inputValue: '' }, { ...grade, value: '' }])
    expect(sent.map(({ extPro }) => extPro)).toEqual(['精品', '优质', '自定义'])
  })
})

describe('saving', () => {
  it.each([
    ['青菜(大)-1.5,散', true],
    ['野生𩽾𩾌鱼', true],
    ['青菜#1', false],
    ['青菜，大', false],
    ['青菜🥬', false],
    ['青菜©', false],
    ['青菜1️⃣', false],
    ['青菜㊙️', false],
  ])('the name %s', (name, allowed) => {
    expect(isAllowedName(name)).toBe(allowed)
  })

  it('checks the fields in a fixed order, and names the first that is refused', () => {
    const draft = {
      form: { ...form, name: '青菜!', qcReportNotNull: '1', isPromotional: 1, productDes: '' },
      norms: [{ ...bag, weight: '' }, bag],
      properties: [...categoryFields([{ productProId: 50, propertiesName: '分割方式' }], []), ...basicFields([{ id: 10, propertiesName: '产地' }], undefined)],
    }
    const set = (change: Partial<ProductForm>) => () => Object.assign(draft.form, change)
    const steps: [string, () => unknown][] = [
      ['促销商品只能添加一个规格', () => draft.norms.pop()],
      ['商品名称不能输入特殊字符或表情包', set({ name: '青菜' })],
      ['请选择质检报告', set({ qcReport: ['r.jpg'] })],
      ['请填写限购数量', set({ restrictedQuantity: 2 })],
      ['请选择促销条件', set({ promotionalCondition: 2 })],
      ['请选择关联商品', set({ promotionalCondition: 3 })],
      ['请填写满金额', set({ fullPrice: 5000 })],
      ['请输入分割方式', () => draft.properties[0].value = '切块'],
      ['请输入商品描述', set({ productDes: '新鲜' })],
      ['请输入产地', () => draft.properties[1].value = '惠水'],
      ['请填写规格1规格重量', () => draft.norms[0].weight = '5'],
    ]
    for (const [message, mend] of steps) {
      expect(refusal(draft)).toBe(message)
      mend()
    }
    expect(refusal(draft)).toBeUndefined()
  })

  it.each([[Channel.Shops, '2', undefined], [Channel.Consumers, '3', undefined], [Channel.Wholesale, '1', 50]])('for %s', (radio, roleCode, amount) => {
    expect(newProductBody({ form: { ...form, radio }, norms: [bag], properties: [] }, 501)).toMatchObject([{ roleCode, amount }])
  })
})

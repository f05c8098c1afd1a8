import type { WeighedItem } from '@/models/supplier/printing/weighing'
import { describe, expect, it } from 'vitest'
import { filterAsSent, leavesArea, newLabelFilter, normQuery } from '@/models/supplier/printing/labelFilter'
import { printTabs } from '@/models/supplier/printing/printList'
import { cancellationText } from '@/models/supplier/printing/serials'
import { formatNumber, weighingOf, weighingRequest, weightRefusal } from '@/models/supplier/printing/weighing'

describe('weighing', () => {
  const item: WeighedItem = { voucherId: 1, productId: 2, productNormId: 3, errorRangeDown: '2', errorRangeUp: '10', unitPrice: 1000, truePrice: 2500 }

  it.each([
    ['2.35', '2.3'],
    ['1.2.3', '1.2'],
    ['5.', '5.'],
    ['.5', '0.5'],
    ['1,5', '1.5'],
    [' 3斤', '3'],
    ['斤.', ''],
    [0, ''],
  ])('reads %j as %j', (typed, weight) => expect(formatNumber(typed)).toBe(weight))

  it.each([['1.9', '低于'], ['2', ''], ['10', ''], ['10.1', '高于'], ['', '']])('checks %j against the range', (weight, refusal) => {
    expect(weightRefusal(item, weight).slice(4, 6)).toBe(refusal)
  })

  it.each([
    ['2.3', 1000, { actualTruePrice: 2300, returnReplType: 1, returnTruePrice: 200 }],
    ['3', 1000, { actualTruePrice: 3000, returnReplType: 2, returnTruePrice: 500 }],
    ['2.5', 1000, { actualTruePrice: 2500, returnReplType: 2, returnTruePrice: 0 }],
    // 942.999… and 471.499… in binary.
    ['4.1', 230, { actualTruePrice: 943, returnReplType: 1, returnTruePrice: 1557 }],
    ['4.1', 115, { actualTruePrice: 472, returnReplType: 1, returnTruePrice: 2028 }],
  ])('settles %s at %i fen in whole fen', (weight, unitPrice, sent) => {
    expect(weighingRequest(item, weighingOf({ ...item, unitPrice }, weight), [])).toMatchObject(sent)
  })

  it('shows no refund while there is no weight', () => {
    expect(weighingOf(item, '')).toMatchObject({ actualTruePrice: 0, returnTruePrice: 0 })
  })
})

describe('the label list', () => {
  it('sends no "全部" and no customer type 0, and asks for norms without the chosen one', () => {
    const filter = { ...newLabelFilter(), routeNameArea: '南明', skuValue: '5斤' }
    expect(filterAsSent(filter)).toMatchObject({ routeNameArea: '南明', routeName: undefined, restaurantType: undefined, skuValue: '5斤' })
    expect(normQuery(filter)).toMatchObject({ routeNameArea: '南明', routeName: '' })
    expect(normQuery(filter)).not.toHaveProperty('skuValue')
  })

  it.each([['南明', '云岩-3号线', true], ['南明', '南明-1号线', false], ['全部', '云岩-3号线', false], ['南明', '全部', false]])('area %s with route %s warns: %s', (routeNameArea, routeName, warns) => {
    expect(leavesArea({ routeNameArea, routeName })).toBe(warns)
  })

  it('caps the figures of the tabs', () => {
    expect(printTabs('', { noPrinterTotalCount: 100, printeredCancelCount: 100 }).map(({ count }) => count)).toEqual([100, 0, '99+'])
  })

  it.each([[1, 'DD12345678', '已取消 （345678）'], [1, null, '已取消'], [0, 'DD12345678', '']])('tells a cancelled serial (%i, %s)', (delFlag, bookCode, text) => {
    expect(cancellationText({ supplierLabelSort: 1, delFlag, bookCode })).toBe(text)
  })
})

/*
 * Holds the after-sale labels by dictionary type, as a flat list and, on request, as a tree
 * derived from it.
 */
import type { AfterSaleEntry } from '../../../src/models/order/afterSaleDictionary'

const LABELS: Record<string, Record<string, string>> = {
  AFTER_SALES_TYPE: { 1: '质量问题', 11: '不新鲜', 12: '包装破损', 2: '数量问题', 21: '缺斤少两', 3: '未送达', 31: '商品缺货' },
  WANT_HANDLE: { 1: '退款', 2: '换货' },
  AFTER_SALE_STATUS: { '-1': '预处理', '0': '待处理', '1': '处理中', '2': '已完成', '3': '平台处理' },
  HANDLE_WAY: { 1: '退款', 2: '补货', 3: '退货退款' },
  COMPLAIN_REASON: { 1: '出库时商品完好', 2: '配送途中损坏', 3: '客户保存不当', 4: '责任金额有误' },
}

/**
 * Whole-number keys come out in rising order however they are written above, so AFTER_SALES_TYPE
 * gives 1, 2, 3, 11, 12, 21, 31.
 */
export const afterSaleDictionary: AfterSaleEntry[] = Object.entries(LABELS).flatMap(([dictType, labels]) =>
  Object.entries(labels).map(([dictValue, dictLabel]) => ({ dictType, dictValue, dictLabel })))

/** The entries of a dictionary as a tree: below "1" come "11", "12" … */
export function dictionaryTree(type: string): AfterSaleEntry[] {
  const entries = afterSaleDictionary.filter(({ dictType }) => dictType === type)
  // Dropping the last character gives the parent: "21" lies below "2", and "2" at the root.
  const below = (parent: string) => entries.filter(({ dictValue }) => dictValue.slice(0, -1) === parent)
  return below('').map(entry => ({ ...entry, children: below(entry.dictValue) }))
}

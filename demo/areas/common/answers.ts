import type { Answers } from '../../answer'
import { regionsUnder } from '../account/regions'

const CLAUSES = [
  { itemCode: 'delivery', itemName: '配送服务说明' },
  { itemCode: 'refund', itemName: '退换货服务说明' },
]

/** Dictionaries of the backend, by their codes. */
const dictionaries: Record<string, typeof CLAUSES> = {
  PROVINCIAL: [{ itemCode: '5200', itemName: '贵州省' }, { itemCode: '5300', itemName: '云南省' }, { itemCode: '5100', itemName: '四川省' }],
  BUY_MSG: ['到店前请先打电话', '请从后门送到厨房', '放在门口即可', '请挑新鲜一些的'].map((itemName, n) => ({ itemCode: String(n + 1), itemName })),
  DINING_TYPE: ['中餐', '火锅', '粉面', '烧烤', '快餐', '饮品甜点', '食堂'].map((itemName, n) => ({ id: 71 + n, itemCode: String(n + 1), itemName })),
  SERVICE_CLAUSE_KELVAR: CLAUSES,
  SERVICE_CLAUSE_VOSTRA: CLAUSES.slice(0, 1),
}

export const open: Answers = {
  loadByParentCode: ({ data }) => regionsUnder(String(data.parentCode)),
  loadDictItemsByDictCode: ({ data }) => dictionaries[data.dictCode] ?? [],
}

export const answers: Answers = {
  AddPushUser: () => true,
  editPushUser: () => true,
}

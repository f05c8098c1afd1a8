import type { Product } from '@/models/goods/product'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { store } from '@/store'

/** All goods of a benefit, in one answer. */
export async function findEquityGoods(memberEquityId: number): Promise<Product[]> {
  const page = await ifEmpty(api.member_equity_findMemberEquityProductList({ search: { memberEquityId, roleCode: store.chooseRole?.code } }))
  return page?.records ?? []
}

import type { Product } from '@/models/goods/product'
import { api } from '@/config/http.api'
import { usePagedList } from '@/mixins/usePagedList'
import { Role } from '@/models/account/role'
import { firstSort } from '@/models/goods/sort'
import { store } from '@/store'
import { getSaleCity } from '@/utils/account/user'

/** Goods by category or name, sorted; `search` tells what is looked for, `others` what has to be there before they show. */
export function useGoods(search: () => Record<string, unknown>, others?: () => Promise<unknown> | undefined) {
  let sort = firstSort

  const goods = usePagedList<Product>(async (current, size) => {
    const { code = Role.Personal, id = '' } = store.chooseRole ?? {}
    const [page] = await Promise.all([
      api.findWebChartPageListReWrite({
        current,
        size,
        search: { ...search(), relationCode: id, roleCode: code, saleCity: getSaleCity(), sortType: sort.id, lowOrHigh: sort.value },
      }),
      others?.(),
    ])
    return page
  }, { key: 'id' })

  function sortBy(choice: typeof sort) {
    sort = choice
    return goods.reload({ clear: true })
  }

  return { ...goods, sortBy }
}

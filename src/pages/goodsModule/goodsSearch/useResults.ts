import type { Ref } from 'vue'
import type { ChosenValues, FilterGroup, GoodsType } from '@/models/goods/goodsSearch'
import type { SortChoice } from '@/models/goods/sort'
import { ref, shallowRef } from 'vue'
import { useGoods } from '@/components/goodsList/useGoods'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { relation } from '@/models/account/role'
import { chosenOf } from '@/models/goods/goodsSearch'
import { store } from '@/store'

/** The goods that a text finds, with what narrows and sorts them. */
export function useResults(text: Ref<string>) {
  /** Undefined while the goods are loading; so are `groups`. */
  const types = shallowRef<GoodsType[]>()
  const typeId = ref<GoodsType['typeId']>('')
  const groups = shallowRef<FilterGroup[]>()
  const chosen = shallowRef<ChosenValues>({})
  /** Whether the values of a group lie over the goods. */
  const choosing = ref(false)
  const { records: goods, state, reload, loadMore, sortBy } = useGoods(() => ({ productName: text.value, ...chosen.value, typeId: typeId.value }))

  /** Starts afresh for a new text; only the sort stays. */
  function find() {
    typeId.value = ''
    chosen.value = {}
    groups.value = undefined
    getTypes(text.value)
    load()
  }

  async function load(answer = reload({ clear: true })) {
    choosing.value = false
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
    await answer
    if (!groups.value?.length && state.value !== 'failed')
      getGroups()
  }

  /** Without goods, the filters are missing too. */
  const retry = () => goods.value.length ? loadMore() : load()

  async function getTypes(productName: string) {
    types.value = productName ? undefined : []
    if (!productName)
      return
    const found = await api.product_findProductSearchTypeList({ productName, roleCode: store.chooseRole?.code ?? '' }).catch(orElse([]))
    if (productName === text.value)
      types.value = found
  }

  async function getGroups() {
    groups.value = await api.findSecondFilterCondition(relation(store.chooseRole)).catch(orElse([]))
    chosen.value = chosenOf(groups.value, chosen.value)
  }

  function selectType(id: GoodsType['typeId']) {
    typeId.value = id === typeId.value ? '' : id
    load()
  }

  const sort = (choice: SortChoice) => load(sortBy(choice))

  return { goods, state, types, typeId, groups, chosen, choosing, find, load, loadMore, retry, selectType, sort }
}

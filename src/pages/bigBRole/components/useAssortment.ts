import type { AssortmentLine, AssortmentPack } from '@/models/bigB/assortment'
import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { store } from '@/store'
import { shop } from './shop'

const NEXT_DAY = 2

/** The goods that the shop can put on its purchase list. */
export function useAssortment({ beside, countCart }: { beside: () => void, countCart: () => unknown }) {
  const filter = reactive<{ productName: string, firstTypeId: number | '' }>({ productName: '', firstTypeId: '' })
  const categories = useLoad(() => api.restaurantBProduct_findBGProductFirstTypeList(shop()))
  const history = shallowRef<AssortmentPack[]>([])
  const showsHistory = ref(false)
  const { run } = useAction()

  const list = usePagedList((current, size) => {
    beside()
    return api.restaurantBProduct_findAppProductPageList({ current, size, ...shop(), search: { ...filter, ...shop() } })
  })

  function add({ productId, productNormId, productName, productPic }: AssortmentPack) {
    const { id: relationCode, code: roleCode } = store.chooseRole ?? {}
    return run(() => api.addCart({ relationCode, roleCode, productId, productNormId, productName, productPic, amount: 1, deliveryType: NEXT_DAY }), {
      loading: '加载中...',
      success: '添加成功!',
      after() {
        showsHistory.value = false
        countCart()
        return list.refresh()
      },
    })
  }

  function openHistory(line: AssortmentLine) {
    history.value = line.bAppProductListVoList ?? []
    showsHistory.value = true
  }

  return { filter, categories, list, history, showsHistory, add, openHistory }
}

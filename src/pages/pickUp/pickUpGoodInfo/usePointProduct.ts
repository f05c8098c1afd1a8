import type { ProductDetail } from '@/models/goods/productDetail'
import { computed, ref, watch } from 'vue'
import { failedCall } from '@/config/callError'
import { cartDoubts, doubts } from '@/config/doubts'
import { api } from '@/config/http.api'
import { usePageParams } from '@/mixins/pageParams'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { relation } from '@/models/account/role'
import { Step } from '@/models/cart/cartStep'
import { sameCode } from '@/models/common/codes'
import { isOutAtPoint } from '@/models/pickUp/goods'
import { atPoint } from '@/models/pickUp/point'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { isLogin } from '@/utils/account/user'
import { editCarNum, getShopCount, reportShortage } from '@/utils/cart/cart'
import { openForResult } from '@/utils/navigation'

/** A product as the chosen point sells it, and its pieces in the point's cart. */
export function usePointProduct() {
  const id = ref(usePageParams({ id: String }).id)
  const normIndex = ref(0)
  const { run } = useAction()
  const record = useLoad(find, { query: () => id.value })
  const product = record.data
  const norm = computed(() => product.value?.normWeChartVo?.[normIndex.value])

  async function find(): Promise<ProductDetail | undefined> {
    const { relationCode, roleCode } = relation(store.chooseRole, store.userRole)
    const buyer = { relationCode: store.chooseRole ? relationCode : null, roleCode: store.userInfo?.userCode ? roleCode : null }
    try {
      const found = await api.findWebChartById({
        id: id.value,
        noTip: true,
        isNewUserProduct: '',
        isPreSale: '',
        paradiseId: '',
        ...buyer,
        ...atPoint(store.storage),
      })
      return found && { ...found, picUrl: found.picList?.[0]?.thumbnailUrl ?? found.picUrl }
    }
    catch (error) {
      toast(failedCall(error).desc || '获取商品信息错误！')
      throw error
    }
  }

  const step = (by: 1 | -1) => run(async () => {
    const shown = product.value!
    if (!isLogin())
      return
    if (by > 0 && isOutAtPoint(shown)) {
      toast('库存不足啦！')
      return reportShortage({ ...shown, stockCount: shown.stock })
    }
    if (!norm.value)
      return toast('该商品暂时无法购买')

    const { success, amount } = await editCarNum(normIndex.value, { ...shown, ...atPoint(store.storage) }, by > 0 ? Step.ProductUp : Step.ProductDown)
    if (!success)
      return
    if (product.value?.id === shown.id)
      product.value = { ...product.value, shoppingCartCount: amount }
    // An answer that is under way may still have the former count.
    if (record.loading.value)
      record.load()
    getShopCount(atPoint(store.storage))
  })

  /** A tap on a line of the cart comes back with that line's product. */
  function openCart() {
    openForResult<number>('/pages/pickUp/pickUpCar', {}, (productId) => {
      if (!sameCode(productId, id.value))
        normIndex.value = 0
      id.value = String(productId)
    })
  }

  function load() {
    getShopCount(atPoint(store.storage))
    record.load()
  }

  onEachShow(load)
  watch([doubts, cartDoubts], () => product.value && load())

  return { record, product, norm, normIndex, step, openCart }
}

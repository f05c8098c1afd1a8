import type { GoodsRecord } from './useRecord'
import type { GroupOffer } from '@/models/goods/groupPurchase'
import { shallowRef } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { cartTotals } from '@/models/cart/cartLine'
import { priceValue } from '@/models/common/money'
import { groupPrice } from '@/models/goods/groupPurchase'
import { isSoldOut } from '@/models/goods/product'
import { toast } from '@/platform/dialogs'
import { writeSureOrder } from '@/utils/cart/sureOrder'

/** The group purchase that the link names. */
export function useGroup({ link, product }: GoodsRecord) {
  const groupInfo = shallowRef<GroupOffer>()

  async function load() {
    const { groupId } = link.value
    if (groupId)
      groupInfo.value = await api.getInfo({ id: groupId }).catch(orElse())
  }

  function endGroup() {
    groupInfo.value = { ...groupInfo.value!, type: 1 }
  }

  /** Orders one of the first norm at the group's price. */
  function submitGroupTap() {
    const goods = product.value!
    const [first] = goods.normWeChartVo!
    if (isSoldOut(goods) || !first)
      return toast('商品缺货')
    const truePrice = priceValue(groupPrice(groupInfo.value!))
    if (!truePrice)
      return toast('商品暂无价格，请刷新后重试')
    const line = {
      productId: Number(link.value.id),
      productName: goods.productName,
      productPic: groupInfo.value!.purchaseProductList?.[0]?.productPicture,
      productNormId: first.id,
      amount: 1,
      truePrice,
      isActivity: first.isActivity,
      isNextDayProduct: goods.isNextDayProduct,
    }
    const totals = cartTotals([{ ...line, id: 0, select: true }])
    writeSureOrder([line], totals, { extra: { purchaseId: link.value.groupId!, isNewGroupPurchase: 1 } })
  }

  return { groupInfo, load, endGroup, submitGroupTap }
}

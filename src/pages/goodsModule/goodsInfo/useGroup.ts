import type { GoodsRecord } from './useRecord'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { onReturn } from '@/mixins/useLoadTriggers'
import { cartTotals } from '@/models/cart/cartLine'
import { priceValue } from '@/models/common/money'
import { groupPrice } from '@/models/goods/groupPurchase'
import { isSoldOut } from '@/models/goods/product'
import { toast } from '@/platform/dialogs'
import { isLogin } from '@/utils/account/user'
import { writeSureOrder } from '@/utils/cart/sureOrder'

/** The group purchase that the link names. */
export function useGroup({ link, product }: GoodsRecord) {
  const { data: groupInfo, failed, load } = useLoad(async () => {
    const { groupId } = link.value
    return groupId ? ifEmpty(api.getInfo({ id: groupId })) : undefined
  })

  // The buyer may have joined meanwhile.
  onReturn(load)

  function endGroup() {
    groupInfo.value = { ...groupInfo.value!, type: 1 }
  }

  /** Orders one of the first norm at the group's price. */
  function submitGroupTap() {
    if (!isLogin())
      return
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

  return { groupInfo, failed, load, endGroup, submitGroupTap }
}

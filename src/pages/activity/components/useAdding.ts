import type { PagedRows } from '@/mixins/usePagedList'
import type { Product } from '@/models/goods/product'
import { useAction } from '@/mixins/useAction'
import { oneMore } from '@/models/activity/activityGoods'
import { Step } from '@/models/cart/cartStep'
import { toast } from '@/platform/dialogs'
import { isLogin } from '@/utils/account/user'
import { addToCart } from '@/utils/cart/cart'

/** Adds one of a listed product's norms. The row learns its new counts, which the next stock check needs. */
export function useAdding(list: Pick<PagedRows<Product>, 'update'>, onAdding?: (product: Product, normIndex: number) => void) {
  const { run } = useAction()

  return (product: Product, normIndex = 0) => run(async () => {
    if (!isLogin())
      return
    if (!product.normWeChartVo?.length)
      return toast('获取商品信息失败')
    onAdding?.(product, normIndex)
    const { success, amount } = await addToCart(normIndex, product, Step.NormUp, '添加成功')
    if (success)
      list.update(product, oneMore(product, normIndex, amount))
  })
}

import type { Norm, Product } from '@/models/goods/product'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { Step } from '@/models/cart/cartStep'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { isLogin } from '@/utils/account/user'
import { addToCart } from './cart'

/** An entry of an activity or a gift offer; its `id` is that of the entry. */
type Entry = Pick<Product, 'id' | 'productName' | 'productPic'> & { productId: number }

interface Options {
  /** Shown when the norm is no longer sold. */
  missing?: string
  isFullGift?: Product['isFullGift']
  onFound?: (norm: Norm) => void
}

/** Puts one of an entry's norm into the cart. The entry only names the norm, so its present record is loaded first. */
export async function addListedNorm({ id: instanceId, productId, productName, productPic: picUrl }: Entry, normId: number, options: Options = {}) {
  if (!isLogin())
    return
  const { missing = '获取商品信息失败', isFullGift, onFound } = options
  const { code: roleCode, id: relationCode } = store.chooseRole ?? {}
  const normWeChartVo = await api.findWeChartNormRewrite({ productId, normId, roleCode, relationCode }).catch(noneYet)
  if (!normWeChartVo?.length)
    return toast(missing)
  onFound?.(normWeChartVo[0])
  await addToCart(0, { id: productId, productName, picUrl, normWeChartVo, instanceId, isFullGift }, Step.NormUp, '加入购物车成功')
}

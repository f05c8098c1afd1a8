import type { HelpOrderLine } from '@/models/message/helpOrder'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { isShort } from '@/models/cart/cartLine'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

type Goods = Pick<HelpOrderLine, 'productId' | 'productName' | 'productNormId' | 'productPic' | 'normAmount' | 'stockSale' | 'stockCount'>

export const helpOrderOf = (helpCode?: string) => ({ helpCode, relationCode: store.chooseRole?.id, roleCode: store.chooseRole?.code })

/** A demand beyond the stock is refused, and reported to the platform. */
export function checkStock(goods: Goods, amount: number): boolean {
  if (!isShort(goods, amount))
    return true
  const { productId, productName, stockCount } = goods
  toast('库存不足啦！')
  api.addLackRecord({ productId, productName, stockCount }).catch(orElse())
  return false
}

export function setAmount(helpCode: string | undefined, { productId, productName, productNormId, productPic }: Goods, amount: number) {
  return api.help_order_item_add({ ...helpOrderOf(helpCode), productId, productName, productNormId, productPic, amount })
}

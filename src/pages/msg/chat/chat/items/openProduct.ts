import type { ChatProduct } from '@/models/message/chatGoods'
import { toast } from '@/platform/dialogs'
import { openPage } from '@/utils/navigation'

export function openProduct({ productId, id, skuList, skuId }: ChatProduct) {
  if (productId || id)
    openPage('/pages/goodsModule/goodsInfo', { id: productId || id, skuid: skuList?.[0]?.skuId ?? skuId })
  else
    toast('商品链接已失效')
}

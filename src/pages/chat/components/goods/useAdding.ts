import type { FlyStart } from '../../vchat/useCartFly'
import type { Offer } from '@/models/chat/cards/products'
import { getCurrentInstance } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { useTimers } from '@/mixins/useTimers'
import { recordOf, textOf } from '@/models/common/json'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { useCartFly } from '../../vchat/useCartFly'

const NEXT_DAY = 2

/** Puts one piece of an offer into the cart; the backend checks the stock. */
export function useAdding(buttonSelector: string) {
  const { handleCartFly, handleCartUpdated } = useCartFly()
  const card = getCurrentInstance()?.proxy
  const timers = useTimers()
  const cartLoading = new Set<Offer['id']>()

  async function addToCart({ id, productId, productNormId, productName, productPic }: Offer) {
    if (cartLoading.has(id))
      return
    cartLoading.add(id)
    try {
      const buyer = { relationCode: store.chooseRole?.id, roleCode: store.chooseRole?.code }
      tell(await api.addCart({ ...buyer, productId, productNormId, productName, productPic, amount: 1, deliveryType: NEXT_DAY }))
    }
    catch (error) {
      const { isLost, desc } = failedCall(error)
      // It may be in the cart.
      if (!isLost)
        toast(desc || '网络异常，请重试')
    }
    finally {
      cartLoading.delete(id)
    }
  }

  function tell(reply: unknown) {
    if (typeof reply !== 'number' || reply <= 0)
      return toast(textOf(recordOf(reply).message, recordOf(reply).desc, '加入购物车失败'))
    timers.after(50, fly)
    toast('加入购物车成功')
    handleCartUpdated()
  }

  function fly() {
    uni.createSelectorQuery().in(card).select(buttonSelector).boundingClientRect(box => handleCartFly(flyStart(box as UniApp.NodeInfo | null))).exec()
  }

  return addToCart
}

/** The middle of the button, as long as that is in the window. */
function flyStart(button: UniApp.NodeInfo | null): FlyStart {
  const { left = 0, top = 0, width = 0, height = 0 } = button ?? {}
  if (left > 0 && top > 0)
    return { startX: left + width / 2, startY: top + height / 2 }
  const { windowWidth, windowHeight } = uni.getSystemInfoSync()
  return { startX: windowWidth / 2, startY: windowHeight / 3 }
}

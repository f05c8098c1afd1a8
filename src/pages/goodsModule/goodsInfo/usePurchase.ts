import type { GoodsRecord } from './useRecord'
import type { CartLine } from '@/models/cart/cartLine'
import type { Norm } from '@/models/goods/product'
import { computed, shallowRef } from 'vue'
import { config } from '@/config'
import { failedCall } from '@/config/callError'
import { whenCurrent } from '@/mixins/useQuestion'
import { GoodsKind, typedAmount } from '@/models/cart/cartLine'
import { Step } from '@/models/cart/cartStep'
import { isSet, sameCode } from '@/models/common/codes'
import { removeHtmlTags } from '@/models/common/texts'
import { throttle } from '@/models/common/throttle'
import { confirm, toast } from '@/platform/dialogs'
import { store } from '@/store'
import { isLogin } from '@/utils/account/user'
import { addToCart, getShopCount, inputCarNum } from '@/utils/cart/cart'
import { logData } from '@/utils/tracking/diagnostics'

const NO_SHOP = '暂无店铺，请联系客服开通店铺!'
/** Milliseconds without a key before a typed amount is sent. */
const TYPED_AFTER = 1000
/** The stepper appears where the button was. For so many milliseconds its minus ignores taps, which were meant for the button. */
const DOUBLE_TAP = 400

/** Puts the chosen norm into the cart and takes it out again. */
export function usePurchase({ link, product, norm, normIndex, track, counts }: GoodsRecord) {
  /** The amount that the buyer has typed for a norm, shown until the backend has answered. The norm keeps the backend's count. */
  const typed = shallowRef<{ chosen: Norm, amount: number, isSent?: true }>()
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Changes go out one after the other. */
  let sending = Promise.resolve()
  let firstAddedAt = 0

  const countOf = (chosen?: Norm) => Number(chosen?.normShoppingCartCount) || 0
  const count = computed(() => typed.value && typed.value.chosen === norm.value ? typed.value.amount : countOf(norm.value))

  function showConfirmed(chosen: Norm, confirmed: number) {
    chosen.normShoppingCartCount = confirmed
    // Counts that are under way may be those from before the change.
    if (counts.loading.value)
      counts.load()
  }

  /** The new count is shown at once, and the old one again when the backend refuses. */
  function step(by: 1 | -1) {
    sendTyped()
    const chosen = norm.value!
    const index = normIndex.value
    sending = sending.then(async () => {
      const before = countOf(chosen)
      if (before + by < 0)
        return
      const answer = addToCart(index, { ...product.value!, ...marks(by) }, by > 0 ? Step.NormUp : Step.NormDown, '')
      chosen.normShoppingCartCount = before + by
      if (!before)
        firstAddedAt = Date.now()
      const { success, amount, shoppingCartId } = await answer
      showConfirmed(chosen, success ? Number(amount) : before)
      if (success) {
        chosen.shoppingCartId = shoppingCartId || (before ? chosen.shoppingCartId : '')
        product.value!.shoppingCartCount = (product.value!.shoppingCartCount ?? 0) + by
        // A typed amount needs the cart's line, which the answer may leave out.
        if (!chosen.shoppingCartId && before + by)
          counts.load()
      }
    })
  }

  const add = throttle(() => step(1), 800)

  async function carAddTap() {
    track('clickAddCart')
    if (!isLogin())
      return
    if (!norm.value)
      return tellNoShop()
    const { isNextDayProduct, shoppingCartCount, productName } = product.value!
    if (sameCode(isNextDayProduct, 1) && shoppingCartCount! < 1) {
      const text = `${removeHtmlTags(productName)}为隔日达商品，后天开始配送`
      if (!await confirm(text, { title: '温馨提示', confirmText: '确定购买' }))
        return
    }
    add()
  }

  function carMinTap() {
    if (Date.now() < firstAddedAt + DOUBLE_TAP)
      return
    track('clickAddCart')
    if (isLogin())
      step(-1)
  }

  /** The parameters of the link that belong to the purchase. */
  function marks(by: 1 | -1) {
    const { fromsource, govEnterId, isWholesale, trafficSource, equityType, paradiseId } = link.value
    return {
      govEnterId,
      isWholesale,
      pointsParadiseId: Number(paradiseId) > 0 ? paradiseId : undefined,
      bookProductSource: Number(fromsource) || GoodsKind.Ordinary,
      ...by > 0 && { trafficSource, equityType },
    }
  }

  function carNumChange(text: string) {
    const chosen = norm.value!
    if (typed.value?.chosen !== chosen)
      sendTyped()
    const { amount, message } = typedAmount(asLine(chosen), text.replace(/[^\d.]/g, ''))
    if (message)
      toast(message, { duration: 2500 })
    typed.value = { chosen, amount }
    clearTimeout(timer)
    timer = setTimeout(sendTyped, TYPED_AFTER)
  }

  /** Sends a typed amount without further delay. */
  function sendTyped() {
    const latest = typed.value
    if (!latest || latest.isSent)
      return
    latest.isSent = true
    sending = sending.then(async () => {
      await send(latest.chosen, latest.amount)
      if (typed.value === latest)
        typed.value = undefined
    })
  }

  async function send(chosen: Norm, amount: number) {
    if (amount === countOf(chosen))
      return
    if (!chosen.shoppingCartId && (await whenCurrent([counts])).length)
      return
    const { shoppingCartId: id, instanceId } = chosen
    try {
      showConfirmed(chosen, Number(await inputCarNum({ id, instanceId }, amount)))
      toast('操作成功！')
    }
    catch (error) {
      const { isLost, desc } = failedCall(error)
      if (isLost)
        counts.load()
      else
        toast(desc || '操作失败！')
    }
    getShopCount()
  }

  function tellNoShop() {
    toast(NO_SHOP)
    const { userInfo, chooseRole } = store
    logData(NO_SHOP, { userInfo, options: link.value, funcName: 'carAddTap', chooseRole, wareInfo: product.value, channelId: config.channelId })
  }

  return { count, carAddTap, carMinTap, carNumChange, sendTyped }
}

/** A norm's stock counts norms, a cart line's stock price units. */
function asLine({ stockCount }: Norm): CartLine {
  return { stockSale: isSet(stockCount) ? 1 : 0, stockCount, normAmount: 1 } as CartLine
}

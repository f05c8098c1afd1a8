import type { Lines } from './useLines'
import type { Offers } from './useOffers'
import type { Run } from '@/mixins/useAction'
import type { CartLine } from '@/models/cart/cartLine'
import type { Delivery, DeliveryTexts, MissingLine } from '@/models/cart/settlement'
import { shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { answerTo } from '@/mixins/order/orderChecks'
import { onReturn } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { awaitBriefly, whenCurrent } from '@/mixins/useQuestion'
import { cartTotals, isSelfDefined, lineKey } from '@/models/cart/cartLine'
import { deliveryOf, hasOtherPrice, missingLines, readDeliverySet, refusalOf } from '@/models/cart/settlement'
import { throttle } from '@/models/common/throttle'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { findCurrent, getShopCount } from '@/utils/cart/cart'
import { tellRefusal, writeSureOrder } from '@/utils/cart/sureOrder'
import { trackClick } from '@/utils/tracking/hotTapUtils'
import { useBuyerValue } from './useBuyerValue'

export type Action = 'settle' | 'share'

/** The way from the selection to the confirm-order page, or to another shop's cart. */
export function useSettlement({ lists, selected, count, source, drop, loadCart }: Lines, { tiers }: Offers, amountsSent: () => Promise<unknown>, run: Run) {
  const texts = useBuyerValue<DeliveryTexts>({ latest: '' }, async ({ relationCode }, before) =>
    readDeliverySet(await api.getDeliveryTypeSetTimeNew({ relationCode }), before))
  /** Selected lines that can't be had, while the buyer is reminded of them. */
  const missing = shallowRef<{ lines: MissingLine[], action: Action }>()
  /** Same-day and next-day lines that the buyer has to choose between. */
  const choosing = shallowRef<CartLine[]>()

  /** The lines that are to go to another shop. */
  const sharing = shallowRef<CartLine[]>()
  const page = usePage()

  /** Goes on only with what the backend has, and still has. */
  const start = throttle((action: Action) => run(async () => {
    await amountsSent()
    const reply = await answerTo(() => findCurrent(selected.value))
    if (!reply)
      return
    const lines = missingLines(selected.value, reply.answer)
    if (lines.length)
      missing.value = { lines, action }
    else
      await goOn(action, reply.answer)
  }), 2000)
  // Whoever comes back and taps again means it.
  onReturn(start.reset)

  /** Goes on from the reminder, without the lines that can't be had. */
  const goOnWithout = ({ lines, action }: { lines: MissingLine[], action: Action }) => run(async () => {
    await api.delCartByIds(lines.map(({ id }) => id))
    missing.value = undefined
    drop(lines)
    getShopCount()
    await loadCart()
    await goOn(action)
  })

  async function goOn(action: Action, current: CartLine[] = []) {
    await (action === 'share' ? share() : settle(current))
  }

  async function settle(current: CartLine[]) {
    trackClick('cartList', 'clickSettlement', { srcId: count.value })
    if (!await isCurrent())
      return
    const shown = selected.value
    if (hasOtherPrice(shown, current)) {
      source().load()
      if (!await isCurrent())
        return
      // The buyer sees a new price here before it goes into an order.
      if (hasOtherPrice(shown, selected.value))
        return page.goOn(() => toast('商品价格已更新，请核对后再次结算'))
    }
    page.goOn(() => {
      const delivery = deliveryOf(selected.value, store.chooseRole, texts.data.value, new Date())
      if (delivery)
        handOver(selected.value, delivery)
      else
        choosing.value = selected.value
    })
  }

  /** False when the lines can't be loaded, as their prices may have changed. Missing reduction tiers don't hold an order up, and without a delivery text the buyer chooses the time. */
  async function isCurrent(): Promise<boolean> {
    const lines = source()
    const [missing] = await Promise.all([whenCurrent([lines, tiers]), awaitBriefly([texts])])
    return !missing.includes(lines)
  }

  const handOverChosen = (chosen: CartLine[], delivery: Delivery) => run(async () => {
    if (await isCurrent() && choosing.value)
      page.goOn(() => handOver(chosen.flatMap(line => selected.value.find(each => lineKey(each) === lineKey(line)) ?? []), delivery))
  })

  function handOver(lines: CartLine[], delivery: Delivery) {
    choosing.value = undefined
    const refusal = refusalOf(lines, lists.cartList)
    if (!refusal)
      writeSureOrder(lines, cartTotals(lines, tiers.data.value), { ...delivery, bookProductSource: lines[0].bookProductSource ?? '' })
    else
      tellRefusal(refusal)
  }

  function share() {
    trackClick('cartList', 'clickShareAll', { srcId: count.value })
    const lines = selected.value.filter(line => !isSelfDefined(line))
    if (lines.length)
      sharing.value = lines
    else
      toast('请先选择想要分享商品！')
  }

  return { missing, choosing, sharing, loadDeliveryTexts: texts.load, start, goOnWithout, handOverChosen }
}

export type Settlement = ReturnType<typeof useSettlement>

import type { Lines } from './useLines'
import type { CartLine } from '@/models/cart/cartLine'
import { isShort, MAX_AMOUNT, MAX_TEXT, shortageText } from '@/models/cart/cartLine'
import { getProductParams } from '@/models/tracking/trackedProduct'
import { confirm, toast } from '@/platform/dialogs'
import { reportShortage, sendAmount } from '@/utils/cart/cart'
import { trackClick } from '@/utils/tracking/hotTapUtils'

/** Amount changes: a line shows the new amount at once, and what the backend has once it has answered, or its answer was lost. */
export function useAmounts({ sending, change }: Lines, refresh: () => void, remove: (line: CartLine) => void) {
  let sent = Promise.resolve()

  async function step(line: CartLine, by: 1 | -1) {
    trackClick('cartList', 'clickAddCart', getProductParams(line))
    const amount = Math.floor(Number(line.amount)) + by
    if (amount > 0)
      setAmount(line, amount)
    else if (await confirm('是否确认从购物车中移除该商品？', { title: '提示' }))
      remove(line)
  }

  function setAmount(line: CartLine, amount: number) {
    if (amount > MAX_AMOUNT)
      return toast(MAX_TEXT)
    if (amount > line.amount && isShort(line, amount)) {
      toast(shortageText(line), { duration: 2500 })
      reportShortage(line)
    }
    const idle = !sending.has(line.id)
    sending.set(line.id, amount)
    change(line, { amount })
    if (!idle)
      return
    const answer = send(line)
    sent = sent.then(() => answer)
  }

  async function send(line: CartLine) {
    change(line, { amount: await sendAmount(line, sending) })
    refresh()
  }

  /** `whenSent` completes when every line shows what the backend has. */
  return { step, setAmount, whenSent: () => sent }
}

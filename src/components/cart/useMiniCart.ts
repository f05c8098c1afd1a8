import type { CartLine } from '@/models/cart/cartLine'
import type { DeliveryFee } from '@/models/cart/cartTexts'
import { computed, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { useQuestion } from '@/mixins/useQuestion'
import { relation } from '@/models/account/role'
import { cartTotals, isShort, MAX_AMOUNT, MAX_TEXT, shortageText } from '@/models/cart/cartLine'
import { deliveryGapText } from '@/models/cart/cartTexts'
import { sameCode } from '@/models/common/codes'
import { confirm, toast } from '@/platform/dialogs'
import { store } from '@/store'
import { isLogin } from '@/utils/account/user'
import { findCartLines, findDeliveryFee, getShopCount, sendAmount } from '@/utils/cart/cart'
import { loadEach } from '@/utils/failure'

/** The cart's lines beside goods: loaded again each time it opens, with all lines selected. */
export function useMiniCart() {
  const lines = shallowRef<CartLine[]>([])
  const fee = ref<DeliveryFee>({ deliverPrice: 0, deliveryFeeBigBookPrice: 0 })
  const isMinimum = ref(false)
  /** By line id: the amount that the buyer wants while a request for the line is under way. */
  const wanted = new Map<number, number>()
  let sent = Promise.resolve()
  const question = useQuestion(async () => isLogin(true) ? findCartLines({ isSelfExtract: 2 }) : [], (found) => {
    lines.value = found.map(line => ({ ...line, select: true }))
  })

  const state = computed(() => question.failed.value ? 'failed' : question.loading.value ? 'loading' : 'ready')
  const selected = computed(() => lines.value.filter(({ select }) => select))
  const allSelected = computed(() => lines.value.length > 0 && selected.value.length === lines.value.length)
  const total = computed(() => cartTotals(lines.value).total)
  const deliveryNote = computed(() => lines.value.length ? deliveryGapText(total.value, fee.value, isMinimum.value) : [])

  async function load() {
    lines.value = []
    await question.load()
    if (lines.value.length)
      loadEach([loadFee, loadMinimum])
  }

  async function loadFee() {
    fee.value = await findDeliveryFee(relation(store.chooseRole))
  }

  async function loadMinimum() {
    const { isRestaurantGroup } = await api.getCartAddOrderTime(relation(store.chooseRole))
    isMinimum.value = sameCode(isRestaurantGroup, 1)
  }

  function change({ id }: CartLine, fields: Partial<CartLine>) {
    lines.value = lines.value.map(line => line.id === id ? { ...line, ...fields } : line)
  }

  async function step(line: CartLine, by: 1 | -1) {
    const amount = (Math.floor(Number(line.amount)) || 0) + by
    if (amount > MAX_AMOUNT)
      toast(MAX_TEXT)
    else if (by > 0 && isShort(line, amount))
      toast(shortageText(line), { duration: 2500 })
    else if (amount > 0)
      setAmount(line, amount)
    else if (await confirm('是否确认从购物车中移除该商品？', { title: '提示' }))
      remove(line)
  }

  function setAmount(line: CartLine, amount: number) {
    const idle = !wanted.has(line.id)
    wanted.set(line.id, amount)
    change(line, { amount })
    if (!idle)
      return
    const answer = send(line)
    sent = sent.then(() => answer)
  }

  async function send(line: CartLine) {
    change(line, { amount: await sendAmount(line, wanted) })
    getShopCount()
  }

  async function remove({ id }: CartLine) {
    await api.delCartByIds([id])
    lines.value = lines.value.filter(line => line.id !== id)
    getShopCount()
    toast('移除成功')
  }

  function toggle(line: CartLine) {
    change(line, { select: !line.select })
  }

  function toggleAll() {
    const select = !allSelected.value
    lines.value = lines.value.map(line => ({ ...line, select }))
  }

  /** `whenSent` completes when every line shows what the backend has. */
  return { lines, state, selected, allSelected, total, deliveryNote, load, step, toggle, toggleAll, whenSent: () => sent }
}

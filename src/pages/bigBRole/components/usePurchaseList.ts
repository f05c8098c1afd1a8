import type { PurchaseListLine } from '@/models/bigB/purchaseList'
import { computed, reactive, ref, shallowRef } from 'vue'
import { failedCall, noneYet } from '@/config/callError'
import { noteLoss } from '@/config/doubts'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { usePagedList } from '@/mixins/usePagedList'
import { whenCurrent } from '@/mixins/useQuestion'
import { useTimers } from '@/mixins/useTimers'
import { allowedAmount, amountChange, hasStock, listTotals, tickedLines } from '@/models/bigB/purchaseList'
import { sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { parsePrice } from '@/models/common/money'
import { toast } from '@/platform/dialogs'
import { ofPhone } from '@/store/stored'
import { oncePerLoad, shop } from './shop'

/** A refused amount stays in sight for so long. */
const ROLL_BACK = 500

/** The name under which the ticked lines are stored. */
export type TicksKey = 'bigBRoleCartList' | 'specialStoreCartList'

export type PurchaseList = ReturnType<typeof usePurchaseList>

interface Setting {
  special: boolean
  ticksKey: TicksKey
  beside: () => void
  countCart: () => unknown
}

/** The shop's cart. Its pages are what is shown; ticks, totals and the order come from the whole list. */
export function usePurchaseList({ special, ticksKey, beside, countCart }: Setting) {
  const whole = shallowRef<PurchaseListLine[]>([])
  const ticks = ref(storedTicks(ticksKey))
  /** Amounts that the backend has not accepted yet, by line id. */
  const pending = reactive(new Map<number, number>())
  const sending = new Set<Promise<boolean>>()
  const newRequest = requests()
  const timers = useTimers()
  const { busy: removing, run } = useAction()
  let isKnown = false

  const ticked = computed(() => tickedLines(ticks.value, whole.value))
  const totals = computed(() => listTotals(ticked.value))
  const allTicked = computed(() => ticked.value.length > 0 && ticked.value.length === whole.value.filter(hasStock).length)
  const isTicked = ({ id }: PurchaseListLine) => ticked.value.some(line => sameCode(line.id, id))

  const loadWhole = oncePerLoad(async () => {
    const isLatest = newRequest()
    const lines = await api.restaurantBProduct_findRestaurantBPurchaseList(shop()).catch(noneYet)
    if (isLatest()) {
      // The special store stores and orders its lines with every price in whole fen.
      whole.value = special ? lines.map(line => parsePrice<PurchaseListLine>(line)) : lines
      isKnown = true
    }
  })

  const list = usePagedList(async (current, size) => {
    beside()
    const [page] = await Promise.all([api.restaurantBProduct_findRestaurantBPurchasePageList({ current, size, ...shop(), search: shop() }), loadWhole()])
    tick(ticked.value)
    return page
  }, { key: 'id' })

  /** The stored ticks stay as they are until there is a list to compare them with. */
  function tick(lines: PurchaseListLine[]) {
    if (!isKnown)
      return
    ticks.value = lines.map(({ id }) => id)
    ofPhone[ticksKey].write(ticked.value)
  }

  function toggle(line: PurchaseListLine) {
    tick(isTicked(line) ? ticked.value.filter(({ id }) => !sameCode(id, line.id)) : [...ticked.value, line])
  }

  function toggleAll() {
    tick(allTicked.value || !list.records.value.length ? [] : whole.value.filter(hasStock))
  }

  async function setAmount(line: PurchaseListLine, wanted: number) {
    if (pending.has(line.id))
      return
    const { amount, isCut } = allowedAmount(line, wanted)
    if (isCut)
      toast('已经是最大库存啦!')
    const answer = sendAmount(line, amount)
    sending.add(answer)
    await answer.finally(() => sending.delete(answer))
  }

  async function sendAmount(line: PurchaseListLine, amount: number): Promise<boolean> {
    pending.set(line.id, amount)
    try {
      await api.addAmount({ id: line.id, amount })
    }
    catch (error) {
      noteLoss(failedCall(error))
      timers.after(ROLL_BACK, () => pending.delete(line.id))
      return false
    }

    const change = amountChange(line, amount)
    list.update(line, change)
    whole.value = whole.value.map(each => sameCode(each.id, line.id) ? { ...each, ...change } : each)
    tick(ticked.value)
    pending.delete(line.id)
    countCart()
    toast('操作成功!')
    if (special)
      await list.refresh()
    return true
  }

  /** Completes when the backend has every amount and the list shows the backend's state; false when either failed. */
  async function isCurrent(): Promise<boolean> {
    const isSent = (await Promise.all(sending)).every(Boolean)
    const failed = await whenCurrent([{ ...list, load: list.refresh }], [{ loading: removing }])
    return isSent && !failed.length && (!sending.size || await isCurrent())
  }

  function removeLines(lines: PurchaseListLine[], ask: string) {
    const ids = lines.map(({ id }) => id)
    return run(() => api.delCartByIds(ids), {
      ask,
      success: '删除成功',
      after() {
        whole.value = whole.value.filter(({ id }) => !ids.includes(id))
        countCart()
        return list.refresh()
      },
    })
  }

  return {
    list,
    ticked,
    totals,
    allTicked,
    pending,
    loadWhole,
    isTicked,
    toggle,
    toggleAll,
    setAmount,
    remove: (line: PurchaseListLine) => removeLines([line], '是否删除选中项？'),
    clear: () => list.records.value.length ? removeLines(whole.value, '是否清空采购单？') : toast('采购单已空！'),
    isCurrent,
  }
}

function storedTicks(key: TicksKey): number[] {
  const stored: unknown = ofPhone[key].read()
  return Array.isArray(stored) ? stored.map(({ id }) => id) : []
}

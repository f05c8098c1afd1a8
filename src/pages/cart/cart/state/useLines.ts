import type { Ref } from 'vue'
import type { TabId } from './useTabs'
import type { CartLine } from '@/models/cart/cartLine'
import type { SavedLine, Selection } from '@/models/cart/cartSelection'
import { computed, ref, shallowReactive, watch } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useQuestion } from '@/mixins/useQuestion'
import { isGovernment, isShop } from '@/models/account/role'
import { cartTotals, isSelfDefined, lineKey, readCartLine } from '@/models/cart/cartLine'
import { canSelectAll, isAllSelected, kindOf, repeatedLine, restoreSelection, toggleAll, toggleLine } from '@/models/cart/cartSelection'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { ofUser } from '@/store/stored'
import { findCartLines } from '@/utils/cart/cart'
import { onOtherBuyer } from './useBuyerValue'

/** Named as the storage keys that keep the selection of each. */
type ListName = 'cartList' | 'cartOftenList'

const FAILED = '加载失败，请重试'

/** The lines that can be ordered, and which of them are selected. */
export function useLines(tab: Ref<TabId>) {
  const lists = shallowReactive<Record<ListName, CartLine[]>>({ cartList: [], cartOftenList: [] })
  const shownList = computed<ListName>(() => tab.value === 'oftenLines' && lists.cartOftenList.length ? 'cartOftenList' : 'cartList')
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  /** The coupon that the lines are matched against. */
  const couponsId = ref<number | null>()
  const swipedLine = ref<number>()
  /** Amounts that are on their way to the backend, by line id. */
  const sending = new Map<number, number>()
  const cart = useQuestion(findAll, (found) => {
    show('cartList', found)
    state.value = 'ready'
  })
  const often = useQuestion(() => findCartLines({ setUse: 1 }), found => show('cartOftenList', found))

  const shown = computed(() => lists[shownList.value])
  const selected = computed(() => shown.value.filter(({ select }) => select))
  const count = computed(() => cartTotals(shown.value).count)
  /** The kind of goods that the selection is limited to. Only shops are limited; for others, the store may still hold the kind of an earlier order. */
  const kind = computed(() => isShop(store.chooseRole) ? store.bookProductSource : '')
  const selection = computed(() => ({ lines: shown.value, kind: kind.value }))
  const repeatedNorm = computed(() => repeatedLine(lists.cartList)?.productNormId ?? 0)
  const allSelected = computed(() => isAllSelected(selection.value))
  const allSelectable = computed(() => canSelectAll(selection.value, store.chooseRole))

  async function findAll(): Promise<CartLine[]> {
    const { chooseRole: role } = store
    const [ordinary, selfDefined] = await Promise.all([
      findCartLines({ isSelfExtract: 2, ...(couponsId.value && { couponsId: couponsId.value }) }),
      isGovernment(role) ? api.getDefinedProduct({ relationCode: role!.id }).catch(orElse([])) : [],
    ])
    return [...ordinary, ...selfDefined.map(line => readCartLine({ ...line, amount: 1 } as CartLine))]
  }

  watch(cart.failed, (failed) => {
    if (!failed)
      return
    state.value = lists.cartList.length ? 'ready' : 'failed'
    if (state.value === 'ready')
      toast(FAILED)
  }, { flush: 'sync' })

  function show(name: ListName, loaded: CartLine[]) {
    const fresh = loaded.map(line => isSelfDefined(line) ? line : { ...line, amount: sending.get(line.id) ?? line.amount })
    write(restoreSelection(fresh, savedLines(name), kind.value, store.chooseRole), name)
  }

  function write({ lines, kind }: Selection, name = shownList.value) {
    lists[name] = lines
    if (kind !== store.bookProductSource)
      $storeAccess('bookProductSource', kind)
    // The last lines outlast an empty cart: they tell whose selection and kind are stored.
    if (lines.length)
      ofUser[name].write(lines)
  }

  function select(changed: Selection | string) {
    if (typeof changed === 'string')
      toast(changed)
    else
      write(changed)
  }

  /** Changes a line in every list that shows it. */
  function change(line: CartLine, fields: Partial<CartLine>) {
    for (const name of Object.keys(lists) as ListName[])
      lists[name] = lists[name].map(each => isSame(each, line) ? { ...each, ...fields } : each)
  }

  function drop(gone: CartLine[]) {
    for (const name of Object.keys(lists) as ListName[]) {
      const lines = lists[name].filter(line => !gone.some(each => isSame(each, line)))
      write({ lines, kind: kindOf(lines, kind.value, store.chooseRole) }, name)
    }
  }

  function clear(next: 'loading' | 'ready' = 'loading') {
    cart.drop()
    often.drop()
    tab.value = 'cart'
    couponsId.value = undefined
    lists.cartList = []
    lists.cartOftenList = []
    state.value = next
  }

  onOtherBuyer(clear)

  return {
    lists,
    state,
    couponsId,
    swipedLine,
    sending,
    shown,
    selected,
    count,
    repeatedNorm,
    kind,
    allSelected,
    allSelectable,
    cart,
    /** Where the shown lines come from. */
    source: () => shownList.value === 'cartList' ? cart : often,
    loadCart: cart.load,
    loadOften: often.load,
    change,
    drop,
    clear,
    toggle: (line: CartLine) => select(toggleLine(selection.value, line, store.chooseRole)),
    toggleAll: () => select(toggleAll(selection.value, store.chooseRole)),
  }
}

export type Lines = ReturnType<typeof useLines>

function isSame(a: CartLine, b: CartLine): boolean {
  return lineKey(a) === lineKey(b)
}

function savedLines(name: ListName): SavedLine[] {
  const saved = ofUser[name].read()
  return Array.isArray(saved) ? saved : []
}

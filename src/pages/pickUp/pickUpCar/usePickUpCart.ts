import type { CartLine } from '@/models/cart/cartLine'
import { computed, shallowRef, watch } from 'vue'
import { noneYet, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { whenCurrent } from '@/mixins/useQuestion'
import { isGovernment, relation } from '@/models/account/role'
import { cartTotals, isSelfDefined, isShort, lineKey, MAX_AMOUNT, MAX_TEXT, readCartLine } from '@/models/cart/cartLine'
import { toggleLine } from '@/models/cart/cartSelection'
import { supplyRefusal } from '@/models/cart/settlement'
import { draftOf } from '@/models/checkout/draft'
import { rememberedSelection, withAllToggled } from '@/models/pickUp/cart'
import { atPoint } from '@/models/pickUp/point'
import { notice, toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { ofUser } from '@/store/stored'
import { buyerKey } from '@/utils/account/roles'
import { isLogin } from '@/utils/account/user'
import { changesFromGoods, findCartLines, getShopCount, reportShortage } from '@/utils/cart/cart'
import { openPage } from '@/utils/navigation'
import { onLateAnswer } from '@/utils/order/sending'

/** The cart of the chosen pick-up point. */
export function usePickUpCart() {
  const here = atPoint(store.storage)
  const saved = ofUser.pickUpCartList(`${buyerKey()} ${here.storageCode}`)
  const buyer = relation(store.chooseRole)
  const { busy, run } = useAction()
  const { busy: settling, run: runSettling } = useAction()
  const { isInFront, goOn } = usePage()
  /** The line whose amount is being typed. */
  const editing = shallowRef<CartLine>()

  const valid = useLoad(findLines)
  const invalid = useLoad(() => api.invalidPage({ search: { ...buyer, ...here } }).catch(noneYet))
  const rules = useLoad(() => api.discount_info(buyer).catch(noneYet))

  const lines = computed(() => valid.data.value ?? [])
  const tiers = computed(() => rules.data.value?.[0]?.detailList ?? [])
  const totals = computed(() => cartTotals(lines.value, tiers.value))

  async function findLines() {
    const ordinary = await findCartLines(here)
    const selfDefined = isGovernment(store.chooseRole) ? await api.getDefinedProduct({ relationCode: buyer.relationCode }).catch(orElse([])) : []
    const found = [...ordinary, ...selfDefined.map(line => readCartLine({ ...line, amount: 1 } as CartLine))]
    return remember(rememberedSelection(found, saved.read() ?? []))
  }

  function remember(lines: CartLine[]): CartLine[] {
    saved.write(lines)
    return lines
  }

  function load() {
    if (!isLogin())
      return
    valid.load()
    invalid.load()
    rules.load()
    getShopCount(here)
  }

  function show(changed: CartLine[]) {
    valid.data.value = remember(changed)
  }

  function toggle(line: CartLine) {
    const changed = toggleLine({ lines: lines.value, kind: '' }, line)
    if (typeof changed === 'string')
      toast(changed)
    else
      show(changed.lines)
  }

  /** The stock limits only steps up. */
  function setAmount(line: CartLine, amount: number, { down = false } = {}) {
    if (!(amount > 0))
      return run(() => removeLine(line), { ask: { title: '提示', content: '是否确认从购物车中移除该商品？' }, success: '移除成功' })
    if (amount > MAX_AMOUNT)
      return toast(MAX_TEXT)
    if (!down && isShort(line, amount)) {
      toast('库存不足啦！')
      return reportShortage(line)
    }
    return run(async () => {
      await api.addAmount({ id: line.id, amount, instanceId: line.instanceId, storageCode: here.storageCode })
      show(lines.value.map(each => lineKey(each) === lineKey(line) ? { ...each, amount } : each))
      afterChange()
      // The price may depend on the amount.
      valid.load()
    })
  }

  async function removeLine(line: CartLine) {
    await (isSelfDefined(line) ? api.deleteDefinedProduct({ id: line.id }) : api.delCartByIds([line.id]))
    show(lines.value.filter(each => lineKey(each) !== lineKey(line)))
    afterChange()
  }

  function afterChange() {
    editing.value = undefined
    getShopCount(here)
  }

  const settle = () => runSettling(async () => {
    // Missing reduction rules are asked for again; if that fails too, the order goes on without them.
    if ((await whenCurrent([valid, rules], [{ loading: busy }])).includes(valid))
      return
    if (!totals.value.count)
      return toast('请选择商品')
    const selected = lines.value.filter(({ select }) => select)
    const refusal = supplyRefusal(selected)
    goOn(() => {
      if (refusal)
        return notice(refusal.text)
      $storeAccess('sureOrderPickUpData', draftOf(selected, totals.value))
      openPage('/pages/pickUp/sureOrder')
    })
  })

  onEachShow(load)
  onLateAnswer(load)
  watch(changesFromGoods, () => isInFront() && valid.load())

  return {
    valid,
    invalid,
    lines,
    tiers,
    totals,
    editing,
    busy,
    settling,
    load,
    toggle,
    setAmount,
    settle,
    toggleAll: () => valid.data.value && show(withAllToggled(lines.value)),
    remove: (line: CartLine) => run(() => removeLine(line), { success: '删除成功' }),
    removeInvalid: () => run(() => api.delCartByIds(invalid.data.value!.map(({ id }) => id)), { success: '操作成功', after: () => invalid.load() }),
  }
}

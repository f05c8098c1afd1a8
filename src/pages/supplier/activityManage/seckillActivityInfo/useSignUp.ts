import type { ActivityProduct, FlashSaleSlot } from '@/models/goods/activity'
import { computed, ref, shallowRef, watch } from 'vue'
import { ifLost } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { nextMoment, productsOf, sentSlots, signUpRefusal, withPicked, withUnsent } from '@/models/supplier/marketing/seckill'
import { toast } from '@/platform/dialogs'
import { fetchActivity, pickNorms } from '@/utils/supplier/activities'

/** The slots of a seckill: what the backend has of this supplier's products, and what the supplier has changed since. */
export function useSignUp(activityId?: string, supplierId?: string) {
  const { run, busy } = useAction()
  const activity = useLoad(() => fetchActivity(activityId, supplierId), { loadOn: 'mount' })
  const slots = shallowRef<FlashSaleSlot[]>([])
  const slotId = ref(0)
  const countdown = shallowRef<ReturnType<typeof nextMoment>>()
  /** What the next answer replaces. What is changed after the question stays. */
  let replaced: FlashSaleSlot[] = []

  const products = computed(() => productsOf(slots.value.find(({ id }) => id === slotId.value)))
  const totalSeckillProducts = computed(() => slots.value.flatMap(productsOf).length)

  watch(activity.data, (loaded) => {
    slots.value = withUnsent(loaded?.productflashSaleTimeList ?? [], slots.value, replaced)
    if (loaded && !slots.value.some(({ id }) => id === slotId.value))
      slotId.value = slots.value[0]?.id ?? 0
    countdown.value = loaded && nextMoment(loaded, Date.now())
  })

  function reload({ keepUnsent = false, clear = false } = {}) {
    replaced = keepUnsent ? activity.data.value?.productflashSaleTimeList ?? [] : slots.value
    return activity.load({ clear })
  }

  /** After a lost answer a product may be signed up, and can be taken back only by the id that the backend gave it; or it may be gone. */
  const readIfLost = ifLost(() => reload({ keepUnsent: true }))

  /** Returns a function that changes the products of the slot shown now, even if another slot is shown by then. */
  function slotChanger() {
    const changedId = slotId.value
    return (change: (products: ActivityProduct[]) => ActivityProduct[]) => {
      slots.value = slots.value.map(slot => slot.id === changedId ? { ...slot, productList: change(productsOf(slot)) } : slot)
    }
  }

  function add() {
    const change = slotChanger()
    pickNorms(supplierId, 'seckill', norms => change(listed => withPicked(listed, norms)))
  }

  function remove({ id, normId, productName }: ActivityProduct) {
    const change = slotChanger()
    const takeOut = () => change(listed => listed.filter(product => product.normId !== normId))
    if (!id)
      return takeOut()
    const removal = { supplierId, activityProductId: id, flashSaleTimeId: slotId.value }
    return run(() => api.delSupplierProduct(removal).catch(readIfLost), {
      ask: { title: '删除活动商品提示', content: `您好，此操作将删除“${productName}”活动商品，是否确定。` },
      success: '移除秒杀活动商品成功！',
      after() {
        // The reload may fail, and what is still listed would be signed up again.
        takeOut()
        return reload({ keepUnsent: true })
      },
    })
  }

  function send() {
    const refusal = signUpRefusal(slots.value)
    if (refusal)
      return toast(refusal)
    const signUp = { restaurantActivityId: activityId, supplierId, flashSaleTimeList: sentSlots(slots.value) }
    // If the reload failed, the former list would sign the new products up again.
    return run(() => api.addRestaurantProductList(signUp).catch(readIfLost), { loading: '', success: '添加商品成功！', after: () => reload({ clear: true }) })
  }

  return { activity, slots, slotId, products, totalSeckillProducts, countdown, busy, reload, slotChanger, add, remove, send }
}

import type { InjectionKey } from 'vue'
import type { DeliveryLink } from './useDelivery'
import type { CheckoutState } from '@/models/checkout/amounts'
import type { OrderDraft } from '@/models/checkout/draft'
import { computed, inject, provide, reactive, shallowRef } from 'vue'
import { useReadiness } from '@/mixins/order/useReadiness'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { useQuestion } from '@/mixins/useQuestion'
import { isGovernment, ordersAsBigB } from '@/models/account/role'
import { checkoutAmounts, payableState } from '@/models/checkout/amounts'
import { readDraft } from '@/models/checkout/draft'
import { store } from '@/store'
import { refreshShopData } from '@/utils/account/session'
import { loadEach } from '@/utils/failure'
import { useCoupons } from './useCoupons'
import { useDelivery } from './useDelivery'
import { takeLastAddress, useDetails } from './useDetails'
import { useFees } from './useFees'
import { usePayChoice } from './usePayChoice'
import { usePoints } from './usePoints'
import { useSubmit } from './useSubmit'

type Checkout = ReturnType<typeof createCheckout>

const KEY: InjectionKey<Checkout> = Symbol('checkout')

export const useCheckout = () => inject(KEY)!

/** The confirm page's state, subject by subject. The page makes it, its parts use it. */
export function provideCheckout(handedOver: OrderDraft, link: DeliveryLink): Checkout {
  const checkout = createCheckout(readDraft(handedOver), link)
  provide(KEY, checkout)
  return checkout
}

function createCheckout(draft: OrderDraft, link: DeliveryLink) {
  const details = useDetails()
  const delivery = useDelivery(draft, link)
  const coupons = useCoupons(draft)
  const fees = useFees(draft, delivery, coupons)
  const points = usePoints()

  /** What an order was sent with: from then on no late answer changes what the page shows. */
  const sent = shallowRef<CheckoutState>()
  const present = computed<CheckoutState>(() => ({
    draft,
    deliveryFee: fees.standard,
    // Big-B shops pay the fee that they are told, whatever they buy.
    freeFrom: ordersAsBigB(store.chooseRole) ? undefined : fees.freeFrom,
    instant: fees.isInstant ? fees.offer : undefined,
    adjustments: fees.adjustments,
    // An order that nobody pays uses up nothing that the buyer could save with.
    ...!details.isStocking && {
      coupon: coupons.chosen,
      merchantCoupons: coupons.merchants,
      memberDeliveries: fees.memberDeliveries,
      points: points.wanted ? points.account : undefined,
    },
  }))
  const state = computed(() => sent.value ?? (isGovernment(store.chooseRole) ? payableState(present.value) : present.value))
  const amounts = computed(() => checkoutAmounts(state.value))
  const total = () => amounts.value.total

  const pay = usePayChoice(draft, { coupons, fees, total })
  const address = useQuestion(() => loadEach([refreshShopData, () => takeLastAddress(fees.askInstant)]))
  const readiness = useReadiness({
    needed: () => [...details.questions(), ...fees.isInstant ? [] : delivery.questions()],
    charges: () => [...fees.charges(), ...details.isStocking ? [] : [...coupons.questions(), ...points.questions()]],
    besides: () => [address, ...pay.questions(), ...fees.questions()],
    payable: () => amounts.value.payable,
    terms: () => {
      const { receiver, receiveTel, receiveAdress } = store.chooseRole ?? {}
      return [[receiver, receiveTel, receiveAdress].join(), String(fees.isInstant), delivery.label || undefined]
    },
  })
  const submit = useSubmit({ state, sent, details, delivery, pay, readiness })
  const payable = computed(() => submit.unpaid?.bookPrice ?? amounts.value.payable)

  address.load()
  onEachShow(() => {
    if (sent.value)
      return
    pay.refresh()
    points.refresh()
    fees.refresh()
  })

  return reactive({ draft, state, amounts, payable, isSent: computed(() => !!sent.value), details, delivery, coupons, fees, points, pay, submit })
}

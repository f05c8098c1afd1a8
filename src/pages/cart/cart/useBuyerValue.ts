import type { Ref } from 'vue'
import { shallowRef, watch } from 'vue'
import { noneYet } from '@/config/callError'
import { relation } from '@/models/account/role'
import { store } from '@/store'

type Buyer = ReturnType<typeof relation>

/** Tells the carts of a user apart. */
export function buyerKey(): string {
  const { roleCode, relationCode } = relation(store.chooseRole)
  return `${roleCode} ${relationCode}`
}

/** Runs as soon as somebody else is buying. */
export const onOtherBuyer = (action: () => void) => watch(buyerKey, () => action(), { flush: 'sync' })

/** What the backend has for the present buyer, and its load: nothing of another buyer stays or arrives late. */
export function useBuyerValue<T>(empty: T, fetch: (buyer: Buyer, before: T) => Promise<T>): [Ref<T>, () => Promise<void>] {
  const value: Ref<T> = shallowRef(empty)
  onOtherBuyer(() => value.value = empty)

  async function load() {
    const asked = buyerKey()
    const answer = await fetch(relation(store.chooseRole), value.value).catch(reply => noneYet(reply) && empty)
    if (asked === buyerKey())
      value.value = answer ?? empty
  }

  return [value, load]
}

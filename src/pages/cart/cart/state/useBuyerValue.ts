import { computed, watch } from 'vue'
import { ifEmpty } from '@/config/callError'
import { useLoad } from '@/mixins/useLoad'
import { relation } from '@/models/account/role'
import { store } from '@/store'
import { buyerKey } from '@/utils/account/roles'

type Buyer = ReturnType<typeof relation>

/** Runs as soon as somebody else is buying. */
export const onOtherBuyer = (action: () => void) => watch(buyerKey, () => action(), { flush: 'sync' })

/** What the backend has for the present buyer; `empty` until it is loaded, so that nothing of another buyer shows. */
export function useBuyerValue<T>(empty: T, fetch: (buyer: Buyer, before: T) => Promise<T | undefined>) {
  const { data: answer, loading, failed, load } = useLoad(ask)
  const isLoaded = computed(() => answer.value?.buyer === buyerKey())
  const data = computed<T>({
    get: () => isLoaded.value ? answer.value!.value : empty,
    set: value => answer.value = { buyer: buyerKey(), value },
  })

  async function ask(): Promise<{ buyer: string, value: T }> {
    const buyer = buyerKey()
    return { buyer, value: await ifEmpty(fetch(relation(store.chooseRole), data.value)) ?? empty }
  }

  async function loadIfMissing() {
    if (!isLoaded.value)
      await load()
  }

  return { data, loading, failed: computed(() => failed.value || !isLoaded.value), load: () => load(), loadIfMissing }
}

import { reactive, ref, shallowRef } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { isPersonal } from '@/models/account/role'
import { pointsRefusal, readPoints } from '@/models/checkout/amounts'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

const USABLE = 1

/** A personal buyer's points, and whether they are to pay a part of the order. */
export function usePoints() {
  const account = shallowRef(readPoints())
  const wanted = ref(false)

  /** Chooses them wherever they can be used. */
  async function refresh(total: () => number) {
    if (!isPersonal(store.chooseRole))
      return
    try {
      account.value = readPoints(await api.getPointsAccount())
      wanted.value = account.value.status === USABLE && !pointsRefusal(account.value, total())
    }
    catch (error) {
      const message = failedCall(error).reply.data?.message
      if (message)
        toast(message)
    }
  }

  return reactive({ account, wanted, refresh })
}

import { reactive, ref, shallowRef } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { useQuestion } from '@/mixins/useQuestion'
import { isPersonal } from '@/models/account/role'
import { pointsRefusal, readPoints } from '@/models/checkout/amounts'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

const USABLE = 1

/** A personal buyer's points, and whether they are to pay a part of the order. */
export function usePoints() {
  const account = shallowRef(readPoints())
  const wanted = ref(false)
  let total = () => 0

  /** Each answer chooses to use the points where that is possible. */
  const question = useQuestion(() => api.getPointsAccount().catch(tellReason), (answer) => {
    account.value = readPoints(answer)
    wanted.value = account.value.status === USABLE && !pointsRefusal(account.value, total())
  })

  function refresh(orderTotal: () => number) {
    total = orderTotal
    if (isPersonal(store.chooseRole))
      question.load()
  }

  return reactive({ account, wanted, refresh, questions: () => [question] })
}

function tellReason(error: unknown): never {
  const message = failedCall(error).reply.data?.message
  if (message)
    toast(message)
  throw error
}

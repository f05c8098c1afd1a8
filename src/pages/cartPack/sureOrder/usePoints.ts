import { computed, reactive, ref, shallowRef } from 'vue'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useQuestion } from '@/mixins/useQuestion'
import { isPersonal } from '@/models/account/role'
import { readPoints } from '@/models/checkout/amounts'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

const USABLE = 1

/** A personal buyer's points, and whether they are to pay a part of the order. */
export function usePoints() {
  const account = shallowRef(readPoints())
  /** They pay where they can, unless the buyer has said no. */
  const isDeclined = ref(false)
  const wanted = computed({ get: () => account.value.status === USABLE && !isDeclined.value, set: isWanted => isDeclined.value = !isWanted })
  const question = useQuestion(() => ifEmpty(api.getPointsAccount()).catch(tellReason), answer => account.value = readPoints(answer))

  function refresh() {
    if (isPersonal(store.chooseRole))
      question.load()
  }

  return reactive({ account, wanted, failed: computed(() => question.failed.value && !account.value.totalPoints), refresh, questions: () => [question] })
}

function tellReason(error: unknown): never {
  const message = failedCall(error).reply.data?.message
  if (message)
    toast(message)
  throw error
}

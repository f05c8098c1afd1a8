import type { CallError } from '@/config/callError'
import type { AfterSaleRecord, ClaimLine } from '@/models/order/afterSale'
import { ref } from 'vue'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { applicationRefusal } from '@/models/order/afterSale'
import { toast } from '@/platform/dialogs'

/** The lines of the editor, and the sending of the ticked ones. `onAnswer` runs after the call, with its failure if it failed. */
export function useApplication(recordOf: (claim: ClaimLine) => AfterSaleRecord, onAnswer: (failure?: CallError) => void) {
  const claims = ref<ClaimLine[]>([])
  const { busy, run } = useAction()

  function submit() {
    const ticked = claims.value.filter(claim => claim.ticked)
    const refusal = applicationRefusal(ticked)
    if (refusal)
      return toast(refusal)
    return run(() => ifEmpty(api.clienteleAfterSale(ticked.map(recordOf))).then(() => undefined, failedCall), { loading: '提交中', after: tell })
  }

  function tell(failure?: CallError) {
    if (!failure)
      toast('申请售后成功', { icon: 'success' })
    else if (failure.desc)
      toast(failure.desc, { icon: 'error', duration: 3000 })
    onAnswer(failure)
  }

  return { claims, busy, submit }
}

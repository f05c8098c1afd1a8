import type { Ref } from 'vue'
import type { BusinessDay } from '@/models/supplier/admin/hours'
import type { Wave } from '@/models/supplier/waves'
import { ref, watch } from 'vue'
import { failedCall, noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { weekChanges, weekOf, weekRefusal } from '@/models/supplier/admin/hours'
import { toast } from '@/platform/dialogs'

/** The hours of one wave, as they are edited. */
export function useWeek(supplierId: number, wave: Ref<Wave | undefined>) {
  const { run } = useAction()
  const days = ref<BusinessDay[]>([])
  const scope = () => ({ supplierId, ...wave.value && { restGroupDeliveryType: wave.value } })
  const saved = useLoad(fetchWeek, { query: scope, loadOn: 'mount' })
  /** After a failed save the backend may hold days that have no id here. */
  let idsInDoubt = false

  watch(saved.data, (week = []) => {
    days.value = week.map(day => ({ ...day }))
    idsInDoubt = false
  })

  async function fetchWeek(): Promise<BusinessDay[]> {
    const reply = await api.findBusinessTimeListByParam(scope()).catch(noneYet)
    return weekOf(Array.isArray(reply) ? reply : reply.data ?? [])
  }

  async function send() {
    const target = scope()
    const week = days.value
    if (idsInDoubt)
      (await fetchWeek()).forEach(({ id }, n) => week[n].id = id)
    idsInDoubt = true
    const { addList, editList } = weekChanges(week)
    const halves = [
      addList.length && api.supplierBusinessTimeAdd({ ...target, addList }),
      editList.length && api.supplierBusinessTimeBatchEdit({ ...target, editList }),
    ]
    // Waits for both calls, so that neither is still under way at the next save.
    await Promise.allSettled(halves)
    await Promise.all(halves)
  }

  async function save() {
    const refusal = weekRefusal(days.value)
    if (refusal)
      return toast(refusal)
    await run(send, { loading: '保存中...', success: '配置成功', after: () => saved.load() }).catch((error) => {
      const { reply, desc } = failedCall(error)
      toast(reply.data?.msg || desc || '保存失败')
    })
  }

  return { saved, days, save }
}

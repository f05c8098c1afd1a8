import type { LoadTriggers } from '@/mixins/useLoadTriggers'
import type { DeadlineSource } from '@/models/supplier/fulfilment/deadlines'
import { computed } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { USUAL_DEADLINE } from '@/models/supplier/fulfilment/deadlines'

/** The time of day by which a kind of work has to be done; `meanwhile` is shown until the backend has answered. */
export function useDayDeadline(dataSource: DeadlineSource, meanwhile: string, loadOn: LoadTriggers['loadOn'] = 'mount') {
  const { data } = useLoad(() => ifEmpty(api.coordinatorTaskTime_findInfoByDataSource({ dataSource }), {}), { loadOn })
  return computed(() => data.value ? data.value.finishTime || USUAL_DEADLINE : meanwhile)
}

import type { Ref } from 'vue'
import type { PrintFilter } from '@/models/supplier/printing/labelFilter'
import type { servedWaves } from '@/models/supplier/waves'
import { watch } from 'vue'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { getDay } from '@/models/common/dates'

/** On a printing page that shows again, the chosen day stays until it has passed, and the wave while the supplier serves it. */
export function useWaveAndDay(filter: PrintFilter, served: Ref<ReturnType<typeof servedWaves>>, nextDay: () => string) {
  onEachShow(() => {
    if (filter.deliveryDate && filter.deliveryDate < getDay(0))
      filter.deliveryDate = nextDay()
  })
  // Only when the waves have changed: a side of the labels may have one that the supplier never served.
  watch(() => served.value.waves.map(({ value }) => value).join(), () => {
    if (!served.value.waves.some(({ value }) => value === filter.restGroupDeliveryType))
      filter.restGroupDeliveryType = served.value.chosen
  })
}

import { defineAsyncComponent } from 'vue'
// #ifdef APP-PLUS
import { onPhone } from '@/platform/runtime'
import BundledOtherPlaces from './otherPlaces/otherPlaces.vue'
import BundledPopUps from './popUps/popUps.vue'
// #endif

// What the first screen can do without: the browser fetches it when it is wanted.

export const PopUps = defineAsyncComponent(async () => {
  // #ifdef APP-PLUS
  if (onPhone)
    return BundledPopUps
  // #endif
  // #ifndef APP-PLUS
  return (await import('./popUps/popUps.vue')).default
  // #endif
})

export const OtherPlaces = defineAsyncComponent(async () => {
  // #ifdef APP-PLUS
  if (onPhone)
    return BundledOtherPlaces
  // #endif
  // #ifndef APP-PLUS
  return (await import('./otherPlaces/otherPlaces.vue')).default
  // #endif
})

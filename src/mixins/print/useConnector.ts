import { onMounted, onUnmounted, ref, watch } from 'vue'
import { printerTypes } from '@/models/print/printer'
import { choose, tellNeedsApp } from '@/platform/dialogs'
import { canPrint } from '@/platform/printer'
import { changePrinterType, checkVelmorConnection, holdLink, isAway, link, restoreLink } from '@/utils/print/connection'
import { useTimers } from '../useTimers'

const CHECK_AFTER = 500

/** Holds the printer's link for as long as its page lives. With `thorough`, the printer of an earlier run is found again, and the link is checked when the app comes back. */
export function useConnector(thorough: boolean, linkChanged: (connected: boolean) => void) {
  const timers = useTimers()
  const sheetShown = ref(false)
  watch(sheetShown, shown => shown ? link.value?.opened() : link.value?.closed())

  function openSheet() {
    if (canPrint)
      sheetShown.value = true
    else
      tellNeedsApp()
  }

  async function chooseType() {
    const types = Object.keys(printerTypes) as (keyof typeof printerTypes)[]
    const index = await choose(Object.values(printerTypes))
    if (index !== undefined)
      changePrinterType(types[index])
  }

  if (canPrint) {
    onUnmounted(holdLink({ taken: () => sheetShown.value = false, linkChanged }))
    onMounted(() => restoreLink(thorough))
  }

  if (thorough) {
    const appShown = () => timers.after(CHECK_AFTER, checkVelmorConnection)
    uni.onAppShow(appShown)
    onUnmounted(() => uni.offAppShow(appShown))
  }

  return { link, isAway, sheetShown, openSheet, chooseType }
}

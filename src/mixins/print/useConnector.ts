import { onMounted, onUnmounted, ref, watch } from 'vue'
import { printerTypes } from '@/models/print/printer'
import { choose, tellNeedsApp } from '@/platform/dialogs'
import { canPrint } from '@/platform/printer'
import { app } from '@/platform/runtime'
import { changePrinterType, checkGprinterLink, checkVelmorConnection, holdLink, isLinked, link, restoreLink } from '@/utils/print/connection'
import { isPrinting } from '@/utils/print/labels'
import { onEachShow } from '../useLoadTriggers'
import { usePage } from '../usePage'
import { useTimers } from '../useTimers'

const CHECK_AFTER = 500
const CHECK_EVERY = 10_000

/** Holds the printer's link for as long as its page lives. With `thorough`, the printer of an earlier run is found again, and the link is checked when the app comes back. */
export function useConnector(thorough: boolean, linkChanged: (connected: boolean) => void) {
  const timers = useTimers()
  const { isInFront } = usePage()
  const sheetShown = ref(false)
  watch(sheetShown, shown => shown ? link.value?.opened() : link.value?.closed())

  /** Only while the bar is seen, and never beside a label, a search or a connection. */
  const checkGprinter = () => app.inFront && isInFront() && !sheetShown.value && !isPrinting() && checkGprinterLink()

  function openSheet() {
    if (!canPrint)
      return tellNeedsApp()
    checkGprinter()
    sheetShown.value = true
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
    onEachShow(checkGprinter)
    timers.every(CHECK_EVERY, checkGprinter)
  }

  if (thorough) {
    const appShown = () => timers.after(CHECK_AFTER, checkVelmorConnection)
    uni.onAppShow(appShown)
    onUnmounted(() => uni.offAppShow(appShown))
  }

  return { link, isLinked, sheetShown, openSheet, chooseType }
}

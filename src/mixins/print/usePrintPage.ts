/** What the pages around a printer's bar have in common. */
import type { PropertyDictionary } from '@/models/print/label'
import { onMounted, onScopeDispose } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { toast } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { devicePosition, isLocationAuthorized, isLocationOn } from '@/platform/location'
import { printedLabels, printedLines, printToast, unregisteredLines } from '@/utils/print/labels'
import { useLoad } from '../useLoad'

/** A phone finds no Bluetooth printer while its location is off. A position isn't needed: a warehouse may have no reception. */
export function useLocationCheck() {
  onMounted(async () => {
    // Makes the system ask for the permission.
    await devicePosition().catch(ifDeclined(undefined))
    if (!isLocationOn() || !isLocationAuthorized())
      toast('请先打开定位功能!', { duration: 1500 })
  })
}

/** Runs as soon as labels have come out, whichever page printed them. Their lines are no longer to be offered: the report and the list may take long, or fail. */
export function usePrintedLines(printed: Parameters<typeof printedLines.add>[0]) {
  onScopeDispose(printedLines.add(printed))
}

/** Runs whenever printed labels have been reported, also those of a page that was left. */
export function usePrintedLabels(reported: Parameters<typeof printedLabels.add>[0]) {
  onScopeDispose(printedLabels.add(reported))
}

/** Runs when the report of printed labels has failed: their lines may come back with all copies. */
export function useUnregisteredLines(failed: Parameters<typeof unregisteredLines.add>[0]) {
  onScopeDispose(unregisteredLines.add(failed))
}

/** Tells the user when the printer's link is lost, and again at each `remind` until it is back. */
export function useLinkWarning() {
  let lost = false

  function remind() {
    if (lost)
      printToast('检测到蓝牙连接断开了~')
  }

  function blueStateChange(connected: boolean) {
    lost = !connected
    remind()
  }

  return { blueStateChange, remind }
}

/** The names of the product properties; the supplier's own come last, and win. */
export function usePropertyDictionary() {
  return useLoad(async (): Promise<PropertyDictionary> => {
    const lists = await Promise.all([api.productPropertiesList().catch(noneYet), api.findSProductPreteriesList().catch(noneYet)])
    return Object.fromEntries(lists.flat().map(definition => [definition.id, definition]))
  }, { loadOn: 'mount' }).data
}

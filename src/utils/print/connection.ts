/** The app's one link to a printer. It lasts while a page with a connector bar is open or labels are being printed; the printer is `store.blueToothDev`. */
import type { LinkOwner } from './links/link'
import type { PrinterType } from '@/models/print/printer'
import { ref, shallowRef } from 'vue'
import { sleep } from '@/models/common/throttle'
import { $storeAccess, store } from '@/store'
import { ofPhone } from '@/store/stored'
import { createBleLink } from './links/bleLink'
import { createGprinterLink } from './links/gprinterLink'
import { createVelmorLink } from './links/velmorLink'
import { savePrinterType, storedPrinterType } from './settings'

const RESTORE_AFTER = 1000
const LINKS = { other: createBleLink, GP: createGprinterLink, velmor: createVelmorLink }

export interface Holder {
  /** A printer is ready to print. */
  taken: () => void
  linkChanged: (connected: boolean) => void
}

const holders = new Set<Holder>()

export const link = shallowRef<ReturnType<typeof LINKS[PrinterType]>>()
/** Whether `store.blueToothDev` can be reached at present; undefined while that is being found out. */
export const isLinked = ref<boolean>()

const owner: LinkOwner = {
  submit(printer) {
    $storeAccess('blueToothDev', printer)
    if (!printer)
      return
    holders.forEach(holder => holder.taken())
    owner.linkChanged(true)
  },
  linkChanged(connected) {
    isLinked.value = connected
    holders.forEach(holder => holder.linkChanged(connected))
  },
  missed: () => isLinked.value = false,
}

/** Keeps the link open; returns the function that releases it. */
export function holdLink(holder: Holder): () => void {
  holders.add(holder)
  link.value ??= LINKS[storedPrinterType()](owner)
  return () => {
    holders.delete(holder)
    if (holders.size)
      return
    link.value?.end()
    link.value = isLinked.value = undefined
  }
}

/** Keeps an existing link open for work that outlasts its page; returns the function that releases it. */
export function keepLink(linkChanged: Holder['linkChanged']): () => void {
  return link.value ? holdLink({ taken() {}, linkChanged }) : () => {}
}

/** Forgets the printer, also when the type stays the same. */
export function changePrinterType(type: PrinterType) {
  const former = link.value
  former?.end()
  if (former?.type === 'GP')
    former.disconnect()
  $storeAccess('blueToothDev', undefined)
  ofPhone.printer.remove()
  savePrinterType(type)
  link.value = LINKS[type](owner)
}

let restored = Promise.resolve()

/** For each label: a page that has just opened is still connecting its printer, which may also have been off or out of reach. */
export async function linkReady() {
  await restored
  if (link.value?.type === 'velmor')
    await link.value.checkAndReconnect()
  else
    await link.value?.ready()
}

/** Connects the printer of an earlier page again; `thoroughly` also that of an earlier run of the app, silently if possible. */
export function restoreLink(thoroughly: boolean): Promise<void> {
  return restored = sleep(RESTORE_AFTER).then(() => {
    const printer = store.blueToothDev ?? (thoroughly ? ofPhone.printer.read() : undefined)
    return link.value?.restore(printer, thoroughly)
  })
}

/** Gprinter's plug-in doesn't tell when its printer is gone, nor when it is back. */
export function checkGprinterLink() {
  if (link.value?.type === 'GP')
    link.value.check()
}

/** The native plug-in may have lost its printer without a report, while the app or the page was hidden. */
export async function checkVelmorConnection(): Promise<boolean> {
  return link.value?.type === 'velmor' && link.value.checkAndReconnect()
}

import { test as base, expect } from '../app/support'
import { Phone } from './shell'

export { expect, sessionOf } from '../app/support'

export const test = base.extend<{ phone: Phone }>({
  viewport: { width: 375, height: 812 },
  // `Phone` collects the errors instead: its views also log those about missing native parts, which don't count.
  // eslint-disable-next-line no-empty-pattern
  noBugs: ({}, use) => use(),
  phone: async ({ context, backend }, use) => {
    const phone = new Phone(context, backend.url)
    // The app's logic runs in this process, and so do its promises; a failed call that nobody waits for is no bug.
    const others = process.listeners('unhandledRejection')
    process.removeAllListeners('unhandledRejection').on('unhandledRejection', (reason: any) => reason?.reply || phone.errors.push(`unhandled: ${reason?.stack ?? JSON.stringify(reason)}`))
    await use(phone)
    phone.stop()
    process.removeAllListeners('unhandledRejection')
    others.forEach(listener => process.on('unhandledRejection', listener))
    expect(phone.errors).toEqual([])
  },
})

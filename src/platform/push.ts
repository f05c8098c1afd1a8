import type { PushAttach } from '@/models/common/pushTarget'
import { ofPhone } from '@/store/stored'
import { confirm } from './dialogs'
import { askPermission } from './permissions'
import { androidVersion, inDemo, onPhone, systemName } from './runtime'

/** The event that stands for a tapped notification in the demo's browser; its detail is the attach record. */
const TAP = 'notificationtap'

/** The device's id at the push service; empty where there is none. */
export function registrationId(): Promise<string> {
  if (!onPhone)
    return Promise.resolve(inDemo ? 'browser' : '')
  return new Promise((resolve, reject) => plus.push.getClientInfoAsync(({ clientid }) => resolve(clientid ?? ''), reject))
}

/** Since version 13 Android shows an app's notifications only when the user allows them. They are asked once. */
export async function askForNotifications() {
  if (onPhone && androidVersion() >= 13 && !ofPhone.notificationsAsked.read()) {
    ofPhone.notificationsAsked.write(true)
    await askPermission('POST_NOTIFICATIONS')
  }
}

/** Shows a notification of the app's own, without a sound. */
export async function notify({ title, content, attach }: { title: string, content: string, attach: PushAttach }) {
  if (onPhone)
    plus.push.createMessage(content, JSON.stringify({ attach }), { title, sound: 'none', cover: false })
  else if (inDemo && await confirm(content, { title, confirmText: '打开' }))
    dispatchEvent(new CustomEvent(TAP, { detail: attach }))
}

export function onNotificationTap(handle: (attach: PushAttach) => void) {
  if (onPhone)
    plus.push.addEventListener('click', message => handle(record(record(record(message).payload).attach)))
  else if (inDemo)
    addEventListener(TAP, event => handle((event as CustomEvent<PushAttach>).detail))
}

/** Sets the number on the app's icon on iOS while it shows one; without a count it goes down by one. */
export function setIosMsgNum(count?: number) {
  if (!onPhone || systemName() !== 'ios')
    return
  const shown: number = plus.ios.importClass('UIApplication').sharedApplication().applicationIconBadgeNumber()
  if (!shown)
    return
  plus.runtime.setBadgeNumber(count ?? shown - 1)
  // The push service has a number of its own, from which it goes on counting.
  plus.ios.importClass('GeTuiSdk').setBadge(count ?? shown - 1)
}

/** Payloads arrive as records or as their JSON text, depending on the system. */
function record(value: unknown): Record<string, any> {
  try {
    return new Object(typeof value === 'string' ? JSON.parse(value) : value)
  }
  catch {
    return {}
  }
}

import { api } from '@/config/http.api'
import { choose } from '@/platform/dialogs'
import { $storeAccess } from '@/store'
import { call_phone } from '@/utils/device/phone'
import { chatWith, contactTap } from '@/utils/util'

/** Offers the customer service, whose chat then shows this order or after-sale case. */
export function contactAbout(record: { bookCode: string }) {
  $storeAccess('contactsByOrder', { ...record, platform: 'tqyx' })
  return contactTap()
}

export async function contactDriver(mobile: string, goOn: (step: () => unknown) => void) {
  const way = await choose(['拨打司机电话', '在线联系司机'])
  if (way === 0)
    await call_phone(mobile)
  if (way === 1) {
    const [driver] = await api.synchronizeTqOtherUser({ username: mobile })
    goOn(() => driver?.mainUserId && chatWith(driver.mainUserId, `司机-${driver.nickname ?? ''}`))
  }
}

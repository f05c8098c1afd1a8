import { reactive, ref, watch } from 'vue'
import { orElse } from '@/config/callError'
import { usePage } from '@/mixins/usePage'
import { useTimers } from '@/mixins/useTimers'
import { isPersonal, Role } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { confirm, tellNeedsApp } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { devicePosition, hasPosition, isLocationAuthorized } from '@/platform/location'
import { $storeAccess, store } from '@/store'
import { requestPermissions } from '@/store/permissions'
import { ofPhone } from '@/store/stored'
import { warehouseCode } from '@/utils/account/consignment'

export interface LocationData {
  province?: string
  city?: string
  /** The most exact part of the address, such as the street. */
  address?: string
}

const HOME_REGION = { province: '贵州省', city: '贵阳市' }

/** Where the user is, for the line at the top. Personal users are asked once, a moment after the role is known. */
export function usePosition(isRoleKnown: () => boolean, onAnswer: () => unknown) {
  const locationData = ref<LocationData>()
  const asked = ref(false)
  const timers = useTimers()
  const { goOn } = usePage()

  async function locate() {
    if (!hasPosition)
      return tellNeedsApp()
    const granted = await requestPermissions('ACCESS_FINE_LOCATION') === 1
    $storeAccess('locationAuthInited', granted)
    if (granted)
      await findPosition()
  }

  async function findPosition() {
    const position = await devicePosition('gcj02').catch(ifDeclined(undefined))
    if (position?.address) {
      const { cityCode, ...parts } = position.address
      locationData.value = { province: parts.province, city: parts.city, address: Object.values(parts).filter(Boolean).pop() }
    }
    else {
      locationData.value = HOME_REGION
      ofPhone.location.write(HOME_REGION)
    }
    onAnswer()
  }

  async function ask() {
    asked.value = true
    const own = isPersonal(store.chooseRole) && sameCode(store.userInfo?.roleCode, Role.Personal)
    if (!hasPosition || !own || store.locationAuthInited !== undefined)
      return
    // Consignment staff are about to leave for their own zone.
    if (await warehouseCode().catch(orElse()))
      return
    const agreed = await goOn(() => confirm('开启定位权限后，为您推荐家乡的味道。', { confirmText: '授权定位', cancelText: '暂不授权' }))
    if (agreed)
      locate()
    else if (agreed === false)
      $storeAccess('locationAuthInited', false)
  }

  watch(isRoleKnown, (now) => {
    timers.stopAll()
    if (now)
      timers.after(500, ask)
  })
  // Users who have agreed don't see the explanation again.
  if (store.locationAuthInited)
    isLocationAuthorized() ? findPosition() : locate()

  return reactive({ locationData, asked, locate })
}

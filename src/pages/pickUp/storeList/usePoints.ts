import type { Position } from '@/platform/location'
import { onMounted } from 'vue'
import { noneYet } from '@/config/callError'
import { useLoad } from '@/mixins/useLoad'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { confirm } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { devicePosition, hasPosition, isLocationAuthorized } from '@/platform/location'
import { openPermissionSettings } from '@/platform/permissions'
import { requestPermissions } from '@/store/permissions'
import { getStoreList } from '@/utils/account/user'

/** The pick-up points: with their distances where the user lets the app know the position, else without. */
export function usePoints() {
  let position: Position | undefined
  let inSettings = false
  const { goOn } = usePage()
  const points = useLoad(() => getStoreList({ lat: position?.latitude ?? '', lng: position?.longitude ?? '' }).catch(noneYet))

  async function locate() {
    if (hasPosition && await requestPermissions('ACCESS_FINE_LOCATION') === 1) {
      position = await devicePosition().catch(ifDeclined(undefined))
      inSettings = !position && !!await goOn(() => confirm('您拒绝了位置授权，将无法获取最近门店，是否重新授权？'))
    }
    if (inSettings)
      openPermissionSettings()
    await points.load()
  }

  onMounted(locate)
  onEachShow(() => {
    const mayLocate = inSettings && isLocationAuthorized()
    inSettings = false
    if (mayLocate)
      locate()
  })

  return points
}

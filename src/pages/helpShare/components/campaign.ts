import type { GoOn } from '@/mixins/usePage'
import { api } from '@/config/http.api'
import { confirm } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { devicePosition } from '@/platform/location'
import { openPermissionSettings } from '@/platform/permissions'
import { requestPermissions } from '@/store/permissions'
import { openPage } from '@/utils/navigation'

/** A campaign with its supporters; nothing where the link names none. */
export async function findCampaign(id?: string) {
  if (!id)
    return undefined
  const { details, history } = await api.getShare({ id })
  return details ? { details, history: history ?? [] } : undefined
}

export function openCampaign(id: number) {
  openPage('/pages/helpShare/helpShareWare', { id })
}

/** Starting a campaign and helping both tell where the user is; nothing when they won't say. */
export async function askPosition(goOn: GoOn) {
  if (await requestPermissions('ACCESS_FINE_LOCATION') !== 1)
    return undefined
  const position = await devicePosition().catch(ifDeclined(undefined))
  if (position)
    return { lat: position.latitude, lng: position.longitude }
  if (await goOn(() => confirm('您拒绝了位置授权，将无法邀请好友助力，是否重新授权？')))
    openPermissionSettings()
}

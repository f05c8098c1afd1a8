import type { Place } from '@/platform/location'
import { confirm, notice, tellNeedsApp, toast, withLoading } from '@/platform/dialogs'
import { ifDeclined, isCancelled } from '@/platform/failure'
import { choosePlace, devicePosition, hasPosition, isLocationAuthorized, isLocationOn, openLocationSettings } from '@/platform/location'
import { askPermission, openPermissionSettings } from '@/platform/permissions'
import { systemName } from '@/platform/runtime'
import { requestPermissions } from '@/store/permissions'
import { currentRoute } from '@/utils/navigation'

/** Lets the user pick a place on the map, near where they are; nothing when they cancel or leave the page. */
export async function chooseMap(): Promise<Place | undefined> {
  if (!hasPosition)
    return void tellNeedsApp()
  const route = currentRoute()
  const near = await withLoading('定位中...', () => devicePosition('gcj02').catch(ifDeclined(undefined)))
  // The user may have gone back meanwhile: no map opens over another page.
  if (currentRoute() !== route)
    return
  return choosePlace(near).catch((error) => {
    if (!isCancelled(error))
      toast('地图暂时无法打开')
    return ifDeclined(undefined)(error)
  })
}

/** `chooseMap` for a form: nothing when the user refuses the permission. */
export async function askForPlace(): Promise<Place | undefined> {
  return await requestPermissions('ACCESS_FINE_LOCATION') === 1 ? chooseMap() : undefined
}

/** Whether the user lets the app know the position; Android asks them. */
export async function hasLocationAuth() {
  return systemName() === 'ios' ? isLocationAuthorized() : askPermission('ACCESS_FINE_LOCATION')
}

/** Whether the location service is on; when not, the user is shown the way to the settings. */
export function checkSystemEnableLocation(): boolean {
  const on = isLocationOn()
  if (!on)
    confirm('', { title: '当前手机未设置定位权限，请先设置！' }).then(agreed => agreed && openPermissionSettings())
  return on
}

/** Asks an Android user to switch the location service on. */
export async function checkOpenGPSServiceByAndroid() {
  if (systemName() !== 'android' || isLocationOn())
    return
  await notice('请打开定位服务功能', { title: '提示' })
  if (!isLocationOn())
    openLocationSettings()
}

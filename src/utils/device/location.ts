import type { Place, Position } from '@/platform/location'
import { config } from '@/config'
import { sameCode } from '@/models/common/codes'
import { confirm, notice, tellNeedsApp } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { choosePlace, devicePosition, hasPosition, isLocationAuthorized, isLocationOn, openLocationSettings } from '@/platform/location'
import { askPermission, openPermissionSettings } from '@/platform/permissions'
import { systemName } from '@/platform/runtime'
import { requestPermissions } from '@/store/permissions'

/** Lets the user pick a place on the map, starting where they are; fails when there is none. */
export async function chooseMap(): Promise<Place> {
  if (!hasPosition)
    tellNeedsApp()
  return choosePlace(await toMapPosition(await devicePosition()))
}

/** `chooseMap` for a form: nothing when the user refuses the permission or picks no place. */
export async function askForPlace(): Promise<Place | undefined> {
  return await requestPermissions('ACCESS_FINE_LOCATION') === 1 ? chooseMap().catch(ifDeclined(undefined)) : undefined
}

/** Maps in China have coordinates of their own. */
async function toMapPosition({ longitude, latitude }: Position): Promise<Position> {
  const { data } = await uni.request({
    url: `${config.mapHost}/v3/assistant/coordinate/convert`,
    data: { key: config.mapKey, locations: `${longitude},${latitude}`, coordsys: 'gps', output: 'JSON' },
  }) as { data: { status?: number | string, locations?: string } }
  if (!sameCode(data.status, 1) || !data.locations)
    throw new Error('convert:fail 坐标转换失败')
  const [lng, lat] = data.locations.split(',').map(Number)
  return { longitude: lng, latitude: lat }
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

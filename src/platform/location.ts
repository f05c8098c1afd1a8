import { choose } from './dialogs'
import { inDemo, onPhone, systemName } from './runtime'

export interface Position {
  latitude: number
  longitude: number
  address?: Record<string, string>
}

export interface Place {
  name: string
  address: string
  latitude: number
  longitude: number
}

/** False in a browser outside the demo: nobody is asked for a position there. */
export const hasPosition = onPhone || inDemo

/** The position of the demo's browser: the middle of the sales region. */
const HERE: Position = {
  latitude: 26.5783,
  longitude: 106.7135,
  address: { country: '中国', province: '贵州省', city: '贵阳市', district: '南明区', street: '中山路', cityCode: '0851' },
}
const PLACES = [['中山路1号', 0, 0], ['人民广场', -0.004, 0.003], ['河滨公园', -0.009, -0.011]] as const

/** The world's coordinates, and those of the maps in China. */
type Coordinates = 'wgs84' | 'gcj02'

/** Without sight of the sky a satellite receiver may search for ever. */
const SEARCH_LIMIT = 5000
/** An iPhone asks for the permission during the search, whose time runs while the user reads. */
const QUESTION_LIMIT = 30_000

/** Where the device is, with the address there if it can be found. */
export async function devicePosition(type: Coordinates = 'wgs84'): Promise<Position> {
  if (onPhone)
    return positionOnPhone(type)
  if (!inDemo)
    throw new Error('getLocation:fail')
  return HERE
}

/** A phone's location service knows one kind of coordinates and refuses the other, which is then calculated. */
async function positionOnPhone(type: Coordinates): Promise<Position> {
  try {
    return await locate(type)
  }
  catch (error) {
    if (isRefused())
      throw error
    const position = await locate(type === 'gcj02' ? 'wgs84' : 'gcj02')
    const { default: gcoord } = await import('gcoord')
    const [from, to] = type === 'gcj02' ? [gcoord.WGS84, gcoord.GCJ02] : [gcoord.GCJ02, gcoord.WGS84]
    const [longitude, latitude] = gcoord.transform([position.longitude, position.latitude], from, to)
    return { ...position, longitude, latitude }
  }
}

async function locate(type: Coordinates): Promise<Position> {
  const highAccuracyExpireTime = isLocationAuthorized() || !isLocationOn() ? SEARCH_LIMIT : QUESTION_LIMIT
  return await uni.getLocation({ type, geocode: true, altitude: true, isHighAccuracy: true, highAccuracyExpireTime }) as Position
}

/** Lets the user pick a place on the map, which opens near a position if one is known; fails when they pick none. */
export async function choosePlace(near?: Position): Promise<Place> {
  if (onPhone)
    return uni.chooseLocation(near ? { latitude: near.latitude, longitude: near.longitude } : {})
  const index = inDemo ? await choose(PLACES.map(([name]) => name)) : undefined
  if (!inDemo || index === undefined)
    throw new Error('chooseLocation:fail cancel')
  const [name, north, east] = PLACES[index]
  const { latitude, longitude } = near ?? HERE
  return { name, address: `贵州省贵阳市南明区${name}`, latitude: latitude + north, longitude: longitude + east }
}

/** Whether the user lets the app know the position, as iOS tells it. */
export function isLocationAuthorized(): boolean {
  return !onPhone || uni.getAppAuthorizeSetting().locationAuthorized === 'authorized'
}

/** An iPhone that hasn't asked the user yet has failed for another reason, such as the kind of coordinates. */
function isRefused(): boolean {
  return !isLocationAuthorized() && uni.getAppAuthorizeSetting().locationAuthorized !== 'not determined'
}

/** Whether the device's location service is on at all. */
export function isLocationOn(): boolean {
  return !onPhone || uni.getSystemSetting().locationEnabled
}

/** Opens the Android screen on which the user switches the location service on. */
export function openLocationSettings() {
  if (!onPhone || systemName() !== 'android')
    return
  const intent = plus.android.newObject('android.content.Intent', 'android.settings.LOCATION_SOURCE_SETTINGS')
  plus.android.invoke(plus.android.runtimeMainActivity(), 'startActivity', intent)
}

import { expect, it, vi } from 'vitest'
import { devicePosition } from '@/platform/location'

vi.mock('@/platform/runtime', () => ({ onPhone: true, inDemo: false }))

/** One place in both kinds of coordinates. */
const PLACE = { wgs84: [116.39126, 39.90745], gcj02: [116.3975, 39.90885] }
type Kind = keyof typeof PLACE

it.each<[string, Kind[], Kind, Kind[]]>([
  ['the map\'s own service gives what the map needs', ['gcj02'], 'gcj02', ['gcj02']],
  ['the map\'s own service gives what the backend needs', ['gcj02'], 'wgs84', ['wgs84', 'gcj02']],
  ['the system\'s service gives what the map needs', ['wgs84'], 'gcj02', ['gcj02', 'wgs84']],
  ['without the permission nothing is asked twice', [], 'wgs84', ['wgs84']],
])('%s', async (_, known, wanted, asked) => {
  const getLocation = vi.fn(async ({ type }: { type: Kind }) => {
    const [longitude, latitude] = PLACE[type]
    return known.includes(type) ? { longitude, latitude } : Promise.reject(new Error('getLocation:fail'))
  })
  vi.stubGlobal('uni', {
    getLocation,
    getAppAuthorizeSetting: () => ({ locationAuthorized: known.length ? 'authorized' : 'denied' }),
    getSystemSetting: () => ({ locationEnabled: true }),
  })

  const position = await devicePosition(wanted).catch(() => undefined)
  expect(getLocation.mock.calls.map(([{ type }]) => type)).toEqual(asked)
  expect(position && [position.longitude.toFixed(4), position.latitude.toFixed(4)]).toEqual(known.length ? PLACE[wanted].map(each => each.toFixed(4)) : undefined)
})

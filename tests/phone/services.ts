/** A phone's own services, as awkward as they are. */
import type { Device, Listener, Phone } from './shell'
import { sleep } from '../../src/models/common/throttle'
import { lenient } from './device'

export class Services implements Device {
  /** The kinds of packages that were installed, and "restart" for each new start of the app. */
  readonly installations: string[] = []
  /** Whether the user lets the app know the position. An iPhone asks during the first search, and they read for so many milliseconds. */
  position = { permission: 'authorized', reading: 0 }

  constructor(private readonly phone: Phone) {}

  readonly modules = {
    plus: {
      getAppAuthorizeSetting: () => ({ locationAuthorized: this.position.permission }),
    },
  }

  readonly plus = {
    runtime: {
      // The installed package. The running code is a newer one.
      version: '2.1.20',
      versionCode: '320',
      install: (path: string, _: unknown, done: Listener) => {
        this.installations.push(path.replace(/.*\./, ''))
        this.phone.answer(done, {})
      },
      restart: () => void this.installations.push('restart'),
    },
    downloader: {
      createDownload: (url: string, { filename }: { filename: string }, done: (...args: any[]) => void) =>
        lenient({ start: () => done(lenient({ filename: filename + url.replace(/.*\//, '') }), 200) }),
    },
    gallery: {
      pick: (done: Listener) => this.phone.answer(done, { files: ['file:///photos/1.jpg'] }),
    },
    io: {
      convertAbsoluteFileSystem: (path: string) => path,
      resolveLocalFileSystemURL: (path: string, done: Listener) => path.startsWith('file:') && done(lenient({ getMetadata: (done: Listener) => done({ size: 2000 }) })),
      getFileInfo: ({ success }: { success: Listener }) => this.phone.answer(success, { size: 2000 }),
    },
    zip: {
      compressImage: (_: unknown, __: Listener, failed: Listener) => this.phone.answer(failed, { code: -5, message: 'out of memory' }),
    },
    geolocation: {
      // Like a map's own location service, which knows only the map's coordinates.
      getCurrentPosition: (found: Listener, failed: Listener, { coordsType, timeout }: { coordsType: string, timeout: number }) => {
        if (coordsType !== 'gcj02')
          return this.phone.answer(failed, { code: 18, message: `${coordsType} not supported` })
        const reading = this.position.permission === 'not determined' ? this.position.reading : 0
        setTimeout(() => this.position.permission = 'authorized', reading)
        if (reading < timeout)
          this.phone.answer(found, { coordsType, coords: { longitude: 116.3975, latitude: 39.90885 } }, reading)
        else
          this.phone.answer(failed, { code: 3, message: 'timeout' }, timeout)
      },
    },
    nativeUI: {
      actionSheet: ({ buttons }: { buttons: { title: string }[] }, done: Listener) => {
        const index = this.phone.choose(buttons.map(({ title }) => title))
        if (index !== undefined)
          this.phone.answer(done, { index: index + 1 })
      },
    },
  }

  /** Another app opens a link to this one, which is handed over a moment after the app is shown, or later with an event. */
  async openLink(link: string, { late }: { late: boolean }) {
    this.phone.takeCall()
    await sleep(late ? 1000 : 100)
    this.phone.run(`plus.runtime.arguments = '${link}'`)
    if (late)
      this.phone.emit('newintent')
  }
}

/** What can be read of a message. Beside an icon, the runtime gives it a fixed width, and a phone shows one line. */
export function fitting(text: string, { width, padding, size }: Record<'width' | 'padding' | 'size', string>): string {
  let room = width ? (Number.parseInt(width) - 2 * Number.parseInt(padding)) / Number.parseInt(size) : Infinity
  return Array.from(text).filter(letter => (room -= letter > '\xFF' ? 1 : 0.5) >= 0).join('')
}

// This function runs in the web views, which get it as text: it uses nothing from outside.

/** Maps know a centre and a zoom level. `labelsInSight` tells which markers can be seen, by their labels. */
export function maps(tolerant: typeof lenient) {
  const markers = new Set<any>()
  const state = { zoom: 12, center: { longitude: 0, latitude: 0 }, width: 0, height: 0 }
  const place = ({ longitude, latitude }: typeof state.center) => [longitude, Math.asinh(Math.tan(latitude * Math.PI / 180)) * 180 / Math.PI]
  const isInSight = (point: typeof state.center) => {
    const pixels = 256 * 2 ** state.zoom / 360
    const [[x, y], [middle, centre]] = [place(point), place(state.center)]
    return Math.abs(x - middle) * pixels < state.width / 2 && Math.abs(y - centre) * pixels < state.height / 2
  }
  const setStyles = ({ center, width, height }: Record<string, any>) => {
    state.center = center ?? state.center
    state.width = Number.parseInt(width ?? state.width)
    state.height = Number.parseInt(height ?? state.height)
  }
  Object.assign(window, { labelsInSight: () => [...markers].filter(({ point }) => isInSight(point)).map(({ label }) => label) })
  return {
    Point: function Point(longitude: number, latitude: number) {
      return { longitude, latitude }
    },
    Marker: function Marker(point: object) {
      const marker = tolerant({ point, label: '', setLabel: (text: string) => marker.label = text })
      return marker
    },
    create: (_: string, styles: object) => {
      setStyles(styles)
      return tolerant({
        setStyles,
        setZoom: (zoom: number) => state.zoom = zoom,
        addOverlay: (overlay: object) => 'point' in overlay && markers.add(overlay),
        removeOverlay: (overlay: object) => markers.delete(overlay),
      })
    },
  }
}

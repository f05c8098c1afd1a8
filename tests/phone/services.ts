/** A phone's own services, as awkward as they are. */
import type { Device, Listener, Phone } from './shell'
import { sleep } from '../../src/models/common/throttle'
import { TextMeasure } from './webView'

export class Services implements Device {
  /** The kinds of packages that were installed, and "restart" for each new start of the app. */
  readonly installations: string[] = []
  /** Whether the user lets the app know the position. An iPhone asks during the first search, whose time runs meanwhile. */
  position: 'authorized' | 'not determined' = 'authorized'

  /** Whether the user lets the app hear. Android says "denied" before it has asked, too. */
  microphone: 'authorized' | 'denied' = 'authorized'

  constructor(private readonly phone: Phone) {}

  readonly modules = {
    plus: {
      getAppAuthorizeSetting: () => ({ locationAuthorized: this.position, microphoneAuthorized: this.microphone }),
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
    zip: {
      compressImage: (_: unknown, __: Listener, failed: Listener) => this.phone.answer(failed, { code: -5, message: 'out of memory' }),
    },
    geolocation: {
      // Like a map's own location service, which knows only the map's coordinates.
      getCurrentPosition: async (found: Listener, failed: Listener, { coordsType, timeout }: { coordsType: string, timeout: number }) => {
        if (coordsType !== 'gcj02')
          return this.phone.answer(failed, { code: 18, message: `${coordsType} not supported` })
        if (await Promise.race([this.allowPosition(), sleep(timeout)]))
          this.phone.answer(found, { coordsType, coords: { longitude: 116.3975, latitude: 39.90885 } })
        else
          this.phone.answer(failed, { code: 3, message: 'timeout' })
      },
    },
    nativeUI: {
      actionSheet: ({ buttons }: { buttons: { title: string }[] }, done: Listener) =>
        this.phone.ask(buttons.map(({ title }) => title), index => done({ index: index + 1 })),
    },
  }

  private async allowPosition() {
    if (this.position !== 'authorized')
      await new Promise(resolve => this.phone.ask(['使用您的位置？'], resolve))
    return this.position = 'authorized'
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
  const room = width ? Number.parseInt(width) - 2 * Number.parseInt(padding) : Infinity
  const measure = new TextMeasure(size)
  while (measure.measureText(text).width > room)
    text = text.slice(0, -1)
  return text
}

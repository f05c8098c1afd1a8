import type { BrowserContext, Page } from '@playwright/test'
import type { Listener, Phone } from './shell'
import { resolve } from 'node:path'
import { forgetNewerBuiltIns } from './age'
import { device, lenient } from './device'
import { maps } from './maps'

/** The time that a page takes to slide in or out, unless the runtime names another. */
const SLIDE = 300

/** A web view as the runtime's logic knows it. Behind it stands a page of Chromium. */
export class WebView {
  /** Where nothing else is said, the manifest's word on swiping holds. */
  private readonly style = { popGesture: 'close' }
  private readonly events: Record<string, Listener[]> = {}
  /** A view takes its orders one after the other, once it has loaded. */
  private opened: Promise<Page>

  constructor(private readonly phone: Phone, browser: BrowserContext, app: string, readonly id: string, private readonly onClosed: () => void) {
    this.opened = this.open(browser, resolve(app))
    this.opened.catch(() => {})
  }

  page = () => this.opened

  getURL = () => 'file:///storage/emulated/0/Android/data/test/apps/__UNI__TEST/www/__uniappview.html'
  getStyle = () => this.style
  setStyle = (more: object) => Object.assign(this.style, more)
  getSafeAreaInsets = device('').navigator.getSafeAreaInsets
  children = () => []

  addEventListener = (name: string, listener: Listener) => void (this.events[name] ??= []).push(listener)

  evalJS = (code: string) => this.order(page => page.evaluate(code).catch(error => isLateMeasuring(code, error) || Promise.reject(error)))

  /** The runtime asks so for the width of a text, and waits for the answer. */
  // eslint-disable-next-line no-new-func
  evalJSSync = (code: string) => String(new Function('document', `return ${code}`)({ createElement: () => ({ getContext: () => new TextMeasure() }) }))

  show = (animation?: string, time?: number, done?: Listener) => this.slide(animation, time, () => done?.())

  close = (animation?: string, time?: number) => this.slide(animation, time, () => {
    this.order(page => page.close())
    this.onClosed()
    this.tell('close')
  })

  /** The system has ended the view's process, and starts it anew. */
  restart() {
    this.tell('recovery')
    this.order(page => page.reload())
  }

  /** On an iPhone, the system itself closes a page that is swiped away. */
  swipe() {
    if (this.style.popGesture !== 'close')
      return
    this.tell('popGesture', { type: 'start' })
    this.tell('popGesture', { type: 'end', result: true })
    this.close('none')
  }

  private tell = (name: string, event?: object) => this.events[name]?.forEach(listener => listener(event))

  private slide(animation = 'auto', time = SLIDE, done: () => void) {
    this.phone.pending++
    this.phone.after(animation === 'none' ? 0 : time, () => {
      this.phone.pending--
      done()
    })
  }

  private order(work: (page: Page) => Promise<unknown>) {
    const { phone } = this
    phone.noteOrder()
    this.opened = this.opened.then(async (page) => {
      await work(page).catch(error => page.isClosed() || !phone.isOn || phone.errors.push(`view: ${error.message}`))
      phone.noteOrder()
      return page
    })
    this.opened.catch(() => {})
  }

  private async open(browser: BrowserContext, folder: string): Promise<Page> {
    const { errors } = this.phone
    const page = await browser.newPage()
    page.on('pageerror', error => errors.push(`view: ${error.stack}`))
    // A page without styles of its own has no style sheet.
    page.on('requestfailed', request => /^file:.*(?<!\.css)$/.test(request.url()) && request.failure()?.errorText.includes('NOT_FOUND') && errors.push(`view: no ${request.url()}`))
    await page.addInitScript(`{
      ${forgetNewerBuiltIns}
      const lenient = ${lenient}
      const self = lenient({ id: '${this.id}', getStyle: () => ({ width: 375, locale: 'zh-Hans' }) })
      const webview = { currentWebview: () => self, create: (address, _, styles) => (window.webPage = { address, styles }, self), postMessageToUniNView: message => toLogic(JSON.stringify(message)) }
      window.plus = lenient({ ...(${device})(${JSON.stringify(folder)}), webview, video: { createVideoPlayer: () => self }, maps: (${maps})(lenient) })
    }`)
    await page.goto(`file://${folder}/__uniappview.html`)
    return page
  }
}

export class TextMeasure {
  constructor(public font = '10px sans-serif') {}

  measureText(text: string) {
    const size = Number.parseFloat(this.font.match(/[\d.]+px/)![0])
    return { width: [...text].reduce((width, letter) => width + (letter > '\xFF' ? size : size / 2), 0) }
  }
}

/** The UI library's tabs measure themselves after a pause. When their page has closed meanwhile, the runtime asks the next page, which does no harm. */
function isLateMeasuring(code: string, error: Error): boolean {
  return code.includes('requestComponentInfo') && error.message.includes('reading \'$\'')
}

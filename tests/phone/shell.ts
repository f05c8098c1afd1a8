/**
 * A stand-in for a phone's native shell. The app's logic runs in a bare engine, as old as the oldest phone's, and each
 * web view is a page of Chromium. It shows nothing of the native parts: title bar, dialogs, payment.
 */
import type { BrowserContext, Page } from '@playwright/test'
import { existsSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import vm from 'node:vm'
import { expect } from '@playwright/test'
import { buildSync } from 'esbuild'
import { forgetInLogic, oldStyles } from './age'
import { createBluetooth } from './bluetooth'
import { APP, BUILT_FOR, device, lenient } from './device'
import { fitting, Services } from './services'
import { Sockets } from './sockets'
import { Transfers } from './transfers'
import { WebView } from './webView'

export type Listener = (event?: any) => void

/** A part of the phone that has a file of its own: what it adds to `plus`, and the runtime's native modules by name. */
export interface Device {
  plus?: Record<string, object>
  modules?: Record<string, object>
}

/** What the runtime hands to the app's own context. Of a browser's globals there are the names only. */
const SHARED = [
  ...['uni', 'getApp', 'getCurrentPages', '__definePage', '__registerApp', 'UniServiceJSBridge', 'Vue', 'weex', 'plus', 'console', '__uniConfig', '__uniRoutes'],
  ...['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
  ...['window', 'document', 'self', 'location', 'navigator', 'localStorage', 'fetch', 'XMLHttpRequest', 'WebSocket'],
]

const MICROPHONE = 'android.permission.RECORD_AUDIO'

export class Phone {
  /** For an iPhone, set this before the start. */
  system: 'Android' | 'iOS' = 'Android'
  /** What went wrong, in the logic or in a view. */
  readonly errors: string[] = []
  /** The texts of toasts and dialogs. */
  readonly said: string[] = []
  private startedAt = 0
  private tellFirstCall!: () => void
  /** Milliseconds from the logic's start until its first call leaves. */
  readonly startTime = new Promise<number>(resolve => this.tellFirstCall = () => resolve(performance.now() - this.startedAt))
  /** The toast or loading mark that is on the screen. */
  toast = ''
  /** Answers a dialog, an action sheet or a question for a permission with the index of a button, at once or later; without an answer it stays open. */
  choose: (texts: string[]) => number | undefined | Promise<number> = () => undefined

  /** The microphone: each recording fails. One without the permission has the user asked for it, and is stopped meanwhile. */
  readonly recorder = {
    recordings: 0,
    record: (_: unknown, __: Listener, failed: Listener) => {
      if (this.services.microphone === 'denied')
        return this.askForPermissions([MICROPHONE], () => {})
      this.recorder.recordings++
      setTimeout(this.guarded(failed), 0, { message: 'microphone is busy' })
    },
    stop() {},
  }

  /** Changes the app's code before it runs. */
  patch = (code: string) => code

  /** With a label printer in reach. */
  readonly bluetooth = createBluetooth(this)
  readonly services = new Services(this)
  readonly sockets = new Sockets(this)
  readonly transfers = new Transfers(this)
  /** The parts of the phone that have files of their own. */
  private readonly devices: Device[] = [this.bluetooth, this.services, this.sockets, this.transfers]

  /** Calls and sliding pages. */
  pending = 0
  private readonly calls = new Set<{ timeout: number, end: () => void }>()
  private lastOrder = 0
  private readonly views = new Map<string, WebView>()
  private readonly listeners: Record<string, Listener[]> = {}
  private readonly timers = new Set<NodeJS.Timeout>()
  private readonly storage = new Map<string, string>()
  private readonly engine = vm.createContext()
  isOn = true

  constructor(private readonly browser: BrowserContext, private readonly backend: string, private readonly app = APP) {}

  async start(saved: Record<string, object> = {}) {
    Object.entries(saved).forEach(([key, data]) => this.storage.set(key, JSON.stringify({ type: 'object', data })))
    await this.browser.exposeFunction('toLogic', (text: string) => {
      this.noteOrder()
      this.emit('plusMessage', { data: this.parse(text) })
    })
    await this.browser.route(`${BUILT_FOR}/**`, route => route.fetch({ url: this.reachable(route.request().url()) }).then(response => route.fulfill({ response })).catch(() => {}))
    await this.browser.route('file://**/*.css', (route) => {
      const file = fileURLToPath(route.request().url())
      return existsSync(file) ? route.fulfill({ contentType: 'text/css', body: oldStyles(readFileSync(file, 'utf8')) }) : route.continue()
    })
    Object.assign(this.engine, this.globals())
    this.run(forgetInLogic)
    this.runFile('app-config-service.js')
    this.run('global = globalThis; exports = weex.config.env')
    this.run(runtime())
    // A phone runs the app's own code in a second context, where the runtime's arrays are no instances of `Array`.
    const own = vm.createContext(Object.fromEntries(SHARED.map(name => [name, this.run(name)])))
    vm.runInContext(forgetInLogic, own)
    this.createView('1')
    this.startedAt = performance.now()
    vm.runInContext(this.patch(readFileSync(`${this.app}/app-service.js`, 'utf8')), own, 'app-service.js')
  }

  stop() {
    this.isOn = false
    this.timers.forEach(clearTimeout)
  }

  /** Runs code in the app's logic. */
  run = (code: string, filename?: string) => vm.runInContext(code, this.engine, { filename })

  get route(): string {
    return `/${this.run('getCurrentPages().slice(-1)[0]?.route')}`
  }

  /** Waits until every view has loaded, no call is under way, and logic and views have had nothing to say for a moment. */
  async rest() {
    await expect.poll(async () => {
      await Promise.all([...this.views.values()].map(view => view.page()))
      return !this.pending && Date.now() - this.lastOrder > 200
    }, { message: `${this.route} comes to rest`, intervals: [50], timeout: 30_000 }).toBe(true)
  }

  /** Android's back key. */
  pressBack = () => this.emit('backbutton', {})

  /** Ends the calls without an answer that would have ended after so many milliseconds. */
  passLimit = (time: number) => this.calls.forEach(call => call.timeout <= time && call.end())

  /** An iPhone's swipe from the edge. */
  swipeBack = () => this.top()!.swipe()

  /** The whole app leaves the screen and comes back. */
  takeCall = () => ['pause', 'resume'].forEach(event => this.emit(event, {}))

  /** The web view of the page on top. */
  async view(): Promise<Page> {
    await expect.poll(this.top, 'a page is open').toBeTruthy()
    return this.top()!.page()
  }

  /** As iOS does when it is short of memory: the web process of the page on top ends, and the web view starts anew. */
  endWebProcess = () => this.top()!.restart()

  noteOrder = () => void (this.lastOrder = Date.now())

  private top = () => this.views.get(String(this.run('getCurrentPages().slice(-1)[0]?.$page.id')))

  private runFile = (name: string) => this.run(readFileSync(`${this.app}/${name}`, 'utf8'), name)

  /** Answers a callback of the runtime after a while, as the native side does: with objects of the runtime's own engine. */
  answer(callback: Listener, value?: object | string | number, wait = 0) {
    this.after(wait, () => callback(value === undefined ? value : this.parse(JSON.stringify(value))))
  }

  /** Shows a question, and hands on the index of the button that `choose` taps. */
  async ask(texts: string[], answer: (index: number) => void) {
    this.said.push(...texts)
    const index = await this.choose(texts)
    if (index !== undefined)
      this.after(0, () => answer(index))
  }

  private askForPermissions(names: string[], answer: (isGiven: boolean) => void) {
    return this.ask(names, (index) => {
      if (!index && names.includes(MICROPHONE))
        this.services.microphone = 'authorized'
      answer(!index)
    })
  }

  after(wait: number, work: () => void) {
    this.timers.add(setTimeout(this.guarded(work), wait))
  }

  private parse = (text: string) => this.run('JSON.parse')(text)

  /** Where the server of an address is found. */
  reachable = (url: string) => url.replace(BUILT_FOR, this.backend)

  emit(name: string, event?: unknown) {
    this.listeners[name]?.forEach(listener => this.guarded(listener)(event))
  }

  private guarded(work: (...args: any[]) => unknown) {
    return (...args: unknown[]) => {
      try {
        if (this.isOn)
          work(...args)
      }
      catch (error) {
        this.errors.push(`logic: ${(error as Error).stack}`)
      }
    }
  }

  /** What the shell itself has by these names, and what the devices add. */
  private withDevices(own: Record<string, object>, kind: keyof Device) {
    const parts = [own, ...this.devices.map(device => device[kind] ?? {})]
    return Object.fromEntries(parts.flatMap(Object.keys).map(name => [name, Object.assign({}, ...parts.map(part => part[name]))]))
  }

  private globals() {
    const timer = (start: typeof setInterval) => (work: Listener, wait: number, ...args: unknown[]) => {
      const timer = start(this.guarded(work), wait, ...args)
      this.timers.add(timer)
      return Number(timer)
    }
    const modules = this.withDevices({
      plus: {
        getLanguage: () => 'zh-Hans',
        getAppState: () => 1,
        getSystemSetting: () => ({ locationEnabled: true }),
        getSystemInfoSync: () => ({ osName: this.system.toLowerCase(), osVersion: '13', osLanguage: 'zh-CN', deviceId: 'test', deviceModel: 'test', appVersion: '2.1.20', appVersionCode: '320', appWgtVersion: '2.1.26', uniPlatform: 'app', uniRuntimeVersion: '5.24' }),
      },
      stream: { fetch: this.fetch },
    }, 'modules')
    const weex = { config: { preload: true, env: { platform: this.system, scale: 2, deviceWidth: 750 } }, requireModule: (name: string) => lenient(modules[name] ?? {}) }
    return {
      weex,
      plus: lenient(this.withDevices(this.plus(), 'plus')),
      service: { register: (_: string, { create }: any) => Object.assign(this.engine, create(0, { weex }).instance) },
      setTimeout: timer(setTimeout as typeof setInterval),
      setInterval: timer(setInterval),
      clearTimeout,
      clearInterval,
      console: lenient({ error: (...args: any[]) => this.errors.push(`logic: ${args.map(arg => arg?.stack ?? JSON.stringify(arg)).join(' ')}`) }),
    }
  }

  private plus() {
    const { storage, views, said } = this
    const listen = (name: string, listener: Listener) => (this.listeners[name] ??= []).push(listener)
    return {
      ...device(resolve(this.app)),
      os: { name: this.system, version: '13' },
      runtime: { arguments: '', appid: '__UNI__TEST', innerVersion: '1' },
      globalEvent: { addEventListener: listen },
      key: { addEventListener: listen },
      storage: {
        getItem: (key: string) => storage.get(key) ?? null,
        setItem: (key: string, value: string) => storage.set(key, value),
        setItemAsync: (key: string, value: string, done: Listener) => done(storage.set(key, value)),
        removeItem: (key: string) => storage.delete(key),
      },
      webview: {
        create: (_: string, id: string) => this.createView(id),
        getLaunchWebview: () => views.get('1'),
        currentWebview: () => views.get('1'),
        getWebviewById: (id: string) => views.get(String(id)),
        all: () => [...views.values()],
      },
      nativeUI: {
        toast: (text: string) => said.push(text),
        showWaiting: (text: string, options: Parameters<typeof fitting>[1]) => {
          said.push(text)
          this.toast = fitting(text, options)
          return { close: () => this.toast = '' }
        },
        confirm: (text: string, done: Listener) => this.ask([text], index => done({ index })),
      },
      android: {
        // Like Android 13: access to all files is refused without a question, and a request for the precise position alone gets no answer.
        requestPermissions: (names: string[], done: Listener) => {
          const isRefused = (name: string) => name.endsWith('_EXTERNAL_STORAGE')
          const asked = names.filter(name => !isRefused(name))
          const answer = (more: object) => done({ granted: [], deniedPresent: [], deniedAlways: names.filter(isRefused), ...more })
          if (!asked.length)
            answer({})
          else if (names.join() !== 'android.permission.ACCESS_FINE_LOCATION')
            this.askForPermissions(asked, isGiven => answer(isGiven ? { granted: asked } : { deniedPresent: asked }))
        },
      },
      ios: { importClass: () => ({ sharedApplication: () => ({ applicationIconBadgeNumber: () => 0 }) }) },
      audio: { getRecorder: () => this.recorder },
      gallery: { save: (_: string, done: Listener) => done({}) },
      networkinfo: { getCurrentType: () => 3 },
      push: { getClientInfoAsync: (done: Listener) => done({ clientid: 'test' }) },
      payment: {
        getChannels: (done: Listener) => done([{ id: 'wxpay' }, { id: 'alipay' }]),
        // The payment service tells the backend before it answers the app.
        request: async (_: unknown, order: string | { prepayid: string }, done: Listener) => {
          await fetch(`${this.backend}/demo/pay`, { method: 'POST', body: JSON.stringify({ prepayId: typeof order === 'string' ? order : order.prepayid }) })
          this.guarded(done)({})
        },
      },
    }
  }

  private fetch = async ({ url, timeout, ...request }: RequestInit & { url: string, timeout: number }, done: Listener) => {
    this.pending++
    this.tellFirstCall()
    const limit = new AbortController()
    const call = { timeout, end: () => limit.abort() }
    this.calls.add(call)
    this.after(timeout, call.end)
    const reply = await fetch(this.reachable(url), { method: request.method, headers: request.headers, body: request.body, signal: limit.signal })
      .then(async reply => ({ ok: reply.ok, status: reply.status, data: await reply.text(), headers: Object.fromEntries(reply.headers) }))
      .catch(error => ({ status: -1, errorMsg: error.message }))
    this.calls.delete(call)
    this.guarded(done)(this.parse(JSON.stringify(reply)))
    this.pending--
  }

  private createView(id: string) {
    const view = new WebView(this, this.browser, this.app, id, () => this.views.delete(id))
    const idle = ['hide', 'append', 'getTitleNView', 'setTitleNViewButtonStyle', 'beginPullToRefresh', 'endPullToRefresh', 'setPullToRefresh', 'removeEventListener']
    this.views.set(String(id), Object.assign(view, Object.fromEntries(idle.map(name => [name, () => {}]))))
    return view
  }
}

let bundled: string | undefined

/** What a native shell brings along for the logic: the runtime and its Vue. */
function runtime(): string {
  return bundled ??= buildSync({
    stdin: {
      resolveDir: resolve('.'),
      contents: `
        import * as Vue from 'vue'
        import runtime from '@dcloudio/uni-app-plus/dist/uni.runtime.esm.js'
        import { initApp } from '@dcloudio/uni-app-plus/dist/uni.vue.js'
        function createVueApp(root) {
          const app = Vue.createApp(root), { mount } = app
          initApp(app)
          return Object.assign(app, { mount: at => runtime.__registerApp(mount(at)) })
        }
        Object.assign(globalThis, runtime, { Vue: { ...Vue, createVueApp } })`,
    },
    alias: { vue: './node_modules/@dcloudio/uni-app-vue/dist/vue.runtime.esm.prod.js' },
    define: { 'process.env.NODE_ENV': '"production"', '__VUE_OPTIONS_API__': 'true', '__VUE_PROD_DEVTOOLS__': 'false', '__VUE_PROD_HYDRATION_MISMATCH_DETAILS__': 'false' },
    bundle: true,
    write: false,
    logLevel: 'error',
  }).outputFiles[0].text
}

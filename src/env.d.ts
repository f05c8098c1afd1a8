/// <reference types="vite/client" />

declare module '*.vue' {
  import type { DefineComponent } from 'vue'

  const component: DefineComponent<object, object, any>
  export default component
}

declare module 'crypto-js/tripledes' {
  export { TripleDES as default } from 'crypto-js'
}

declare module 'gbk.js/dist/gbk.min.js' {
  const GBK: { encode: (text: string) => number[], decode: (bytes: number[]) => string }
  export default GBK
}

declare module 'virtual:uno.css'

declare module '@qiun/ucharts' {
  export default class UCharts {
    constructor(options: object)
    scrollStart(event: unknown): void
    scroll(event: unknown): void
    scrollEnd(event: unknown): void
    showToolTip(event: unknown): void
  }
}

/** The runtime's types leave it out. */
interface Plus {
  globalEvent: { addEventListener: (name: 'newintent', listener: () => void) => void }
}

type ViewListener = (message: unknown, pageId: string) => void

/** A phone's logic hears its web views through this. */
declare const UniServiceJSBridge: Record<'subscribe' | 'unsubscribe', (message: string, listener: ViewListener) => void>

// The build puts values in the place of these; there is no Node.js here.
declare namespace NodeJS {
  interface ProcessEnv { [name: string]: string | undefined }
  interface Process { env: ProcessEnv }
}
// eslint-disable-next-line no-var, vars-on-top
declare var process: NodeJS.Process

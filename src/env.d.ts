/// <reference types="vite/client" />

declare module '*.vue' {
  import type { DefineComponent } from 'vue'

  const component: DefineComponent<object, object, any>
  export default component
}

declare module 'crypto-js/tripledes' {
  export { TripleDES as default } from 'crypto-js'
}

declare module 'virtual:uno.css'

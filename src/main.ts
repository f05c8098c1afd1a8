import { createSSRApp } from 'vue'
import App from './App.vue'
import { config } from './config'
import * as interceptor from './config/http.interceptor'
import { setPriceKey } from './models/money'
import { decryptPrivateKey } from './models/priceCipher'
import { pinia } from './store'
import { logData } from './utils/diagnostics'
import { redirectToLogin, tokenRenew } from './utils/session'
import 'virtual:uno.css'

export function createApp() {
  if (config.priceKey && config.priceChain)
    setPriceKey(decryptPrivateKey(config.priceKey, config.priceChain))
  interceptor.install({ tokenRenew, redirectToLogin, logData })

  const app = createSSRApp(App)
  app.use(pinia)
  return { app }
}

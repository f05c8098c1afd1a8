import { createSSRApp } from 'vue'
import App from './App.vue'
import { config } from './config'
import * as interceptor from './config/http.interceptor'
import { installPageParams } from './mixins/pageParams'
import { installPageTracking } from './mixins/tracking/hotTapMinxins'
import { installBackKey } from './mixins/useLayer'
import { setPriceKey } from './models/common/money'
import { decryptPrivateKey } from './models/common/priceCipher'
import { followOtherTabs, pinia } from './store'
import { offerLogin, redirectToLogin, tokenRenew } from './utils/account/session'
import { installFailureReport } from './utils/failure'
import { queueSteps } from './utils/navigation'
import { logData } from './utils/tracking/diagnostics'
import 'virtual:uno.css'

export function createApp() {
  readPriceKey()
  interceptor.install({ tokenRenew, redirectToLogin, offerLogin, logData })

  const app = createSSRApp(App)
  app.use(pinia)
  followOtherTabs()
  installFailureReport()
  installPageTracking(app)
  installPageParams(app)
  installBackKey()
  queueSteps()
  return { app }
}

/** Without a readable key the app still runs; enciphered prices then show as 0. */
function readPriceKey() {
  try {
    if (config.priceKey && config.priceChain)
      setPriceKey(decryptPrivateKey(config.priceKey, config.priceChain))
  }
  catch (error) {
    console.error('价格密钥无法读取', error)
  }
}

import type { App } from 'vue'
import { decode } from '@/models/common/route'
import { onPhone } from '@/platform/runtime'

/** The runtime decodes the parameters of a page in the browser, but not on phones. */
export function installPageParams(app: App) {
  if (!onPhone)
    return
  app.mixin({
    beforeCreate() {
      const params = this.$.attrs.__pageQuery as Record<string, string> | undefined
      for (const name in params)
        params[name] = decode(params[name])
    },
  })
}

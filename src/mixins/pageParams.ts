import type { App } from 'vue'
import { getCurrentInstance } from 'vue'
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

/** The parameters of a page, for its own setup, which runs before `onLoad`. */
export function getOptionsData(): Partial<Record<string, string>> {
  const params = (getCurrentInstance()?.attrs.__pageQuery ?? {}) as Record<string, string>
  return Object.fromEntries(Object.entries(params).map(([name, value]) => [name, onPhone ? decode(value) : value]))
}

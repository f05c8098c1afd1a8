import type { App } from 'vue'
import { getCurrentInstance } from 'vue'
import { isSet } from '@/models/common/codes'
import { decode } from '@/models/common/route'
import { readJson } from '@/models/common/texts'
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

/** The parameters of the page that is being set up. The page's setup runs before `onLoad`, which has them too late. */
export function getOptionsData(): Partial<Record<string, string>> {
  const params = (getCurrentInstance()?.attrs.__pageQuery ?? {}) as Record<string, string>
  return Object.fromEntries(Object.entries(params).map(([name, value]) => [name, onPhone ? decode(value) : value]))
}

type Readers = Record<string, (text: string) => unknown>

/**
 * The parameters of a page, at once, for the page's own setup: `usePageParams({ id: Number, name: String, read: Boolean })`.
 * What is missing, empty or unreadable is undefined; `Boolean` takes "true" and "1" for yes.
 */
export function usePageParams<R extends Readers>(readers: R) {
  const query = getOptionsData()
  const entries = Object.entries(readers).map(([name, reader]) => [name, isSet(query[name]) ? read(query[name]!, reader) : undefined])
  return Object.fromEntries(entries) as { [Name in keyof R]?: ReturnType<R[Name]> }
}

/** The reader of a parameter that carries a record: `usePageParams({ info: json<Address> })`. */
export function json<T extends object>(text: string): T | undefined {
  const record = readJson<T>(text)
  return typeof record === 'object' ? record : undefined
}

function read(text: string, reader: Readers[string]) {
  const value = reader === Boolean ? ['true', '1'].includes(text) : reader(text)
  return Number.isNaN(value) ? undefined : value
}

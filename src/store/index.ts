import type { StoreState } from './state'
import { createPinia, defineStore } from 'pinia'
import { watch } from 'vue'
import { savedKeys, startState } from './state'

export type { StoreState }

/** Holds every saved key but the conversation list, which has a storage key of its own. */
const STORAGE = 'lifeData'
const CONVERSATIONS = 'sessionList'

const useAppStore = defineStore('app', {
  state: () => startState(restore()),
  actions: {
    /** The one write operation: a saved key is in local storage before it returns. The name may lead into a record: "chooseRole.waiterName". */
    $uStore({ name, value }: { name: string, value: unknown }) {
      const [key, ...path] = name.split('.')
      const state = this.$state as Record<string, any>
      const member = path.pop()
      if (member)
        path.reduce((record, step) => record[step], state[key])[member] = value
      else
        state[key] = value
      if (savedKeys.has(key))
        save(key, state[key])
    },
  },
})

export const pinia = createPinia()

/** Read its keys directly; write them with `$storeAccess`. */
export const store = useAppStore(pinia)

export function $storeAccess<K extends keyof StoreState>(name: K): StoreState[K]
export function $storeAccess<K extends keyof StoreState>(name: K, value: StoreState[K]): void
export function $storeAccess(name: keyof StoreState, ...value: unknown[]) {
  if (!value.length)
    return store[name]
  store.$uStore({ name, value: value[0] })
}

/** A record that was cut off while it was written comes back as a text, and counts as absent. */
function savedState(): Partial<StoreState> | undefined {
  const saved = uni.getStorageSync(STORAGE)
  return saved && typeof saved === 'object' ? saved : undefined
}

function restore(): Partial<StoreState> {
  try {
    const saved = savedState()
    return saved ? { ...saved, sessionList: uni.getStorageSync(CONVERSATIONS) || [] } : {}
  }
  catch {
    return {}
  }
}

/** A browser's tabs share what is saved. The tab that changed the user last is right: it writes over what the others still save, and these start anew. */
export function followOtherTabs() {
  // #ifdef H5
  const countOf = (state?: Partial<StoreState>) => state?.userChanges ?? 0
  watch(() => store.userInfo?.userCode, () => $storeAccess('userChanges', countOf(store) + 1), { flush: 'sync' })
  addEventListener('storage', function follow({ key }) {
    if (key !== STORAGE)
      return
    const lead = countOf(store) - countOf(savedState())
    if (lead > 0)
      saveAll()
    if (lead < 0) {
      removeEventListener('storage', follow)
      location.replace(location.pathname)
    }
  })
  // #endif
}

function saveAll() {
  const saved = Object.entries(store.$state).filter(([key]) => savedKeys.has(key) && key !== CONVERSATIONS)
  write(STORAGE, () => Object.fromEntries(saved))
}

function save(key: string, value: unknown) {
  if (key === CONVERSATIONS)
    write(CONVERSATIONS, () => value)
  else
    write(STORAGE, () => ({ ...savedState(), userChanges: store.userChanges, [key]: value }))
}

/** With a full storage the app goes on, and what it holds is lost with its end. */
function write(key: string, getValue: () => unknown) {
  try {
    uni.setStorageSync(key, getValue())
  }
  catch (error) {
    console.error('保存失败', key, error)
  }
}

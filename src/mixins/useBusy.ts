import { ref } from 'vue'

export type Run = <T>(action: () => Promise<T>) => Promise<T | undefined>

/** Runs an action one at a time: while it is under way, further taps do nothing. */
export function useBusy() {
  const busy = ref(false)

  async function run<T>(action: () => Promise<T> | T): Promise<T | undefined> {
    if (busy.value)
      return undefined
    busy.value = true
    try {
      return await action()
    }
    finally {
      busy.value = false
    }
  }

  return { busy, run }
}

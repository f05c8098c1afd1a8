import type { Ref } from 'vue'
import { nextTick, ref, watch } from 'vue'
import { reportBug } from '@/config/callError'
import { requests } from '@/models/common/latest'

/** Whatever a tap may have to wait for. */
export interface Work {
  loading: Readonly<Ref<boolean>>
}

/** A question to the backend on whose answer a tap may depend. `useLoad` returns one too. */
export interface Question extends Work {
  failed: Readonly<Ref<boolean>>
  /** Asks, or asks again. */
  load: () => Promise<unknown>
}

/** Takes the latest answer only. `load` never fails: `failed` tells what came of it. */
export function useQuestion<T>(ask: () => Promise<T>, take: (answer: T) => void = () => {}) {
  const loading = ref(false)
  const failed = ref(false)
  const newRequest = requests()

  async function load(): Promise<void> {
    const isLatest = newRequest()
    loading.value = true
    failed.value = false
    try {
      const answer = await ask()
      if (isLatest())
        take(answer)
    }
    catch (error) {
      if (isLatest())
        failed.value = true
      reportBug(error)
    }
    finally {
      if (isLatest())
        loading.value = false
    }
  }

  /** Ignores the answer that is still to come. */
  function drop() {
    newRequest()
    loading.value = failed.value = false
  }

  return { loading, failed, load, drop }
}

/** Completes when none of these is under way any more, even if the answers have made the screen ask again. */
export async function whenAnswered(questions: Work[]): Promise<void> {
  const isWaiting = () => questions.some(({ loading }) => loading.value)
  while (isWaiting()) {
    await new Promise<void>(resolve => watch(isWaiting, () => resolve(), { once: true, flush: 'sync' }))
    await nextTick()
  }
}

/** Before a tap goes on: waits for all of these, and asks the needed questions that failed once more. Returns those that fail again. */
export async function whenCurrent(needed: Question[], besides: Work[] = []): Promise<Question[]> {
  const all = [...needed, ...besides]
  await whenAnswered(all)
  const missing = () => needed.filter(({ failed }) => failed.value)
  missing().forEach(({ load }) => load())
  await whenAnswered(all)
  return missing()
}

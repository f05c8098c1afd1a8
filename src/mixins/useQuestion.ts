import type { Ref } from 'vue'
import { nextTick, ref, watch } from 'vue'
import { reportBug } from '@/config/callError'
import { requests } from '@/models/common/latest'
import { toast, withLoading } from '@/platform/dialogs'

/** Milliseconds that a tap waits for an answer: one that it needs, and one that it can do without. */
export const PATIENCE = 8000
const MOMENT = 2000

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
  /** The latest answer holds: it was not dropped, and asking again has not failed since. */
  const answered = ref(false)
  const newRequest = requests()

  async function load(): Promise<void> {
    const isLatest = newRequest()
    loading.value = true
    failed.value = false
    try {
      const answer = await ask()
      if (!isLatest())
        return
      take(answer)
      answered.value = true
    }
    catch (error) {
      if (isLatest()) {
        failed.value = true
        answered.value = false
      }
      reportBug(error)
    }
    finally {
      if (isLatest())
        loading.value = false
    }
  }

  /** Forgets the answer, also one that is still to come. */
  function drop() {
    newRequest()
    loading.value = failed.value = answered.value = false
  }

  return { loading, failed, answered, load, drop }
}

const isQuestion = (work: Work) => 'failed' in work

/** Completes when none of these is under way any more, even if the answers have made the screen ask again. A write is waited for to its end, a question only for a while. */
export async function whenAnswered(works: Work[], patience = PATIENCE): Promise<void> {
  const patient = ref(true)
  const timer = setTimeout(() => patient.value = false, patience)
  const isWaiting = () => works.some(work => work.loading.value && (patient.value || !isQuestion(work)))
  while (isWaiting()) {
    await new Promise<void>(resolve => watch(isWaiting, () => resolve(), { once: true, flush: 'sync' }))
    await nextTick()
  }
  clearTimeout(timer)
}

/** Before a tap goes on: waits for all of these, and asks the needed questions that failed, or hang, once more. Returns those that do so again. */
export async function whenCurrent(needed: Question[], besides: Work[] = []): Promise<Question[]> {
  await whenAnswered([...needed, ...besides])
  const missing = () => needed.filter(({ failed, loading }) => failed.value || loading.value)
  missing().forEach(({ load }) => load())
  // Others may have been asked anew meanwhile.
  await whenAnswered(needed)
  // The request layer tells only of calls that have ended.
  if (needed.some(({ loading }) => loading.value))
    toast('网络较慢，部分信息尚未加载')
  return missing()
}

/** For a tap that opens something: the screen is covered while it waits. False when an answer is missing. */
export async function areCurrent(...needed: Question[]): Promise<boolean> {
  if (!needed.some(({ failed, loading }) => failed.value || loading.value))
    return true
  const missing = await withLoading('加载中...', () => whenCurrent(needed))
  return !missing.length
}

/** For answers that a tap can do without: they get a moment, and those that failed another try. */
export function awaitBriefly(questions: Question[]): Promise<void> {
  questions.filter(({ failed, loading }) => failed.value && !loading.value).forEach(({ load }) => load())
  return whenAnswered(questions, MOMENT)
}

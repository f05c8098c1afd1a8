import { ref } from 'vue'
import { failedCall } from '@/config/callError'
import { doubts } from '@/config/doubts'
import { confirm, toast, withLoading } from '@/platform/dialogs'
import { beginWrite } from './useWrites'

export interface ActionOptions<T> {
  /** What the user has to confirm first. */
  ask?: string | { content: string, title?: string, confirmText?: string, cancelText?: string }
  /** Covers the screen with this text while the action runs. */
  loading?: string
  success?: string
  /** For calls that answer true or false: this text is shown when the answer is false. */
  refused?: string
  /** Runs after a success; until it has ended, further taps are ignored. */
  after?: (result: T) => unknown
}

/** Milliseconds after which an action may seem dead to the user. */
const SLOW = 3000

export type Run = ReturnType<typeof useAction>['run']

/**
 * A button's write, one at a time. `run` throws what the action throws, and returns undefined when the action didn't
 * start, or when nobody knows whether it has taken effect: then the user is asked before the next one.
 */
export function useAction() {
  const busy = ref(false)
  let since = 0
  let inDoubt = false

  async function run<T>(action: () => Promise<T> | T, options: ActionOptions<T> = {}): Promise<T | undefined> {
    if (busy.value) {
      if (Date.now() > since + SLOW)
        toast('正在处理，请稍候')
      return undefined
    }
    busy.value = true
    const end = beginWrite()
    since = Date.now()
    const before = doubts.value
    try {
      if (inDoubt && !await confirm('上次操作可能已成功，再次提交可能重复。确定继续吗？'))
        return undefined
      inDoubt = false
      return !options.ask || await agrees(options.ask) ? await perform(action, options) : undefined
    }
    catch (error) {
      if (!failedCall(error).isLost || doubts.value === before)
        throw error
    }
    finally {
      inDoubt ||= doubts.value !== before
      busy.value = false
      end()
    }
  }

  return { busy, run }
}

function agrees(ask: NonNullable<ActionOptions<unknown>['ask']>): Promise<boolean> {
  const { content, ...options } = typeof ask === 'string' ? { content: ask } : ask
  return confirm(content, options)
}

async function perform<T>(action: () => Promise<T> | T, { loading, success, refused, after }: ActionOptions<T>): Promise<T> {
  const result = await (loading === undefined ? action() : withLoading(loading, async () => action()))
  if (refused && !result) {
    toast(refused)
    return result
  }
  if (success)
    toast(success)
  await after?.(result)
  return result
}

import { ref } from 'vue'
import { noteLoss } from '@/config/doubts'
import { confirm, toast, withLoading } from '@/platform/dialogs'
import { transferRefusal } from '@/platform/transfers'
import { tellExpired } from '@/utils/failure'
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
  /** The row leaves its list: a tap that follows at once was still meant for it, not for the one that takes its place. */
  leaves?: boolean
}

/** Milliseconds after which an action may seem dead to the user. */
const SLOW = 3000
/** Milliseconds in which nobody can have seen that another row has taken the place. */
const UNSEEN = 500

export type Run = ReturnType<typeof useAction>['run']

/** A button's write, one at a time. `run` returns undefined when the action didn't start, and throws what the action throws. */
export function useAction() {
  const busy = ref(false)
  let since = 0
  let free = 0

  async function run<T>(action: () => Promise<T> | T, options: ActionOptions<T> = {}): Promise<T | undefined> {
    if (Date.now() < free)
      return undefined
    if (busy.value) {
      if (Date.now() > since + SLOW)
        toast('正在处理，请稍候')
      return undefined
    }
    const refusal = transferRefusal()
    if (refusal) {
      toast(refusal)
      return undefined
    }
    busy.value = true
    const end = beginWrite({ isCovered: options.loading !== undefined })
    since = Date.now()
    try {
      if (options.ask && !await agrees(options.ask))
        return undefined
      const result = await perform(action, options)
      if (options.leaves)
        free = Date.now() + UNSEEN
      return result
    }
    catch (error) {
      noteLoss(error)
      return tellExpired(error)
    }
    finally {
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

import { ref } from 'vue'
import { last } from '@/models/common/lists'
import { confirm } from '@/platform/dialogs'
import { CallError, failedCall } from './callError'

interface Doubt {
  loss: CallError
  question?: Promise<boolean>
}

/** Rises when what is shown may be out of date: an answer was lost or came on another page, or the user would rather check than send again. */
export const doubts = ref(0)
/** Rises in its place when the late answer concerns the cart alone. */
export const cartDoubts = ref(0)
/** Rises, too, when the answer or its loss comes on another page than the one that asked. */
export const lateDoubts = ref(0)
/** How many writes that must not be made twice unseen have no answer yet: what they change is still shown as it was. */
export const unanswered = ref(0)
const noted = new WeakSet<CallError>()
/** The calls whose last answer was lost, by name: they may have taken effect. */
const lost = new Map<string, Doubt>()

/** After a lost answer, what is shown is read again, once for each loss. */
export function noteLoss(error: unknown) {
  if (error instanceof CallError && error.isLost && !error.isAbandoned && !noted.has(error)) {
    noted.add(error)
    doubts.value++
  }
}

/** Sends a write that must not be made twice unseen: after a loss the user is asked first. Their "no" is the same loss again. */
export async function sendOnce<T>(name: string, send: () => Promise<T>, { asks = true, onlyCart = false } = {}): Promise<T> {
  const doubt = lost.get(name)
  if (doubt && !await agrees(doubt)) {
    // They want to look first.
    doubts.value++
    throw doubt.loss
  }
  const page = last(getCurrentPages())
  const isLate = () => last(getCurrentPages()) !== page
  // A call that was sent beside this one may have been lost since.
  const settle = () => lost.get(name) === doubt && lost.delete(name)
  unanswered.value += Number(asks)
  try {
    const answer = await send()
    settle()
    if (isLate()) {
      lateDoubts.value++
      const doubted = onlyCart ? cartDoubts : doubts
      doubted.value++
    }
    return answer
  }
  catch (error) {
    const loss = failedCall(error)
    if (!loss.isLost || loss.isAbandoned)
      settle()
    else if (asks)
      lost.set(name, { loss })
    noteLoss(loss)
    lateDoubts.value += Number(loss.isLost && isLate())
    throw error
  }
  finally {
    unanswered.value -= Number(asks)
  }
}

/** Calls that are sent together share one question. */
function agrees(doubt: Doubt): Promise<boolean> {
  doubt.question ??= confirm('上次操作可能已经成功，请先核对，以免重复。确定继续吗？', { confirmText: '继续' })
    .finally(() => doubt.question = undefined)
  return doubt.question
}

/** Called at a logout: the next user has done nothing yet. */
export function forgetDoubts() {
  lost.clear()
}

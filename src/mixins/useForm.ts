import type { ActionOptions } from './useAction'
import { computed, reactive } from 'vue'
import { toast } from '@/platform/dialogs'
import { useAction } from './useAction'

/** What the user is told; nothing where the rule is met. */
type Refusal = string | false | null | undefined

interface Options<Values> {
  /** A refusal, or several in their order: `values => [!values.name && '请输入名称', …]`. */
  rules?: (values: Values) => Refusal | Refusal[]
  /** False while the stored record that the form edits has not arrived. */
  ready?: () => boolean
}

/** The values of a form. They are always a copy: neither what `reset` takes nor what `submit` hands out changes with them. */
export function useForm<Values extends object>(blank: () => Values, { rules, ready }: Options<NoInfer<Values>> = {}) {
  const values = reactive(copy(blank())) as Values
  const { busy, run } = useAction()

  const refusal = computed(() => [rules?.(values)].flat().find(Boolean) || undefined)

  /** Starts afresh, or from a record. */
  function reset(record: Partial<Values> = {}) {
    for (const name in values)
      delete values[name]
    Object.assign(values, copy(blank()), copy(record))
  }

  async function submit<T>(send: (values: Values) => Promise<T> | T, options?: ActionOptions<T>): Promise<T | undefined> {
    const hindrance = ready?.() === false ? '数据尚未加载，请稍后重试' : refusal.value
    if (!hindrance)
      return run(() => send(copy(values)), options)
    toast(hindrance)
  }

  return { values, refusal, busy, reset, submit }
}

function copy<T>(record: T): T {
  return JSON.parse(JSON.stringify(record))
}

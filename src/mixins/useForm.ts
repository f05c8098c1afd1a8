import type { ActionOptions } from './useAction'
import { computed, reactive, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { transferRefusal } from '@/platform/transfers'
import { useAction } from './useAction'

/** The text that tells the user why a value is refused; nothing where the value is fine. */
type Refusal = string | false | null | undefined

type ByField<Values, T> = { [Name in keyof Values]?: T }

interface Options<Values> {
  /** Refusals by field: `errors` shows each one once its field has been changed or left. They are checked before `rules`. */
  fields?: (values: Values) => ByField<Values, Refusal>
  /** The refusals of the whole form, the first one counts: `values => [!values.name && '请输入名称', …]`. */
  rules?: (values: Values) => Refusal | Refusal[]
  /** False while the stored record that the form edits has not arrived. */
  ready?: () => boolean
}

/** The values of a form. They are always a copy: neither what `reset` takes nor what `submit` hands out changes with them. */
export function useForm<Values extends object>(blank: () => Values, { fields, rules, ready }: Options<NoInfer<Values>> = {}) {
  const values = reactive(copy(blank())) as Values
  const { busy, run } = useAction()

  const fieldRefusals = computed(() => Object.entries<Refusal>(fields?.(values) ?? {}))
  const refusal = computed(() => [fieldRefusals.value.map(([, text]) => text), rules?.(values)].flat().find(Boolean) || undefined)

  const fieldNames = fieldRefusals.value.map(([name]) => name) as (keyof Values)[]
  const touched = reactive(new Set<PropertyKey>())
  const touch = (name: keyof Values) => touched.add(name)
  const errors = computed(() => Object.fromEntries(fieldRefusals.value.filter(([name, text]) => text && touched.has(name))) as ByField<Values, string>)
  for (const name of fieldNames)
    watch(() => values[name], () => touch(name), { flush: 'sync' })

  /** Starts afresh, or from a record. */
  function reset(record: Partial<Values> = {}) {
    for (const name in values)
      delete values[name]
    Object.assign(values, copy(blank()), copy(record))
    touched.clear()
  }

  /** Sends the values, and covers the screen meanwhile: what was typed then would be lost. */
  async function submit<T>(send: (values: Values) => Promise<T> | T, options?: ActionOptions<T>): Promise<T | undefined> {
    fieldNames.forEach(touch)
    // A picture that is still uploading is not missing.
    const hindrance = ready?.() === false ? '数据尚未加载，请稍后重试' : transferRefusal() || refusal.value
    if (!hindrance)
      return run(() => send(copy(values)), { loading: '', ...options })
    toast(hindrance)
  }

  return { values, refusal, errors, touch, busy, reset, submit }
}

function copy<T>(record: T): T {
  return JSON.parse(JSON.stringify(record))
}

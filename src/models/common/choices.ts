import { sameCode } from './codes'

export type Tone = 'green' | 'orange' | 'blue' | 'purple' | 'grey' | 'strong'

/** A row of a code table: one table serves the tabs, the filter and the tag of a state. */
export interface Choice<Value = number | string> {
  value: Value
  label: string
  tone?: Tone
  /** Shown on a tab. */
  count?: number | string | null
}

export function choiceOf<Value>(choices: readonly Choice<Value>[], value: unknown): Choice<Value> | undefined {
  return choices.find(choice => choice.value === value || sameCode(choice.value, value))
}

/** Empty for a code outside the table. */
export function labelOf(choices: readonly Choice<unknown>[], value: unknown): string {
  return choiceOf(choices, value)?.label ?? ''
}

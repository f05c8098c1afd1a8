import type { RatingCard } from '../message'
import { cardOfType } from '../reply/cardMarkup'

export interface Contacts {
  phoneList: string[]
  /** The user has asked the agent to make the call. */
  autoCall: boolean
}

export function contactsIn(text: string): Contacts {
  const { attributes = '', body = '' } = cardOfType(text, 'text') ?? {}
  return {
    phoneList: body.split(',').map(number => number.trim()).filter(Boolean),
    autoCall: /content-type="text".*auto=(?:"true"|'true')/s.test(attributes),
  }
}

/** The number that a newly arrived card dials by itself. */
export function numberToDial({ phoneList, autoCall }: Contacts): string | undefined {
  return autoCall || phoneList.length === 1 ? phoneList[0] : undefined
}

/** 0 until the user has rated. */
export function starsGiven({ menu, selectedId }: RatingCard): number {
  return selectedId === '' ? 0 : menu.findIndex(({ id }) => String(id) === String(selectedId)) + 1
}

/** The runtime's own decimal field drops a leading dot, and so makes 5 of ".5": decimals are text with a decimal keyboard. */
export const KEYBOARDS = { text: 'text', password: 'text', number: 'numeric', digit: 'decimal' } as const

export type Keyboard = keyof typeof KEYBOARDS

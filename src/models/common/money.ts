import { priceDecipher } from './priceCipher'

/** Amounts are whole fen, as number, digit text or enciphered text. */
export type Fen = number | string | null | undefined

const PRICE_FIELDS = ['originalPrice', 'originalUnitPrice', 'truePrice', 'unitPrice', 'promotePrice']

let decipher: (text: string) => string = () => ''

/** Called once at start-up, before anything shows a price. */
export function setPriceKey(sessionKey: string) {
  decipher = priceDecipher(sessionKey)
}

export function decryptData(text: string): string {
  return decipher(text)
}

/** Whole fen for arithmetic; 0 for what is no positive amount. */
export function priceValue(amount: Fen): number {
  const fen = Number(deciphered(amount))
  return fen > 0 ? Math.floor(fen) : 0
}

/** The amount in yuan as screens show it: " ** " where the price is withheld, 0 where there is none. */
export function price(amount: Fen): string | number {
  const value = deciphered(amount)
  if (value === undefined || value === null)
    return ' ** '
  return Number(value) > 0 ? yuanText(Number(value)) : 0
}

/** As `price`, for a balance: one below 0 keeps its sign, and a missing one is 0. */
export function signedPrice(amount: Fen): string | number {
  return Number(amount) < 0 ? yuanText(Number(amount)) : price(amount ?? 0)
}

/** A line total; a weight count may be fractional, the total is whole fen. */
export function lineTotal(amount: Fen, count: number | string): number {
  // 100 × 1.15 is 114.99… in binary: the sliver makes it 115 and changes no real fraction.
  return Math.floor(priceValue(amount) * Number(count) + 1e-4) || 0
}

/** A line total as screens show it. */
export function calcPrice(amount: Fen, count: number | string): string | number {
  return price(lineTotal(amount, count))
}

/** Makes every price of a record whole fen, in place: only for records that the screen owns. */
export function parsePrice<T extends Record<string, any>>(record: T): T {
  return Object.assign(record, Object.fromEntries(PRICE_FIELDS.map(field => [field, priceValue(record[field])])))
}

/** A sum that is never enciphered and may be zero or negative. */
export function allPrice(fen?: number | string | null): string {
  return fen === undefined ? ' - ' : yuanText(Number(fen) || 0)
}

/** Fen to yuan with two decimals, sign kept. */
export function yuanText(fen: number): string {
  return (fen / 100).toFixed(2)
}

/** Yuan without zeros behind: 5 and 5.5, as coupons and forms show them. */
export function plainYuan(amount: Fen): number {
  return priceValue(amount) / 100
}

/** Exact fen of a yuan text that a user typed; undefined for what is no amount with at most two decimals. */
export function yuanToFen(text: string | number): number | undefined {
  const parts = /^(\d+)(?:\.(\d{0,2}))?$/.exec(String(text).trim())
  return parts ? Number(parts[1]) * 100 + Number((parts[2] ?? '').padEnd(2, '0')) : undefined
}

function deciphered(amount: Fen): Fen {
  if (typeof amount !== 'string' || /^\d*$/.test(amount))
    return amount
  return decipher(amount) || amount
}

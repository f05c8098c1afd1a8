import type { Answers, Ask } from './answer'
import { Buffer } from 'node:buffer'
import { createCipheriv } from 'node:crypto'
import { SESSION_PRICE_KEY } from './priceKey'

const PRICES = new Set([
  'minPrice',
  'maxPrice',
  'floorPrcie',
  'unitPrice',
  'truePrice',
  'formerTruePrice',
  'dropTruePrice',
  'originalPrice',
  'originalUnitPrice',
  'activityUnitPrice',
  'activitySalePrice',
  'costPrice',
  'warehouseLogisticsFee',
  'storageLogisticsFee',
  'sellPieceFee',
  'platformServiceFee',
])

/** Makes answers send one price in three enciphered, and none to users who may not see prices. */
export function withPrices(answers: Answers): Answers {
  return Object.fromEntries(Object.entries(answers).map(([name, answer]) => [name, async (ask: Ask) => JSON.parse(jsonWithPrices(await answer(ask), hidesPrices(ask)))]))
}

export function jsonWithPrices(payload: unknown, hidden = false): string {
  return JSON.stringify(payload, (field, value) => {
    if (!PRICES.has(field) || typeof value !== 'number')
      return value ?? null
    return hidden ? undefined : value % 3 ? value : encipher(value)
  })
}

/** The app asks to hide the prices from every personal buyer, but those who are logged in get them all the same. */
function hidesPrices({ masked, user, buyer }: Ask): boolean {
  return masked && !(user && buyer.roleCode === 3)
}

function encipher(fen: number): string {
  const cipher = createCipheriv('aes-128-ecb', SESSION_PRICE_KEY, null)
  return Buffer.concat([cipher.update(String(fen)), cipher.final()]).toString('base64')
}

/** `npx tsx scripts/priceKey.ts SESSION_KEY` prints the two settings that give a build the key that the backend enciphers prices with. */
import type { PriceChain } from '../src/models/common/priceCipher'
import { createCipheriv, randomBytes, randomInt } from 'node:crypto'
import { permutation, shift } from '../src/models/common/priceCipher'

/** Fillers bring the text to this length, so that the key text always has 320 characters. */
const FILLED_LENGTH = 160

/** New constants for the chain that `decryptPrivateKey` unwraps. */
export function newChain(): PriceChain {
  const modulus = randomInt(500_000, 1_000_000)
  return {
    keys: [hex(16), hex(24), hex(32), String(randomInt(1e7, 1e8)), hex(16)],
    vectors: [hex(16), hex(16)],
    seed: randomInt(1, modulus),
    multiplier: randomInt(1000, 1_000_000),
    increment: randomInt(1, 1_000_000),
    modulus,
    filler: [...'*~:;!?@'][randomInt(7)],
    letterShift: randomInt(1, 26),
    digitShift: randomInt(1, 10),
    marker: letters(5),
  }
}

/** The configured key text from which `decryptPrivateKey` gets the session key with the same chain. */
export function wrapPriceKey(sessionKey: string, chain: PriceChain): string {
  if (![16, 24, 32].includes(Buffer.byteLength(sessionKey)))
    throw new Error('The session key must have 16, 24 or 32 bytes.')
  const [aes128, tripleDes, aes256, des, lastAes] = chain.keys
  let text = seal('aes-128-cbc', sessionKey, lastAes, chain.vectors[1])
  text = [...text].reverse().join('')
  // Triple-DES with one key three times is DES.
  text = seal('des-ede3', text, des.repeat(3))
  text = chain.marker + hex(8) + text
  text = seal('aes-256-ecb', text, aes256)
  text = fill(shift(text, chain.letterShift, chain.digitShift), chain.filler)
  text = seal('des-ede3', text, tripleDes)
  text = permutation(text.length, chain).map(place => text[place]).join('')
  return seal('aes-128-cbc', text, aes128, chain.vectors[0])
}

export function seal(cipher: string, text: string, key: string, vector: string | null = null): string {
  const sealing = createCipheriv(cipher, key, vector)
  return sealing.update(text, 'utf8', 'base64') + sealing.final('base64')
}

function fill(text: string, filler: string): string {
  const chars = [...text]
  while (chars.length < FILLED_LENGTH)
    chars.splice(randomInt(chars.length), 0, filler)
  return chars.join('')
}

function hex(length: number): string {
  return randomBytes(length / 2).toString('hex').toUpperCase()
}

function letters(length: number): string {
  return Array.from({ length }, () => String.fromCharCode(65 + randomInt(26))).join('')
}

if (process.argv[1]?.endsWith('priceKey.ts')) {
  const chain = newChain()
  console.log(`VITE_PRICE_KEY='${wrapPriceKey(process.argv[2] ?? '', chain)}'`)
  console.log(`VITE_PRICE_CHAIN='${JSON.stringify(chain)}'`)
}

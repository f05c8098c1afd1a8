import AES from 'crypto-js/aes'
import { algo } from 'crypto-js/core'
import Base64 from 'crypto-js/enc-base64'
import Utf8 from 'crypto-js/enc-utf8'
import ECB from 'crypto-js/mode-ecb'
import TripleDES from 'crypto-js/tripledes'

/** The constants that a configured key text was made with; the two belong together. */
export interface PriceChain {
  /** Cipher keys in the order of use: AES-128, Triple-DES, AES-256, DES, AES-128. */
  keys: [string, string, string, string, string]
  /** Initialisation vectors of the first and the last cipher. */
  vectors: [string, string]
  seed: number
  multiplier: number
  increment: number
  modulus: number
  filler: string
  letterShift: number
  digitShift: number
  marker: string
}

/** Unwraps the configured key text into the key that prices are enciphered with. */
export function decryptPrivateKey(text: string, chain: PriceChain): string {
  const [aes128, tripleDes, aes256, des, lastAes] = chain.keys
  let key = open(AES, text, aes128, chain.vectors[0])
  key = open(TripleDES, unpermute(key, chain), tripleDes)
  key = shift(key.split(chain.filler).join(''), -chain.letterShift, -chain.digitShift)
  key = open(AES, key, aes256)
  key = key.replace(new RegExp(`${chain.marker}[A-Za-z0-9]{8}`), '')
  // Triple-DES with one key three times is DES.
  key = open(TripleDES, key, des.repeat(3))
  return open(AES, [...key].reverse().join(''), lastAes, chain.vectors[1])
}

const BASE64 = /^[a-z\d+/]+={0,2}$/i
const BLOCK_BYTES = 16

/** Makes the function that deciphers one price; what it can't read gives an empty text. */
export function priceDecipher(sessionKey: string): (text: string) => string {
  // Making a cipher costs more than deciphering a price.
  const cipher = algo.AES.createDecryptor(Utf8.parse(sessionKey), { mode: ECB })
  return (text) => {
    const bytes = Base64.parse(text)
    if (!BASE64.test(text) || bytes.sigBytes % BLOCK_BYTES)
      return ''
    try {
      cipher.reset()
      return cipher.finalize(bytes).toString(Utf8)
    }
    catch {
      return ''
    }
  }
}

/** The places that the characters of a text of this length were moved to. */
export function permutation(length: number, { seed, multiplier, increment, modulus }: PriceChain): number[] {
  const places = Array.from({ length }, (_, i) => i)
  let state = seed
  for (let i = 0; i < length; i++) {
    state = (multiplier * state + increment) % modulus
    const other = Math.floor(state / modulus * length)
    ;[places[i], places[other]] = [places[other], places[i]]
  }
  return places
}

export function shift(text: string, letters: number, digits: number): string {
  const move = (char: string, first: string, size: number, by: number) =>
    String.fromCharCode(first.charCodeAt(0) + (char.charCodeAt(0) - first.charCodeAt(0) + by + size) % size)
  return text
    .replace(/[A-Z]/g, char => move(char, 'A', 26, letters))
    .replace(/[a-z]/g, char => move(char, 'a', 26, letters))
    .replace(/\d/g, char => move(char, '0', 10, digits))
}

function unpermute(text: string, chain: PriceChain): string {
  const output: string[] = []
  permutation(text.length, chain).forEach((place, i) => output[place] = text[i])
  return output.join('')
}

function open(cipher: typeof AES, text: string, key: string, vector?: string): string {
  const options = vector ? { iv: Utf8.parse(vector) } : { mode: ECB }
  return cipher.decrypt(text, Utf8.parse(key), options).toString(Utf8)
}

import { loadEnv } from 'vite'
import { beforeAll, describe, expect, it } from 'vitest'
import { lineTotal, price, priceValue, setPriceKey, yuanText, yuanToFen } from '@/models/common/money'
import { decryptPrivateKey, permutation } from '@/models/common/priceCipher'
import { SESSION_PRICE_KEY } from '../../../demo/priceKey'
import { newChain, seal, wrapPriceKey } from '../../../scripts/priceKey'

const KEY = 'price-key-of-32-characters-long!'

describe('the configured price key', () => {
  it.each([16, 24, 32])('gives back a session key of %i characters', (length) => {
    const chain = newChain()
    const text = wrapPriceKey(KEY.slice(0, length), chain)
    expect(text).toMatch(/^[A-Z0-9+/]{320}$/i)
    expect(decryptPrivateKey(text, chain)).toBe(KEY.slice(0, length))
  })

  it('of the demo settings is the one that the demo backend enciphers with', () => {
    const { VITE_PRICE_KEY, VITE_PRICE_CHAIN } = loadEnv('demo', '.')
    expect(decryptPrivateKey(VITE_PRICE_KEY, JSON.parse(VITE_PRICE_CHAIN))).toBe(SESSION_PRICE_KEY)
  })

  it('loses only the first marker, also when the text happens to hold the marker word again', () => {
    const chain = newChain()
    for (let n = 10; ; n++) {
      const key = `price-key-no.-${n}`
      const reversed = [...seal('aes-128-cbc', key, chain.keys[4], chain.vectors[1])].reverse().join('')
      const word = /[A-Z]{5}(?=[A-Za-z0-9]{8})/.exec(seal('des-ede3', reversed, chain.keys[3].repeat(3)))
      if (!word)
        continue
      chain.marker = word[0]
      return expect(decryptPrivateKey(wrapPriceKey(key, chain), chain)).toBe(key)
    }
  })

  it('is unscrambled in the order of its generator', () => {
    // The generator gives 7, 9, 6, 5 and 1, by which the places 0-3, 1-4, 2-2, 3-2 and 4-0 are swapped.
    const chain = { ...newChain(), seed: 1, multiplier: 4, increment: 3, modulus: 11 }
    expect(permutation(5, chain)).toEqual([1, 4, 0, 2, 3])
  })
})

describe('prices', () => {
  beforeAll(() => setPriceKey(KEY))

  it.each([
    // amount, shown, for arithmetic
    [undefined, ' ** ', 0],
    [null, ' ** ', 0],
    ['', 0, 0],
    [0, 0, 0],
    ['0', 0, 0],
    [-300, 0, 0],
    [1, '0.01', 1],
    [99, '0.99', 99],
    [23456, '234.56', 23456],
    ['1250', '12.50', 1250],
    [250.9, '2.51', 250],
    ['not enciphered', 0, 0],
    ['482.00', '4.82', 482],
    [seal('aes-256-ecb', '990', KEY), '9.90', 990],
    [seal('aes-256-ecb', '990', [...KEY].reverse().join('')), 0, 0],
  ])('%j is shown as %j and counts as %j fen', (amount, shown, fen) => {
    expect(price(amount)).toBe(shown)
    expect(priceValue(amount)).toBe(fen)
  })

  it.each([
    [333, 3, 999],
    [333, 2.5, 832],
    ['100', '1.15', 115],
    [100, 0.29, 29],
    [100, '', 0],
    [100, 'x', 0],
    [undefined, 3, 0],
  ])('%j fen × %j make %j fen', (amount, count, total) => {
    expect(lineTotal(amount, count)).toBe(total)
  })

  it.each([
    ['0.29', 29],
    ['19.9', 1990],
    ['7.', 700],
    [' 1234567.89 ', 123456789],
    [8.2, 820],
    ['', undefined],
    ['.5', undefined],
    ['-1', undefined],
    ['1.234', undefined],
    ['1e3', undefined],
  ])('%j yuan are %j fen', (text, fen) => {
    expect(yuanToFen(text)).toBe(fen)
  })

  it('keeps the sign and both decimals of a plain amount', () => {
    expect([0, 5, -1250].map(yuanText)).toEqual(['0.00', '0.05', '-12.50'])
  })
})

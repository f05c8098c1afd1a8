/** How the speech service is asked about a file. */
export interface Combination {
  format: 'wav' | 'amr'
  rate: number
  /** The recognition model. */
  dev_pid?: number
}

const BASE64 = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/'

const FORMATS: [start: RegExp, name: string][] = [
  [/^UKLGR/i, 'wav(RIFF)'],
  [/^IYFBTVI/i, 'amr'],
  [/^\/\/[EJ]/i, 'aac(ADTS)'],
  [/^SUQZ/i, 'mp3(ID3)'],
  [/^\/\/[7BI]/i, 'mp3(裸流)'],
]

export function formatName(base64: string): string {
  return FORMATS.find(([start]) => start.test(base64))?.[1] ?? 'unknown'
}

/** The sample rate in a WAV file's header: bytes 24 to 27, the lowest first; 0 for a shorter file. */
function headerRate(base64: string): number {
  const bits = [.../^[A-Z0-9+/]{0,38}/i.exec(base64)![0]].map(char => BASE64.indexOf(char).toString(2).padStart(6, '0')).join('')
  const rate = bits.match(/.{8}/g)?.slice(24, 28) ?? []
  return rate.length === 4 ? Number.parseInt(rate.reverse().join(''), 2) : 0
}

/** The formats and rates to try in turn, as phones label their recordings loosely; none for a format that the service doesn't take. */
export function combinations(base64: string, asrUrl: string): Combination[] {
  const model = asrUrl.includes('pro_api') ? 80001 : 1537
  const wav = (rate: number, dev_pid?: number): Combination => ({ format: 'wav', rate, dev_pid })
  const amr = (rate: number, dev_pid?: number): Combination => ({ format: 'amr', rate, dev_pid })
  if (formatName(base64) === 'amr')
    return [amr(16000, model), amr(8000, model), amr(8000, 1536), amr(8000)]
  if (formatName(base64) !== 'wav(RIFF)')
    return []
  switch (headerRate(base64)) {
    case 8000:
      return [wav(8000, model), wav(16000, model)]
    case 16000:
      return [wav(16000, model), wav(8000, model)]
    default:
      return [wav(16000, model), wav(8000, model), wav(16000)]
  }
}

/** Joins two results of one dictation; words that both contain appear once. */
export function mergeTexts(a: string, b: string): string {
  if (a.includes(b))
    return a
  if (b.includes(a))
    return b
  const overlapping = overlapped(a, b) ?? overlapped(b, a)
  if (overlapping)
    return overlapping
  if (commonLength(a, b) >= Math.min(a.length, b.length) / 2)
    return b.length > a.length ? b : a
  return a + b
}

function overlapped(first: string, second: string): string | undefined {
  for (let length = Math.min(first.length, second.length); length >= 2; length--) {
    if (first.endsWith(second.slice(0, length)))
      return first + second.slice(length)
  }
}

/** The length of the longest common subsequence. */
function commonLength(a: string, b: string): number {
  let above = Array.from({ length: b.length + 1 }, () => 0)
  for (let i = 0; i < a.length; i++) {
    const row = [0]
    for (let j = 0; j < b.length; j++)
      row.push(a[i] === b[j] ? above[j] + 1 : Math.max(above[j + 1], row[j]))
    above = row
  }
  return above[b.length]
}

/** True for a mainland mobile number. */
export function isMobile(text: string): boolean {
  return /^1[3-9]\d{9}$/.test(text)
}

/** 138****5678 */
export function enPhone(phone?: number | string | null): string | undefined {
  const digits = String(phone ?? '')
  return digits && `${digits.slice(0, 3)}****${digits.slice(7, 11)}`
}

/** A name that was stored with its phone number, without the number. */
export function delPhone(text: string): string {
  return text && text.replace(/[\d-]/g, '')
}

/** A name without the role that it was stored with. */
export function hideRole(text: string): string {
  return text && text.replace(/BD|运营|财务|用户/, '').replace(/^-/, '')
}

export function cutStr(text: string, length?: number): string {
  return length && text?.length > length ? `${text.slice(0, length)}...` : text
}

/** Breaks a text that is drawn into at most two lines; what does not fit ends in dots. */
export function twoLines(text: string, width: number, widthOf: (text: string) => number): string[] {
  const [first, rest] = fitting(text, width, widthOf)
  const [second, tooMuch] = fitting(rest, width, widthOf)
  return [first, tooMuch ? `${second.slice(0, -2)}...` : second].filter(Boolean)
}

function fitting(text: string, width: number, widthOf: (text: string) => number): [string, string] {
  const characters = [...text]
  let end = characters.length
  while (end > 1 && widthOf(characters.slice(0, end).join('')) > width)
    end--
  return [characters.slice(0, end).join(''), characters.slice(end).join('')]
}

/** Whether a text of native code is meant for users: to developers it speaks English. */
export function isChinese(text: string): boolean {
  return /\p{Script=Han}/u.test(text)
}

export function removeHtmlTags(text: string): string {
  return text.replace(/<[^>]*>/g, '')
}

/** What a JSON text from outside holds; nothing when it is broken. */
export function readJson<T>(text = ''): T | undefined {
  return parseJson(text) as T | null ?? undefined
}

/** Undefined for what is no JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return undefined
  }
}

export function isJSON(text: unknown): boolean {
  return typeof text === 'string' && parseJson(text) !== undefined
}

/** True for links that were entered as web addresses, also without their scheme. */
export function isH5Url(text = ''): boolean {
  return /www\.|WWW\.|https?:/.test(text)
}

export function rackShowCode(rack?: { regionCode: string, positionCode: string, rackCode: string } | null, fallback = ''): string {
  return rack ? [rack.regionCode, rack.positionCode, rack.rackCode].join('-') : fallback
}

/** 9876543.5 as 9,876,543.5 */
export function thousandBitSeparator(text: string): string {
  if (!text)
    return text
  const [whole, ...decimals] = text.split('.')
  return [whole.replace(/\B(?=(?:\d{3})+$)/g, ','), ...decimals.slice(0, 1)].join('.')
}

/** What stays of a decimal number while it is typed: a sign, digits and one dot, for which some keyboards have a comma. "-" and "." wait for the next key. */
export function typedDecimal(text: string): string {
  const [whole, ...decimals] = text.replace(/[,，。]/g, '.').replace(/[^\d.-]|(?!^)-/g, '').split('.')
  return decimals.length ? `${whole}.${decimals.join('')}` : whole
}

/** Whether a typed text is a number that is not below 0. */
export function isQuantity(text: string): boolean {
  return text.trim() !== '' && Number(text) >= 0
}

const CAPITALS = '零壹贰叁肆伍陆柒捌玖'
const PLACES = '仟佰拾亿仟佰拾万仟佰拾元角分'

/** An amount in yuan in the capitals that receipts ask for; decimals after the second are cut. */
export function numberToChines(yuan: number | string): string {
  const [, whole, decimals = ''] = /^(0|[1-9]\d*)(?:\.(\d+))?$/.exec(String(yuan)) ?? []
  if (!whole || whole.length > PLACES.length - 2)
    return '数据非法'
  const digits = whole + `${decimals}00`.slice(0, 2)
  if (!Number(digits))
    return '零元整'
  return [...digits]
    .map((digit, i) => CAPITALS[Number(digit)] + PLACES.slice(-digits.length)[i])
    .join('')
    .replace(/零[仟佰拾角]/g, '零')
    .replace(/零+/g, '零')
    .replace(/零([万亿元])/g, '$1')
    .replace('亿万', '亿')
    .replace(/^元零?|零分/g, '')
    .replace(/元$/, '元整')
}

/** A random id in the form of a UUID. */
export function getUuid(): string {
  return randomHex('xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx')
}

/** Every x of the pattern becomes a random hexadecimal digit. */
export function randomHex(pattern: string): string {
  return pattern.replace(/x/g, () => Math.floor(Math.random() * 16).toString(16))
}

import { last } from './lists'
import { isWebAddress } from './route'

const TAGS = new Set('a,b,blockquote,br,center,code,div,em,font,h1,h2,h3,h4,h5,h6,hr,i,img,li,ol,p,pre,s,small,span,strong,sub,sup,table,tbody,td,tfoot,th,thead,tr,u,ul'.split(','))

const PROPERTIES = 'align|background|border|clear|color|contain|counter|display|flex|float|font|height|justify|letter|line|list|margin|max|min|padding|table|text|vertical|white|width|word'
/** A style declaration that only shapes text, boxes or tables, and calls no function that loads something. */
const DECLARATION = new RegExp(`^\\s*(?:${PROPERTIES})(?:-[a-z-]+)?\\s*:(?:[^\\\\&<>(]|\\b(?:rgba?|hsla?|calc|linear-gradient)\\()+$`, 'i')

const matching = (pattern: RegExp) => (value: string) => pattern.test(value) ? value : ''
const count = matching(/^\d{1,2}$/)
const length = matching(/^[\d.]+(?:px|%)?$/i)

/** What an attribute may hold. Most of them become styles, in which a ";" would begin another declaration. */
const ATTRIBUTES = new Map<string, (value: string) => string>([
  ['align', matching(/^(?:center|justify|left|right)$/i)],
  ['color', matching(/^(?:#[\da-f]+|rgba?\([\d\s,.%]+\)|[a-z]+)$/i)],
  ['colspan', count],
  ['height', length],
  ['href', value => isWebAddress(value) ? value : ''],
  ['rowspan', count],
  ['size', count],
  ['src', value => isWebAddress(value) || /^(?:\/(?!\/)|data:image\/)/.test(value) ? value : ''],
  ['start', count],
  ['style', value => value.replace(/"/g, '\'').split(';').filter(each => DECLARATION.test(each)).join(';')],
  ['width', length],
])

/** Markup from outside, rebuilt from the tags, attributes and styles that may only shape text and pictures. */
export function cleanMarkup(markup: string): string {
  const text = markup
    .replace(/<!--[\s\S]*?(?:-->|$)/g, '')
    .replace(/<(script|style|iframe|noscript|svg|math)\b[\s\S]*?(?:<\/\1\s*>|$)/gi, '')
  const tag = /<(\/?)([a-z][a-z0-9]*)\b((?:"[^"]*"|'[^']*'|[^'">])*)>/gi
  let output = ''
  let end = 0
  for (const match of text.matchAll(tag)) {
    output += textBetween(text.slice(end, match.index))
    end = match.index + match[0].length
    const name = match[2].toLowerCase()
    if (TAGS.has(name))
      output += match[1] ? `</${name}>` : `<${name}${attributes(match[3])}>`
  }
  return output + textBetween(text.slice(end))
}

/** The library leaves "&amp;" to the runtime, which doesn't decode it on phones. */
function textBetween(text: string): string {
  return escapeAngles(text.replace(/&amp;(?!#?\w+;)/g, '&'))
}

/** A part of a line of text, with its style. */
export interface TextPart {
  text: string
  style?: string
}

/** The colour in the `color` attribute or in the style of a clean tag. */
const COLOUR = /[\s";]color(?:="|\s*:)([^";]+)/i

/** The parts of a line whose tags only set colours, such as the found words of a name. */
export function textParts(markup: string): TextPart[] {
  const styles: (string | undefined)[] = []
  const parts: TextPart[] = []
  for (const [, end, attributes = '', text] of cleanMarkup(markup).matchAll(/<(\/?)\w+(\s[^>]*)?>|([^<]+)/g)) {
    if (text)
      parts.push({ text: decode(text), style: last(styles) })
    else if (end)
      styles.pop()
    else
      styles.push(COLOUR.exec(attributes)?.[1].replace(/^/, 'color:') ?? last(styles))
  }
  return parts
}

export function hasMarkup(text: string): boolean {
  return /<[a-z/!]|&[a-z#]/i.test(text)
}

/** The renderer decodes character references, so values are checked decoded, and then encoded again. */
function attributes(text: string): string {
  return [...text.matchAll(/([a-z-]+)\s*=\s*("[^"]*"|'[^']*'|[^\s"'>]+)/gi)]
    .map(([, name, value]) => [name.toLowerCase(), decode(value.replace(/^["']|["']$/g, ''))])
    .map(([name, value]) => [name, ATTRIBUTES.get(name)?.(value)])
    .map(([name, value]) => value ? ` ${name}="${encode(value)}"` : '')
    .join('')
}

const REFERENCES = new Map([['lt', '<'], ['gt', '>'], ['amp', '&'], ['quot', '"'], ['apos', '\''], ['nbsp', '\xA0']])

function decode(text: string): string {
  return text.replace(/&(?:#(\d{1,6})|#x([\da-f]{1,5})|(\w+));/gi, (reference, decimal, hex, name) =>
    name ? REFERENCES.get(name) ?? reference : String.fromCodePoint(Number(decimal ?? `0x${hex}`)))
}

function encode(value: string): string {
  return escapeAngles(value.replace(/&/g, '&amp;').replace(/"/g, '&quot;'))
}

function escapeAngles(text: string): string {
  return text.replace(/</g, '&lt;').replace(/>/g, '&gt;')
}

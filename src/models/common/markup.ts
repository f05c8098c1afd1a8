import { isWebAddress } from './route'

const TAGS = new Set('a,b,blockquote,br,center,code,div,em,font,h1,h2,h3,h4,h5,h6,hr,i,img,li,ol,p,pre,s,small,span,strong,sub,sup,table,tbody,td,tfoot,th,thead,tr,u,ul'.split(','))
const ATTRIBUTES = new Set('align,alt,color,colspan,height,href,rowspan,size,src,start,style,title,width'.split(','))

/** Markup from outside, rebuilt from the tags and attributes that may only shape text and pictures. */
export function cleanMarkup(markup: string): string {
  const text = markup
    .replace(/<!--[\s\S]*?(?:-->|$)/g, '')
    .replace(/<(script|style|iframe|noscript|svg|math)\b[\s\S]*?(?:<\/\1\s*>|$)/gi, '')
  const tag = /<(\/?)([a-z][a-z0-9]*)\b((?:"[^"]*"|'[^']*'|[^'">])*)>/gi
  let output = ''
  let end = 0
  for (const match of text.matchAll(tag)) {
    output += escapeAngles(text.slice(end, match.index))
    end = match.index + match[0].length
    const name = match[2].toLowerCase()
    if (TAGS.has(name))
      output += match[1] ? `</${name}>` : `<${name}${attributes(match[3])}>`
  }
  return output + escapeAngles(text.slice(end))
}

/** A part of a line of text and how it is set. */
export interface TextPart {
  text: string
  style?: string
}

/** In a `color` attribute or a style; any other style could load a picture. */
const COLOUR = /[\s";]color(?:="|\s*:\s*)(#[\da-f]+|rgba?\([\d\s,.%]+\)|[a-z]+)/i

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', nbsp: '\xA0' }

/** The parts of a line whose tags only set colours, such as the found words of a name. */
export function textParts(markup: string): TextPart[] {
  const styles: (string | undefined)[] = []
  const parts: TextPart[] = []
  for (const [, end, attributes = '', text] of cleanMarkup(markup).matchAll(/<(\/?)\w+(\s[^>]*)?>|([^<]+)/g)) {
    if (text)
      parts.push({ text: text.replace(/&(\w+);/g, (code, name) => ENTITIES[name] ?? code), style: styles.at(-1) })
    else if (end)
      styles.pop()
    else
      styles.push(COLOUR.exec(attributes)?.[1].replace(/^/, 'color:') ?? styles.at(-1))
  }
  return parts
}

export function hasMarkup(text: string): boolean {
  return /<[a-z/!]|&[a-z#]/i.test(text)
}

function attributes(text: string): string {
  return [...text.matchAll(/([a-z-]+)\s*=\s*("[^"]*"|'[^']*'|[^\s"'>]+)/gi)]
    .map(([, name, value]) => [name.toLowerCase(), value.replace(/^["']|["']$/g, '')])
    .filter(([name, value]) => ATTRIBUTES.has(name) && isHarmless(name, value))
    .map(([name, value]) => ` ${name}="${value.replace(/"/g, '&quot;').replace(/</g, '&lt;')}"`)
    .join('')
}

function isHarmless(name: string, value: string): boolean {
  if (name === 'href')
    return isWebAddress(value)
  if (name === 'src')
    return isWebAddress(value) || /^(?:\/(?!\/)|data:image\/)/.test(value)
  return name !== 'style' || !/url\s*\(|expression|position|behavior|\\|@import/i.test(value)
}

function escapeAngles(text: string): string {
  return text.replace(/</g, '&lt;').replace(/>/g, '&gt;')
}

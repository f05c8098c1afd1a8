import { CLASSIC_CODES, NAMED_CODES } from './emojiTable'

/** The size of an emoji in a text; all sizes here are in pixels. */
const SIZE = 24
const PANEL = { path: '/wxdoc/dist/assets/img/emoji-sprite.b5bd1fe0.png', width: 724, columns: 11, gap: 6 }
const SCALE = SIZE / ((PANEL.width - PANEL.gap * (PANEL.columns - 1)) / PANEL.columns)
const BOX = `width:${SIZE}px;height:${SIZE}px;vertical-align:middle`

/** No code begins with another, so their order doesn't matter. */
const ANY_CODE = new RegExp(`(${[...CLASSIC_CODES, ...Object.keys(NAMED_CODES)].map(code => code.replace(/[$()*+?[\]|]/g, '\\$&')).join('|')})`)
const REFERENCES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\'': '&#39;' }

/** Markup that shows a plain text with pictures of `host` for its emoji codes. Nothing of the text acts as markup. */
export function parseEmojiText(text: string, host: string): string {
  return text.split(ANY_CODE).map((piece, n) => n % 2 ? emojiMarkup(piece, host) : escape(piece).replace(/\n/g, '<br>')).join('')
}

function emojiMarkup(code: string, host: string): string {
  const number = CLASSIC_CODES.indexOf(code)
  return number < 0 ? spriteMarkup(code, host) : `<img src="${host}/mpres/htmledition/images/icon/emotion/${number}.gif" alt="${escape(code)}" style="${BOX}">`
}

function spriteMarkup(code: string, host: string): string {
  const position = NAMED_CODES[code].map(place => `${(1 - place) * (SIZE + SCALE * PANEL.gap)}px`).join(' ')
  const background = `background:url(${host}${PANEL.path}) no-repeat ${position};background-size:${PANEL.width * SCALE}px`
  return `<span title="${escape(code)}" style="display:inline-block;${BOX};${background}"></span>`
}

function escape(text: string): string {
  return text.replace(/[&<>"']/g, sign => REFERENCES[sign])
}

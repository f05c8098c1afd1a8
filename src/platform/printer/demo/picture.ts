import type { Mark, Sheet } from './reader'
import { encode } from 'uqr'
import { code128 } from './code128'

type MarkOf<Kind> = Extract<Mark, { kind: Kind }>

/** Dots of a Chinese character; a Latin one is half as wide. */
const FONT = 24

/** The sheet as an SVG picture, one unit a dot. What lies beyond the paper is cut off. */
export function pictureOf({ width, height, marks }: Sheet): string {
  const drawn = marks.map(mark => `<g transform="translate(${mark.x} ${mark.y})">${draw(mark)}</g>`)
  const style = `font:${FONT}px 'Noto Sans Mono CJK SC',monospace;background:#fff`
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" style="${style}">${drawn.join('')}</svg>`
}

function draw(mark: Mark): string {
  switch (mark.kind) {
    case 'text':
      return `<g transform="scale(${mark.across} ${mark.down})" font-weight="${mark.bold ? 700 : 400}">${text(mark.content)}</g>`
    case 'qr':
      return qrCode(mark)
    case 'barcode':
      return barcode(mark)
    case 'box':
      return box(mark)
  }
}

const textWidth = (content: string) => content.replace(/[^\x20-\x7E]/g, '..').length * FONT / 2

/** Whatever font the browser has, each run of narrow or wide characters takes the room that the printer's would. */
function text(content: string, left = 0, top = 0): string {
  let x = left
  return (content.match(/[\x20-\x7E]+|[^\x20-\x7E]+/g) ?? []).map((run) => {
    const escaped = run.replace(/&/g, '&amp;').replace(/</g, '&lt;')
    const drawn = `<text x="${x}" y="${top + 21}" textLength="${textWidth(run)}" lengthAdjust="spacingAndGlyphs" style="white-space:pre">${escaped}</text>`
    x += textWidth(run)
    return drawn
  }).join('')
}

const block = (x: number, y: number, width: number, height: number) => `M${x} ${y}h${width}v${height}h${-width}z`
const inked = (blocks: string[]) => `<path d="${blocks.join('')}"/>`

function qrCode({ content, cell, level }: MarkOf<'qr'>): string {
  const { data } = encode(content, { ecc: level, border: 0 })
  return inked(data.flatMap((row, y) => row.map((dark, x) => dark ? block(x * cell, y * cell, cell, cell) : '')))
}

function barcode({ content, height, narrow, readable }: MarkOf<'barcode'>): string {
  let width = 0
  const bars = code128(content).map((modules, index) => {
    const bar = index % 2 ? '' : block(width, 0, modules * narrow, height)
    width += modules * narrow
    return bar
  })
  return inked(bars) + (readable ? text(content, 0, height + 2) : '')
}

function box({ width, height, thickness }: MarkOf<'box'>): string {
  return inked([
    block(0, 0, width, thickness),
    block(0, height - thickness, width, thickness),
    block(0, 0, thickness, height),
    block(width - thickness, 0, thickness, height),
  ])
}

import MarkdownIt from 'markdown-it'

const CELL = 'padding:6px 8px;border:1px solid #e5e7eb;'
const CODE = 'border-radius:4px;background:#f5f6f7;font-family:monospace;font-size:13px;'
/** Inline styles, because a style sheet has no effect in rich text. */
const STYLES: Record<string, string> = {
  h1: 'font-size:1.2em;',
  h2: 'font-size:1.12em;',
  h3: 'font-size:1.05em;',
  ul: 'margin:0;padding-left:1.4em;',
  // The rich-text library drops the tag of a list with links: without `contain`, its numbers would go on from the list before.
  ol: 'margin:0;padding-left:1.6em;contain:style;',
  li: 'margin:2px 0;',
  a: 'color:#07a35a;',
  img: 'max-width:100%;',
  table: 'width:100%;border-collapse:collapse;font-size:13px;',
  th: `${CELL}background:#f7f8f9;`,
  td: CELL,
  blockquote: 'margin:0;padding-left:10px;border-left:3px solid #d5d9de;color:#646a73;',
  code: CODE,
  pre: `${CODE}margin:0;padding:8px;white-space:pre-wrap;`,
}

const markdown = new MarkdownIt({ breaks: true })

/** Chinese has no blanks between words: "**价格：**5元" is bold. A star before a number multiplies: "500g*20袋*2". */
markdown.inline.State = class extends markdown.inline.State {
  scanDelims(start: number, canSplitWord: boolean) {
    const run = super.scanDelims(start, canSplitWord)
    if (this.src[start] !== '*')
      return run
    const [before, after] = [this.src[start - 1] ?? ' ', this.src[start + run.length] ?? ' ']
    const multiplies = run.length === 1 && /\S/.test(before) && /\d/.test(after)
    return { ...run, can_open: !multiplies && /\S/.test(after), can_close: !multiplies && /\S/.test(before) }
  }
}

/** The markup of each paragraph, list and table. While an answer grows, only the last of them changes. */
export function markdownParts(text: string): string[] {
  const tokens = markdown.parse(text, {})
  const parts: string[] = []
  let start = 0
  tokens.forEach((token, at) => {
    if (token.level || token.nesting === 1)
      return
    parts.push(styled(markdown.renderer.render(tokens.slice(start, at + 1), markdown.options, {})))
    start = at + 1
  })
  return parts
}

/** A paragraph needs no tag of its own: without further markup it is drawn as a plain text. Rich text can't bear line ends between a table's rows. */
function styled(markup: string): string {
  return markup
    .replace(/^<p>([\s\S]*)<\/p>\n$/, '$1')
    .replace(/>\n(?=<|$)/g, '>')
    .replace(/<ol start="(\d+)"><li/g, '$& style="counter-set:list-item $1"')
    .replace(/<(\w+)(?: style="([^"]*)")?/g, (tag, name, own = '') => STYLES[name] ? `<${name} style="${STYLES[name]}${own}"` : tag)
}

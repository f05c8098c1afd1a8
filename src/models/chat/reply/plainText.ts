const STEPS: [RegExp, string][] = [
  [/#+\s/g, ''],
  [/(\*\*|__)(.*?)\1/g, '$2'],
  // The star of "500g*20袋" is a multiplication sign.
  [/(\S\*(?=\d))|([*_])(?=\S)(.*?)\2/g, '$1$3'],
  [/`{1,3}([^`]*)`{1,3}/g, '$1'],
  [/!\[[^\]]*\]\([^)]*\)/g, ''],
  [/\[([^\]]*)\]\([^)]*\)/g, '$1'],
  [/~~(.*?)~~/g, '$1'],
  [/^\s*[-*+]\s+/gm, ''],
  [/^\s*\d+\.\s+/gm, ''],
  [/^\s*>\s+/gm, ''],
  [/^[-*]{3,}$/gm, ''],
  [/[|-]{2,}|\|/g, ' '],
  [/^(?:[-*+]\s)+/gm, ''],
  [/\n\s*\n/g, '\n'],
]

/** The words of a markdown text, to be copied, shared or read aloud. */
export function filterMarkdown(markdown: string): string {
  return STEPS.reduce((text, [marks, replacement]) => text.replace(marks, replacement), markdown).trim()
}

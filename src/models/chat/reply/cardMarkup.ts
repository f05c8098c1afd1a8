/** A `<card …>body</card>` in an answer. */
export interface CardElement {
  /** The text after "card" in the opening tag. */
  attributes: string
  /** Trimmed. */
  body: string
  markup: string
  index: number
}

export function cardsIn(text: string): CardElement[] {
  return [...text.matchAll(/<card([^>]*)>([\s\S]*?)<\/card>/g)]
    .map(match => ({ markup: match[0], attributes: match[1], body: match[2].trim(), index: match.index }))
}

/** The first card of a content type whose body stands on one line. */
export function cardOfType(text: string, contentType: 'json' | 'text'): CardElement | undefined {
  return cardsIn(text).find(({ attributes, body }) => attributes.includes(`content-type="${contentType}"`) && !body.includes('\n'))
}

/** What can be read of an answer that is still arriving: cards and envelopes show once they are whole. */
export function readableSoFar(text: string): string {
  return text.replace(/<card[\s\S]*?(?:<\/card>|$)|<(?:c|ca|car)?$/g, '').replace(/^\s*(?:\{|```json)[\s\S]*/, '')
}

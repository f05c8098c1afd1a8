import type { Bubble } from '../message'

const SUMMARY_LENGTH = 50

export function reasoningLines({ reasoning = '' }: Bubble): string[] {
  return reasoning.split('\n').filter(line => line.trim())
}

/** What the folded reasoning shows. */
export function reasoningSummary(message: Bubble): string {
  const first = reasoningLines(message)[0]?.trim() ?? '思考过程'
  return first.length > SUMMARY_LENGTH ? `${first.slice(0, SUMMARY_LENGTH)}...` : first
}

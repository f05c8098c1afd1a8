import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import type { Growing } from '@/models/chat/wire/imPush'
import { growingOf, isVchatEnd } from '@/models/chat/wire/imPush'
import { textOf } from '@/models/common/json'

/** The service may go on updating a stream that is over, and repeats its text as one message for the history. */
export class ImRepetitions {
  private readonly endedStreams = new Set<string>()
  /** The texts of growing streams: the last update may come without one. */
  private readonly growing = new Map<string, string>()
  /** What is still to be repeated. Two answers may have come at the same time. */
  private lastTexts: string[] = []

  /** Takes note of each message; true for one that brings nothing new. */
  absorb(event: ImMessageEvent): boolean {
    const growing = growingOf(event)
    if (growing)
      return this.absorbUpdate(growing)
    const whole = event.source === 'vchat' && isVchatEnd(event.payload) ? textOf(event.payload.content) : ''
    const isRepeated = this.lastTexts.includes(whole)
    this.lastTexts = this.lastTexts.filter(text => text !== whole)
    return isRepeated
  }

  private absorbUpdate({ id, text, isFinished }: Growing): boolean {
    const hasEnded = this.endedStreams.has(id)
    const whole = text || this.growing.get(id)
    if (whole)
      this.growing.set(id, whole)
    if (isFinished)
      this.endStream(id)
    if (isFinished && whole) {
      this.growing.delete(id)
      this.lastTexts = [whole, ...this.lastTexts.slice(0, 1)]
    }
    return hasEnded
  }

  /** What still comes of the stream is of no use. */
  endStream(id?: string) {
    if (id)
      this.endedStreams.add(id)
  }
}

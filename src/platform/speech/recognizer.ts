import { onPhone } from '../runtime'

export interface RecognizerEvents {
  /** From 0 to 1. */
  onVolume: (volume: number) => void
  onPartial: (text: string) => void
  onFinal: (text: string) => void
  onSuccess: (text: string) => void
  onError: (error: unknown) => void
  onEnd: () => void
}

/** The phone can't take a listener away: its listeners are added once, and report to the latest recognition. */
let listening: RecognizerEvents | undefined

export const hasRecognizer = () => onPhone && Boolean(plus.speech)

/** Starts the phone's own continuous recognition. */
export function startRecognizer(events: RecognizerEvents) {
  if (!listening) {
    plus.speech.addEventListener('volumeChange', ({ volume }) => listening!.onVolume(volume))
    plus.speech.addEventListener('recognizing', ({ partialResult }) => listening!.onPartial(partialResult ?? ''))
    plus.speech.addEventListener('recognition', ({ result }) => listening!.onFinal(result ?? ''))
    plus.speech.addEventListener('end', () => listening!.onEnd())
  }
  listening = events
  plus.speech.startRecognize({ engine: 'baidu', lang: 'zh-cn', userInterface: false, continue: true, punctuation: true }, events.onSuccess, events.onError)
}

export const stopRecognizer = () => plus.speech.stopRecognize()

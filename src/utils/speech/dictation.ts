/** Speech to text by the phone's own recognizer, one recognition at a time. */
import { mergeTexts } from '@/models/chat/speech/recognition'
import { recordOf, textOf } from '@/models/common/json'
import { hasRecognizer, startRecognizer, stopRecognizer } from '@/platform/speech/recognizer'

type Timer = ReturnType<typeof setTimeout>

const SPEECH_VOLUME = 0.05
/** Results still arrive after the recognizer's end; this is the longest wait for them. */
const SETTLE_LIMIT = 2500

/** When speech was last heard, and when the last results came. */
const last = { heard: 0, final: 0, partial: 0 }
let finishRunning: (() => void) | undefined
let poll: Timer | undefined
let fallback: Timer | undefined

export function startLocalRecognize(): Promise<string> {
  if (!hasRecognizer())
    return Promise.reject(new Error('本地语音识别不可用'))
  finishRunning?.()
  last.heard = last.final = last.partial = Date.now()

  return new Promise((resolve, reject) => {
    const texts = { final: '', partial: '', success: '' }
    let failure = '未识别到语音'
    let deadline: number | undefined
    let settling: Timer | undefined

    function finish() {
      finishRunning = undefined
      clearInterval(poll)
      clearTimeout(fallback)
      clearTimeout(settling)
      const text = mergeTexts(mergeTexts(texts.final.trim(), texts.partial.trim()), texts.success.trim())
      return text ? resolve(text) : reject(new Error(failure))
    }

    function settle(delay: number) {
      clearTimeout(settling)
      if (deadline && finishRunning === finish)
        settling = setTimeout(finish, Math.min(delay, deadline - Date.now()))
    }

    function take(kind: keyof typeof texts, text: string) {
      texts[kind] = text
      last[kind === 'partial' ? kind : 'final'] = Date.now()
      settle(kind === 'partial' ? 700 : 500)
    }

    function onEnd() {
      deadline ??= Date.now() + SETTLE_LIMIT
      settle(700)
    }

    finishRunning = finish
    startRecognizer({
      onVolume: volume => volume > SPEECH_VOLUME && (last.heard = Date.now()),
      onPartial: text => text && take('partial', text),
      onFinal: text => text && take('final', mergeTexts(texts.final, text)),
      onSuccess: text => text && take('success', text),
      onError(error) {
        failure = textOf(error, recordOf(error).message, '本地语音识别失败')
        onEnd()
      },
      onEnd,
    })
  })
}

/** Unless it is to stop at once, the recognizer may finish the sentence first. */
export function stopLocalRecognize(immediate = false) {
  const asked = Date.now()
  clearInterval(poll)
  if (immediate)
    stopNow()
  else
    poll = setInterval(() => hasFinishedSpeaking(asked) && stopNow(), 80)
}

function hasFinishedSpeaking(asked: number): boolean {
  const now = Date.now()
  if (now - asked >= 2000)
    return true
  if (last.final > asked)
    return now - last.final >= 200
  const isBeingRecognized = last.partial > asked && now - last.partial < 300
  return now - asked >= 600 && !isBeingRecognized && !isRecentSpeaking(300)
}

function stopNow() {
  clearInterval(poll)
  clearTimeout(fallback)
  if (!finishRunning)
    return
  fallback = setTimeout(finishRunning, 3000)
  stopRecognizer()
}

export function isRecentSpeaking(ms = 200): boolean {
  return Date.now() - last.heard < ms
}

export function resetVolumeTimestamp() {
  last.heard = 0
}

import type { Answer } from './useAnswer'
import type { Records } from './useRecords'
import type { ChatRow } from '@/models/chat/message'
import { onScopeDispose, ref, watch } from 'vue'
import { ASSISTANT } from '@/models/chat/message'
import { shortened } from '@/models/chat/speech/reading'
import { getSpeakText } from '@/models/chat/speech/spokenText'
import { requests } from '@/models/common/latest'
import { throttle } from '@/models/common/throttle'
import { toast } from '@/platform/dialogs'
import { deviceVoice } from '@/platform/speech/voices'
import { cloudVoice } from '@/utils/speech/cloudVoice'

/** Reads answers aloud, one at a time: at a tap, or each as it comes. */
export function useReadAloud(records: Records, answer: Answer) {
  const autoSpeak = ref(false)
  /** The key of the record that is being read. */
  const playingKey = ref<number>()
  /** The voices in order: each stands in when the one before it fails. */
  const voices = [deviceVoice(), cloudVoice()].flatMap(voice => voice ?? [])
  const newReading = requests()

  async function read({ key, message }: ChatRow) {
    const text = getSpeakText(message)
    if (!text)
      return
    stopVoicePlay()
    const isLatest = newReading()
    playingKey.value = key
    await say(text, isLatest)
    if (isLatest())
      playingKey.value = undefined
  }

  async function say(text: string, isLatest: () => boolean) {
    for (const voice of voices) {
      const isSaid = await voice.say(text).then(() => true, error => console.warn('[vchat] 朗读失败', error?.message))
      if (isSaid || !isLatest())
        return
    }
    toast(shortened(text, 20), { duration: Math.min(5000, Math.max(1500, text.length * 100)) })
  }

  function stopVoicePlay() {
    if (playingKey.value === undefined)
      return
    newReading()
    playingKey.value = undefined
    voices.forEach(voice => voice.stop())
  }

  const togglePlayVoice = throttle((row: ChatRow) => row.key === playingKey.value ? stopVoicePlay() : read(row), 300)

  function setAutoSpeak() {
    autoSpeak.value = !autoSpeak.value
    if (!autoSpeak.value)
      return stopVoicePlay()
    toast('已开启自动播报')
    const newest = records.rows.value.find(({ message }) => message.type === ASSISTANT && getSpeakText(message))
    // An answer that is still arriving is read once it is complete.
    if (newest && !answer.isRunning())
      read(answer.whole(newest))
  }

  answer.onFinished(row => autoSpeak.value && row.message.type === ASSISTANT && read(row))
  // When a record leaves the list, its stop button goes too: reading ends.
  watch(records.rows, rows => rows.some(({ key }) => key === playingKey.value) || stopVoicePlay())
  onScopeDispose(stopVoicePlay)

  return { autoSpeak, playingKey, togglePlayVoice, setAutoSpeak, stopVoicePlay }
}

import type { Bubble } from '@/models/chat/message'
import { onMounted, onScopeDispose, ref } from 'vue'
import { recordOf, textOf } from '@/models/common/json'
import { toast } from '@/platform/dialogs'
import { voiceRecognize } from '@/utils/speech/asr'
import { getCachedVoiceText } from '@/utils/speech/transcripts'

/** Voice messages are transcribed one after another, even when the history holds many. */
let queue = Promise.resolve()

/** The text of a voice message. */
export function useTranscript({ voiceUrl = '', voiceText }: Bubble) {
  const text = ref(voiceText || getCachedVoiceText(voiceUrl))
  const isOpen = ref(Boolean(text.value))
  const isRecognizing = ref(false)
  let isGone = false

  async function recognize(onFailure: (why: string) => void) {
    if (/\.mp3/i.test(voiceUrl))
      return onFailure('该语音格式暂不支持识别')
    isRecognizing.value = true
    try {
      text.value = await voiceRecognize(voiceUrl)
      isOpen.value = true
    }
    catch (error) {
      onFailure(`语音转文字失败：${textOf(recordOf(error).message, '请稍后重试')}`)
    }
    isRecognizing.value = false
  }

  async function autoTranscribe() {
    if (!isGone && !text.value && !isRecognizing.value)
      await recognize(why => console.warn('[vchat]', why))
  }

  async function toggleVoiceText() {
    if (text.value)
      isOpen.value = !isOpen.value
    else if (!isRecognizing.value)
      await recognize(toast)
  }

  onMounted(() => void (queue = queue.then(autoTranscribe)))
  onScopeDispose(() => isGone = true)

  return { text, isOpen, isRecognizing, toggleVoiceText }
}

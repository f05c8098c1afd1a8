import { onScopeDispose, ref } from 'vue'
import { toast } from '@/platform/dialogs'
import { playSound } from '@/platform/player'

/** The one player of all voice bubbles. */
export function useVoicePlayer() {
  const playingVoiceUrl = ref('')
  let stopSound = () => {}

  /** Stops the voice when it is the one that plays. `onReady` gets its length in seconds. */
  function playVoiceMessage(voiceUrl: string, onReady: (seconds: number) => void) {
    const wasPlaying = voiceUrl === playingVoiceUrl.value
    stopVoiceMessage()
    if (wasPlaying)
      return
    playingVoiceUrl.value = voiceUrl
    stopSound = playSound(voiceUrl, { onReady, onEnd: stopVoiceMessage, onError })
  }

  function onError() {
    stopVoiceMessage()
    toast('语音播放失败')
  }

  function stopVoiceMessage() {
    stopSound()
    playingVoiceUrl.value = ''
  }

  onScopeDispose(stopVoiceMessage)

  return { playingVoiceUrl, playVoiceMessage, stopVoiceMessage }
}

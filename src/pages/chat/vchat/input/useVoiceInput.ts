import type { Recorded, Take } from '@/platform/recorder'
import { onScopeDispose, ref } from 'vue'
import { useAssistant } from '@/mixins/chat/vchatMixin'
import { toast } from '@/platform/dialogs'
import { canRecord, mayRecord, startRecording } from '@/platform/recorder'
import { requestPermissions } from '@/store/permissions'

const SETTINGS = { duration: 60_000, format: 'wav', sampleRate: 16_000, numberOfChannels: 1, encodeBitRate: 48_000 } as const
const SHORTEST = 1000
/** An upward slide of more pixels than these cancels. */
export const CANCEL_SLIDE = 50

/** One press of the button. The recorder reports its result late, when the next press may have begun already. */
interface Press {
  take: Take
  since: number
  isDiscarded: boolean
}

/** Hold to talk: a recording is sent when the finger lifts. */
export function useVoiceInput() {
  const { sending, readAloud } = useAssistant()
  const isRecording = ref(false)
  let press: Press | undefined
  let isHeld = false
  let isGone = false

  async function startVoiceRecord() {
    if (press || !sending.canAsk())
      return
    isHeld = true
    readAloud.stopVoicePlay()
    if (!canRecord())
      return toast('当前环境不支持录音')
    if (!mayRecord()) {
      const isGiven = await requestPermissions('RECORD_AUDIO') === 1
      // To answer the system, the finger has left the button, though not every phone may tell. An iPhone asks later.
      const wasAsked = mayRecord()
      if (!isGiven || wasAsked || !isHeld || press)
        return
    }
    try {
      press = { take: startRecording(SETTINGS), since: Date.now(), isDiscarded: false }
    }
    catch (error) {
      console.warn('[vchat] 录音启动失败', error)
      return toast('录音启动失败')
    }
    isRecording.value = true
    sendWhenRecorded(press)
  }

  async function sendWhenRecorded(own: Press) {
    const { tempFilePath: path, duration, fileSize } = await own.take.recorded.catch((): Partial<Recorded> => ({}))
    if (press === own)
      stop()
    if (own.isDiscarded || isGone)
      return
    if (path)
      await sending.sendMessage({ path, duration: (duration || Date.now() - own.since) / 1000, fileSize })
    else
      toast('录音失败，请重试')
  }

  function endVoiceRecord() {
    if (press && Date.now() - press.since < SHORTEST)
      discard('录音时长太短')
    else
      stop()
  }

  function discard(why: string) {
    if (press) {
      press.isDiscarded = true
      toast(why)
    }
    stop()
  }

  function stop() {
    isHeld = false
    press?.take.stop()
    press = undefined
    isRecording.value = false
  }

  onScopeDispose(() => {
    isGone = true
    stop()
  })

  return { isRecording, startVoiceRecord, endVoiceRecord, cancel: () => discard('已取消录音'), close: () => discard('已关闭录音') }
}

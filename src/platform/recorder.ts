import { wavFile } from '@/models/common/wav'
import { onPhone } from './runtime'

export interface RecordSettings {
  /** After so many milliseconds the recorder stops by itself. */
  duration?: number
  /** A browser always gives "wav" with one channel. */
  format?: 'wav' | 'mp3' | 'aac'
  sampleRate?: number
  numberOfChannels?: number
  encodeBitRate?: number
}

export interface Recorded {
  /** Empty when nothing was recorded. */
  tempFilePath: string
  /** Milliseconds; not every phone tells. */
  duration?: number
  fileSize?: number
}

export interface Take {
  stop: () => void
  /** Settles a little after the stop; fails with "record:fail …" when the device does. */
  recorded: Promise<Recorded>
}

const NOTHING: Recorded = { tempFilePath: '' }
/** How long to wait for a result after the stop: a recorder that was stopped before it had begun never reports one. */
const STOP_LIMIT = 3000

export function canRecord(): boolean {
  return onPhone || (typeof MediaRecorder === 'function' && Boolean(navigator.mediaDevices))
}

/** Whether the user lets the app hear. A browser asks by itself. */
export function mayRecord(): boolean {
  return !onPhone || uni.getAppAuthorizeSetting().microphoneAuthorized === 'authorized'
}

/** Starts the microphone; the system asks for its permission by itself. */
export function startRecording(settings: RecordSettings = {}): Take {
  return onPhone ? recordOnPhone(settings) : recordInBrowser(settings)
}

/** Recordings without a result, by age. The phone's one recorder doesn't tell which of them has ended: it is the oldest. */
const unfinished = new Set<(outcome: Recorded | Error) => void>()
let manager: UniNamespace.RecorderManager | undefined

function phoneRecorder() {
  if (!manager) {
    manager = uni.getRecorderManager()
    manager.onStop(result => [...unfinished][0]?.(result))
    manager.onError((error) => {
      const finish = [...unfinished].shift()
      finish?.(new Error(`record:fail ${error?.errMsg}`))
      // Until it is stopped, the runtime takes the recorder for busy and starts no other recording.
      if (finish)
        manager!.stop()
    })
  }
  return manager
}

function recordOnPhone(settings: RecordSettings): Take {
  let finish: (outcome: Recorded | Error) => void
  phoneRecorder().start(settings)
  const recorded = new Promise<Recorded>((resolve, reject) => {
    finish = (outcome) => {
      unfinished.delete(finish)
      return outcome instanceof Error ? reject(outcome) : resolve(outcome)
    }
    unfinished.add(finish)
  })
  function stop() {
    if (!unfinished.has(finish))
      return
    setTimeout(finish, STOP_LIMIT, NOTHING)
    phoneRecorder().stop()
  }
  return { stop, recorded }
}

function recordInBrowser({ duration = 60_000, sampleRate = 16_000 }: RecordSettings): Take {
  let recorder: MediaRecorder | undefined
  let isStopped = false

  function stop() {
    isStopped = true
    if (recorder?.state === 'recording')
      recorder.stop()
  }

  async function listen(stream: MediaStream): Promise<Blob> {
    const limit = setTimeout(stop, duration)
    return new Promise<Blob>((resolve) => {
      if (isStopped)
        return resolve(new Blob())
      recorder = new MediaRecorder(stream)
      recorder.ondataavailable = ({ data }) => resolve(data)
      recorder.start()
    }).finally(() => {
      clearTimeout(limit)
      stream.getTracks().forEach(track => track.stop())
    })
  }

  const recorded = navigator.mediaDevices.getUserMedia({ audio: true })
    .then(listen)
    .then(sound => sound.size ? asWav(sound, sampleRate) : NOTHING)
    .catch(error => Promise.reject(new Error(`record:fail ${error}`)))
  return { stop, recorded }
}

async function asWav(sound: Blob, sampleRate: number): Promise<Recorded> {
  const audio = await new OfflineAudioContext(1, 1, sampleRate).decodeAudioData(await sound.arrayBuffer())
  const file = new Blob([wavFile(audio.getChannelData(0), sampleRate)], { type: 'audio/wav' })
  return { tempFilePath: URL.createObjectURL(file), duration: audio.duration * 1000, fileSize: file.size }
}

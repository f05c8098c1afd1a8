import type { Native } from '../native'
import { estimateSpeakDuration, speechPlatform } from '@/models/chat/speech/reading'
import { sleep } from '@/models/common/throttle'
import { android, ios } from '../native'
import { onPhone } from '../runtime'

/** A speech engine of the device. It says one text at a time. */
export interface Voice {
  /** Completes when the text has been said; fails when the engine can't say it. */
  say: (text: string) => Promise<void>
  stop: () => void
}

const ENGINE_START = 3000
/** An engine that hasn't reported the end this long after the expected time never will. */
const GRACE = 2000

/** Undefined where the device has no engine to rely on. The engine starts with the first text. */
export function deviceVoice(): Voice | undefined {
  if (!onPhone)
    return typeof speechSynthesis === 'undefined' ? undefined : browserVoice()
  const { platform, brand, system } = uni.getSystemInfoSync()
  const kind = speechPlatform({ platform, brand, system, vendor: plus.device.vendor })
  return kind === 'harmony' ? undefined : kind === 'ios' ? iosVoice() : androidVoice()
}

/** The end of the latest text, as the engine reports it or as it is estimated. */
function ending() {
  let finish = () => {}
  const wait = (text: string, grace = GRACE) => new Promise<void>((resolve) => {
    finish = resolve
    setTimeout(resolve, estimateSpeakDuration(text) + grace)
  })
  return { wait, report: () => finish() }
}

function iosVoice(): Voice {
  const { invoke, newObject } = ios()
  const end = ending()
  let synthesizer: Native

  function start() {
    const engine = newObject('AVSpeechSynthesizer')
    invoke(engine, 'setDelegate:', ios().implements('AVSpeechSynthesizerDelegate', { 'speechSynthesizer:didFinishSpeechUtterance:': end.report }))
    return engine
  }

  return {
    async say(text) {
      synthesizer ??= start()
      const utterance = invoke('AVSpeechUtterance', 'speechUtteranceWithString:', text)
      const chinese = invoke('AVSpeechSynthesisVoice', 'voiceWithLanguage:', 'zh-CN')
      if (!synthesizer || !utterance)
        throw new Error('speak:fail no synthesizer')
      invoke(utterance, 'setRate:', 0.6)
      invoke(utterance, 'setPitchMultiplier:', 1)
      invoke(utterance, 'setVolume:', 1)
      if (chinese)
        invoke(utterance, 'setVoice:', chinese)
      invoke(synthesizer, 'speakUtterance:', utterance)
      await end.wait(text)
    },
    stop: () => synthesizer && invoke(synthesizer, 'stopSpeakingAtBoundary:', 0),
  }
}

function androidVoice(): Voice {
  const { invoke, newObject, runtimeMainActivity } = android()
  const [SUCCESS, ERROR, FLUSH, UTTERANCE] = [0, -1, 0, 'tts_utterance']
  const end = ending()
  let engine: Native
  /** Whether the engine reports the end of a text. An engine that has failed to start isn't started again. */
  let started: Promise<boolean> | undefined
  let waitingText: string | undefined

  async function start(): Promise<boolean> {
    const status = await Promise.race([sleep(ENGINE_START), new Promise((onInit) => {
      engine = newObject(
        'android.speech.tts.TextToSpeech',
        runtimeMainActivity(),
        android().implements('android.speech.tts.TextToSpeech$OnInitListener', { onInit }),
      )
    })])
    if (status !== SUCCESS)
      throw new Error('speak:fail the engine has not started')
    invoke(engine, 'setSpeechRate', 1.3)
    return listen()
  }

  function listen(): boolean {
    try {
      const listener = android().implements('android.speech.tts.UtteranceProgressListener', { onStart() {}, onDone: end.report, onError: end.report })
      return Boolean(listener) && invoke(engine, 'setOnUtteranceProgressListener', listener) === SUCCESS
    }
    catch (error) {
      console.warn('[vchat] 无法监听朗读进度', error)
      return false
    }
  }

  function parameters() {
    const bundle = newObject('android.os.Bundle')
    invoke(bundle, 'putString', 'utteranceId', UTTERANCE)
    return bundle
  }

  return {
    async say(text) {
      waitingText = text
      const reportsEnd = await (started ??= start())
      if (waitingText !== text)
        return
      const status = reportsEnd ? invoke(engine, 'speak', text, FLUSH, parameters(), UTTERANCE) : invoke(engine, 'speak', text, FLUSH, null)
      if (status === ERROR)
        throw new Error('speak:fail')
      await end.wait(text, reportsEnd ? GRACE : 0)
    },
    stop() {
      waitingText = undefined
      if (engine)
        invoke(engine, 'stop')
    },
  }
}

function browserVoice(): Voice {
  const chinese = () => speechSynthesis.getVoices().find(({ lang }) => lang.startsWith('zh'))
  // Some browsers load their voices only when they are first asked.
  chinese()
  return {
    say: text => new Promise((resolve, reject) => {
      const fail = () => reject(new Error('speak:fail'))
      const voice = chinese()
      if (!voice)
        return fail()
      speechSynthesis.speak(Object.assign(new SpeechSynthesisUtterance(text), { voice, lang: voice.lang, onend: () => resolve(), onerror: fail }))
    }),
    stop: () => speechSynthesis.cancel(),
  }
}

import type { Voice } from '@/platform/speech/voices'
import { config } from '@/config'
import { shortened } from '@/models/chat/speech/reading'
import { requests } from '@/models/common/latest'
import { buildRoute } from '@/models/common/route'
import { toast } from '@/platform/dialogs'
import { playSound } from '@/platform/player'
import { speechToken } from './token'

const LONGEST_TEXT = 200

const getToken = speechToken(config.baiduTTS)

/** The speech service's synthesis, played as it arrives. */
export function cloudVoice(): Voice {
  const newText = requests()
  let stopSound = () => {}

  async function say(whole: string) {
    const isLatest = newText()
    const tex = shortened(whole, LONGEST_TEXT)
    const tok = await getToken()
    const { apiUrl, cuid } = config.baiduTTS
    if (isLatest())
      await play(buildRoute(apiUrl, { tex, tok, cuid, ctp: 1, lan: 'zh', spd: 8, pit: 5, vol: 5, per: 0, aue: 3 }), Math.max(300 * tex.length, 30_000))
  }

  function play(address: string, patience: number): Promise<void> {
    return new Promise<void>((resolve, reject) => {
      const loading = setTimeout(() => {
        toast('音频加载超时，请重试')
        stopSound()
      }, patience)
      const stopPlayer = playSound(address, {
        onStart: () => clearTimeout(loading),
        onEnd: () => stopSound(),
        onError() {
          reject(new Error('play:fail'))
          stopSound()
        },
      })
      stopSound = () => {
        clearTimeout(loading)
        stopPlayer()
        resolve()
      }
    })
  }

  function stop() {
    newText()
    stopSound()
  }

  return { say, stop }
}

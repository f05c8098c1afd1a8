import { config } from '@/config'
import { throttle } from '@/models/common/throttle'
import { playSound } from '@/platform/player'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { currentRoute } from '../navigation'

const ADDRESS = `${config.staticImgUrl}/tqvoice/bg01.mp3`

let stop: (() => void) | undefined

const ring = throttle(() => play().catch((error) => {
  console.warn('提示音播放失败', error)
  // The saved file may be gone.
  ofPhone.notifySound.remove()
}), 3000)

/** Rings for a message, unless the user is looking at the chat. */
export function playMsgNotifySound() {
  if (store.msgSoundEnabled && currentRoute() !== 'pages/chat/vchat')
    ring()
}

async function play() {
  const path = ofPhone.notifySound.read() || await save().catch(() => '')
  stop?.()
  await new Promise<void>((onEnd, onError) => stop = playSound(path || ADDRESS, { onEnd, onError }))
}

async function save(): Promise<string> {
  const { statusCode, tempFilePath } = await uni.downloadFile({ url: ADDRESS })
  if (statusCode !== 200)
    return ''
  const { savedFilePath } = await uni.saveFile({ tempFilePath })
  ofPhone.notifySound.write(savedFilePath)
  return savedFilePath
}

import { config } from '@/config'
import { sleep } from '@/models/common/throttle'
import { onPhone } from '@/platform/runtime'
import { $storeAccess, store } from '@/store'

let player: ReturnType<typeof newPlayer> | undefined

/** Plays a spoken prompt with a long vibration; where there is none of that name, the general one. */
export async function plauSound(name: string) {
  try {
    player ??= newPlayer()
    player.src = await promptFile(name).catch(() => promptFile('new_msg'))
    await sleep(1000)
    player.play()
    uni.vibrateLong({ fail: () => {} })
  }
  catch (error) {
    console.warn('语音播放异常', error)
  }
}

/** The phone's background player goes on when the screen locks; a browser has none. */
function newPlayer() {
  const context = onPhone ? uni.getBackgroundAudioManager() : uni.createInnerAudioContext()
  context.onError((error: unknown) => console.warn('语音播放异常', error))
  return context
}

/** The prompt's file, downloaded unless the system still has that of an earlier download. */
async function promptFile(name: string): Promise<string> {
  const known = store.voicePath[name]
  if (known && await uni.getFileInfo({ filePath: known }).then(() => true, () => false))
    return known
  const path = name ? `/tqvoice/${name}.wav` : '/bg01.mp3'
  const { statusCode, tempFilePath } = await uni.downloadFile({ url: config.staticImgUrl + path })
  if (statusCode !== 200)
    throw new Error(`语音下载失败 ${statusCode}`)
  $storeAccess('voicePath', { ...store.voicePath, [name]: tempFilePath })
  return tempFilePath
}

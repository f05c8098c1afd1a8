/** Speech to text by the speech service. */
import { config } from '@/config'
import { combinations, formatName } from '@/models/chat/speech/recognition'
import { listOf, recordOf, textOf } from '@/models/common/json'
import { isWebAddress } from '@/models/common/route'
import { readBase64 } from '@/platform/files'
import { speechToken } from './token'
import { cacheVoiceText, getCachedVoiceText } from './transcripts'

/** The service's answer to a format, rate and model that don't go together. */
const WRONG_COMBINATION = 3312

const getAccessToken = speechToken(config.baiduASR)

/** The transcript of a recording, on the device or at a web address. It fails with a text for the user. */
export async function voiceRecognize(address: string): Promise<string> {
  const cached = getCachedVoiceText(address)
  if (cached)
    return cached
  const text = await recognizeFile(isWebAddress(address) ? await downloaded(address) : address)
  cacheVoiceText(address, text)
  return text
}

async function downloaded(url: string): Promise<string> {
  const { statusCode, tempFilePath } = await uni.downloadFile({ url }).catch(() => Promise.reject(new Error('语音下载失败')))
  if (statusCode !== 200 || !tempFilePath)
    throw new Error(`语音下载失败(${statusCode})`)
  return tempFilePath
}

async function recognizeFile(path: string): Promise<string> {
  const { asrUrl: url } = config.baiduASR
  const [token, { base64, size }] = await Promise.all([getAccessToken(), readBase64(path)])
  let failure = `暂不支持识别该音频格式(${formatName(base64)})，支持 wav/amr`
  for (const { format, rate, dev_pid } of combinations(base64, url)) {
    const data = { format, rate, channel: 1, cuid: 'zorbin-app', token, speech: base64, len: size, dev_pid }
    const { err_no, err_msg, result } = recordOf((await uni.request({ url, method: 'POST', header: { 'Content-Type': 'application/json' }, data })).data)
    if (err_no === 0 && listOf(result).length)
      return textOf(listOf(result)[0]).trim() || Promise.reject(new Error('未识别到语音内容(音频可能为空或静音)'))
    failure = textOf(err_msg, '语音识别失败') + (err_no === undefined ? '' : `(${err_no})`)
    if (err_no !== WRONG_COMBINATION)
      break
  }
  throw new Error(failure)
}

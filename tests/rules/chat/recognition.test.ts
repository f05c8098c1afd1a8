import type { RecognizerEvents } from '@/platform/speech/recognizer'
import { Buffer } from 'node:buffer'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { mergeTexts } from '@/models/chat/speech/recognition'
import { wavFile } from '@/models/common/wav'
import { voiceRecognize } from '@/utils/speech/asr'
import { startLocalRecognize, stopLocalRecognize } from '@/utils/speech/dictation'
import { speechToken } from '@/utils/speech/token'

await vi.hoisted(() => import('../fakeUni'))
const device = vi.hoisted(() => ({ file: '', events: {} as RecognizerEvents, stop: vi.fn() }))

vi.mock('@/platform/files', () => ({ readBase64: async () => ({ base64: device.file, size: 1 }) }))
vi.mock('@/platform/speech/recognizer', () => ({ hasRecognizer: () => true, startRecognizer: (events: RecognizerEvents) => device.events = events, stopRecognizer: device.stop }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const wav = (rate: number) => Buffer.from(wavFile(new Float32Array(8), rate))

describe('the speech service', () => {
  it.each([
    ['8 kHz', wav(8000), 3312, ['wav 8000 80001', 'wav 16000 80001'], 'no(3312)'],
    ['44.1 kHz', wav(44_100), 3312, ['wav 16000 80001', 'wav 8000 80001', 'wav 16000 undefined'], 'no(3312)'],
    ['AMR', Buffer.from('#!AMR\n'), 3312, ['amr 16000 80001', 'amr 8000 80001', 'amr 8000 1536', 'amr 8000 undefined'], 'no(3312)'],
    ['a bad recording', wav(16_000), 3301, ['wav 16000 80001'], 'no(3301)'],
    ['silence', wav(16_000), 0, ['wav 16000 80001'], '未识别到语音内容'],
    ['MP3', Buffer.from('ID3abc'), 0, [], '暂不支持识别该音频格式(mp3(ID3))，支持 wav/amr'],
  ])('is asked about %s', async (_, file, err_no, expected, failure) => {
    const tried: string[] = []
    device.file = file.toString('base64')
    Object.assign(uni, { request: async ({ data }: { data?: Record<string, unknown> }) => {
      if (data)
        tried.push(`${data.format} ${data.rate} ${data.dev_pid}`)
      return { data: { access_token: 't', err_no, err_msg: 'no', result: [' '] } }
    } })
    await expect(voiceRecognize('/voice')).rejects.toThrow(failure)
    expect(tried).toEqual(expected)
  })

  it('gives one token until it expires, and is asked again after a refusal', async () => {
    const replies = [{ error_description: '密钥无效' }, { access_token: 'a', expires_in: 60 }, { access_token: 'b' }]
    Object.assign(uni, { request: async () => ({ data: replies.shift() }) })
    const token = speechToken({ apiKey: 'k', secretKey: 's' })
    await expect(token()).rejects.toThrow('密钥无效')
    expect([...await Promise.all([token(), token()]), await token()]).toEqual(['a', 'a', 'a'])
    vi.advanceTimersByTime(60_000)
    expect(await token()).toBe('b')
  })
})

describe('dictation', () => {
  it.each([['ABCD', 'CDEF', 'ABCDEF'], ['CDEF', 'ABCD', 'ABCDEF'], ['AB', 'CD', 'ABCD'], ['', 'A', 'A'], ['AXBY', 'AZBWV', 'AZBWV']])('merges %s and %s', (a, b, merged) => {
    expect(mergeTexts(a, b)).toBe(merged)
  })

  it('lets the sentence end, and takes the results that come after the end', async () => {
    const text = startLocalRecognize()
    stopLocalRecognize()
    vi.advanceTimersByTime(100)
    device.events.onFinal('五斤土豆')
    vi.advanceTimersByTime(190)
    expect(device.stop).not.toHaveBeenCalled()
    vi.advanceTimersByTime(80)
    expect(device.stop).toHaveBeenCalledOnce()
    device.events.onEnd()
    vi.advanceTimersByTime(600)
    device.events.onPartial('土豆和葱')
    vi.advanceTimersByTime(700)
    expect(await text).toBe('五斤土豆和葱')
  })

  it('fails when nothing was heard, also when the recognizer never ends', async () => {
    const failed = expect(startLocalRecognize()).rejects.toThrow('未识别到语音')
    stopLocalRecognize(true)
    vi.advanceTimersByTime(3000)
    await failed
  })
})

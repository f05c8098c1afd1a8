/*
 * Imitates a speech service in three calls. A token comes first: it is kept in the world's set,
 * and the other two calls return an error code without it. Recognition checks the form of a
 * recording and then returns the fixed transcript; synthesis returns generated WAV sound.
 */
import type { Area, OpenAsk } from '../../answer'
import { Buffer } from 'node:buffer'
import { wavFile } from '../../../src/models/common/wav'
import { Bytes } from '../../answer'
import { part } from '../../part'

const RATE = 8000

export const speechOf = part(() => ({
  tokens: new Set<string>(),
  /** The demo can't listen: it hears this in every recording. */
  transcript: '你好，你能帮我做什么？',
}))

function token({ world, data }: OpenAsk) {
  if (data.grant_type !== 'client_credentials' || !data.client_id || !data.client_secret)
    return { error: 'invalid_client', error_description: 'unknown client id' }
  const access_token = `speech-${world.nextId()}`
  speechOf(world).tokens.add(access_token)
  return { access_token, expires_in: 2_592_000 }
}

function recognize({ world, data }: OpenAsk) {
  const { tokens, transcript } = speechOf(world)
  const file = Buffer.from(data.speech ?? '', 'base64')
  if (!tokens.has(data.token))
    return { err_no: 3302, err_msg: 'authentication failed' }
  // `len` counts the decoded bytes, not the base64 text. The minimum of 44, the size of a plain
  // WAV header, also keeps the read at byte 24 below within the buffer; a missing recording has 0
  // bytes and ends here.
  if (!data.cuid || data.channel !== 1 || file.length < 44 || data.len !== file.length)
    return { err_no: 3300, err_msg: 'parameter error' }
  // A plain WAV header holds the sample rate at byte 24, low byte first.
  if (data.format !== 'wav' || data.rate !== file.readUInt32LE(24))
    return { err_no: 3312, err_msg: 'format or rate invalid' }
  return { err_no: 0, err_msg: 'success.', result: [transcript] }
}

function synthesize({ world, data }: OpenAsk) {
  return speechOf(world).tokens.has(data.tok) && data.tex ? humming(data.tex) : { err_no: 502, err_msg: 'token or text invalid' }
}

/** The demo can't speak: it hums a soft note for each character. */
export function humming(text: string): Bytes {
  // 1600 samples, a fifth of a second, for each character: two characters last 0.4 seconds.
  const note = RATE / 5
  const samples = Float32Array.from({ length: text.length * note }, (_, n) => {
    // `charCodeAt` drops the fraction, so sample 1700 belongs to character 1. An 'a' has code 97,
    // and 97 % 8 = 1 gives 250 Hz; the range is 220 to 430.
    const pitch = 220 + text.charCodeAt(n / note) % 8 * 30
    // The first sine swells and fades within the note, so each starts from silence and joins the
    // last without a click.
    return 0.1 * Math.sin(Math.PI * (n % note) / note) * Math.sin(2 * Math.PI * pitch * n / RATE)
  })
  return new Bytes('audio/wav', Buffer.from(wavFile(samples, RATE)))
}

/** The cloud speech service. */
export const speech: Area = {
  services: {
    speechToken: { at: 'POST /speech/oauth/2.0/token', answer: token },
    speechRecognition: { at: 'POST /speech/pro_api', answer: recognize },
    speechSynthesis: { at: 'GET /speech/text2audio', answer: synthesize },
  },
}

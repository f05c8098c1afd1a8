import type { ConnectNim, Nim } from './provider'
import type { NimMessageRecord } from '@/models/message/nimMessage'
import { getUuid } from '@/models/common/texts'
import { SEND_FAILED } from '@/models/message/nimMessage'
import { dialDemo, uploadToDemo } from '../demoLine'
import { NimError } from './provider'

function fail(error: { message?: string, errMsg?: string }, msg?: NimMessageRecord): never {
  throw new NimError(error.message ?? error.errMsg ?? '', msg)
}

/** Plays the service over a websocket to the demo backend. Its calls ring and are answered, but carry nothing. */
export const connectDemoNim: ConnectNim = async (token, onEvent, onLost) => {
  const line = dialDemo('/demo/nim', onEvent, onLost)
  const call = <Result = void>(name: string, data?: object) => line.call<Result>(name, data).catch(fail)

  await line.opened.catch(fail)
  const account = await line.call<string>('login', { token }).catch((error) => {
    line.hangUp()
    return fail(error)
  })

  const send: Nim['send'] = async (sessionId, content, ext) => {
    const payload = 'path' in content ? { type: content.type, attach: { url: await uploadToDemo(content.path).catch(fail) } } : content
    const message = { ...payload, idClient: getUuid(), from: account, time: Date.now(), sessionId, ext: JSON.stringify(ext) }
    return line.call<NimMessageRecord>('send', message).catch(error => fail(error, content.type === 'text' ? { ...message, status: SEND_FAILED } : undefined))
  }

  return {
    send,
    resend: msg => call('send', msg),
    history: sessionId => call('history', { sessionId }),
    markRead: sessionId => call('markRead', { sessionId }),
    deleteSession: sessionId => call('deleteSession', { sessionId }),
    blacklist: () => call('blacklist'),
    setBlocked: (account, blocked) => call('setBlocked', { account, blocked }),
    report: (account, report) => call('report', { account, ...report }),
    callAndInvite: invitation => call('callAndInvite', invitation),
    joinAndAccept: (channelId, fromAccid, requestId) => call('joinAndAccept', { channelId, fromAccid, requestId }),
    rejectInvite: (channelId, fromAccid, requestId) => call('rejectInvite', { channelId, fromAccid, requestId }),
    createEngine: () => ({
      joinChannel: (name, userID) => call('joinChannel', { name, userID }),
      destroy: () => void line.call('leaveChannel').catch(error => console.warn('[nim] 挂断失败', error)),
      set: () => {},
    }),
    close: line.hangUp,
  }
}

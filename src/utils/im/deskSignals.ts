import type { DeskCard, RatingOption } from '@/models/chat/message'
import type { Json } from '@/models/common/json'
import { recordOf, textOf } from '@/models/common/json'
import { sendCustom } from './sending'
import { timUtil } from './timUtil'

/** A signal reaches the desk only while that is online. */
async function signal(name: string, src: string, members: object = {}, onlineUserOnly = true) {
  if (timUtil.getChatMode() === 'c2c')
    throw new Error(`当前为 c2c 聊天模式，Desk 信令不可用: ${name}`)
  await sendCustom({ customerServicePlugin: 0, src, ...members }, undefined, { onlineUserOnly })
}

/** Tells the desk that the user is there, once for each log-in and session. */
export async function activateSession({ language = '', clientCustomData = '' } = {}) {
  if (timUtil.sessionActivated && timUtil.getChatMode() === 'desk')
    return
  await signal('activateSession', '7', { triggeredContent: { language, clientCustomData } })
  timUtil.sessionActivated = true
}

export function transferToHuman({ description, groupId, specificMemberList }: { description?: string, groupId?: number, specificMemberList?: string[] } = {}) {
  return signal('transferToHuman', '39', { description: description || '用户主动转人工', groupId, specificMemberList })
}

/** Answers the desk's question whether to hand over; takes that question or its content. */
export function confirmTransfer(question: Json) {
  const { sessionId, skillGroupId, transferConfirmTips, waitingQueueLength, transferConfirmId } = recordOf(question.content ?? question)
  const content = {
    sessionId: textOf(sessionId),
    skillGroupId,
    transferConfirmTips: textOf(transferConfirmTips),
    waitingQueueLength,
    transferConfirmId: transferConfirmId ?? '',
  }
  return signal('confirmTransfer', '45', { content, status: 1 })
}

export function endHumanService() {
  return signal('endHumanService', '27')
}

export function requestRating() {
  return signal('requestRating', '24')
}

export function submitRating({ id, content }: RatingOption, sessionId = '') {
  return signal('submitRating', '10', { menuSelected: { id, content, sessionId } })
}

export function triggerTask({ taskId, taskType, env, variables }: { taskId: number | string, taskType?: number, env?: string, variables?: Json }) {
  return signal('triggerTask', '34', { taskId, taskType, env, variables })
}

export function sendClientEvent(event = 'sessionPageHeartbeat') {
  return signal('sendClientEvent', '44', { userClientEvent: { event } })
}

export function sendCard(card: Partial<DeskCard>, { taskTrigger, sessionLevelVariables }: Json = {}) {
  const { header = '', desc = '', pic = '', url = '', customField = [] } = card
  return signal('sendCard', '22', { content: { header, desc, pic, url, customField }, taskTrigger, sessionLevelVariables }, false)
}

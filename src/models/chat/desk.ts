import type { ChatPush } from './wire/contract'

export const DESK_STATES = ['robot', 'queuing', 'human', 'ended'] as const
export type DeskState = typeof DESK_STATES[number]

export const SESSION_ENDED = '会话已结束，发送消息将开始新会话'

const SEAT_STATES = new Map<unknown, DeskState>([['queuing', 'queuing'], ['inSeat', 'human'], ['outSeat', 'robot']])

/** `queuingCount` is -1 while the place in the queue is unknown. */
export function deskSessionText(state: DeskState, queuingCount: number): string {
  const queuing = queuingCount >= 0 ? `排队中（第 ${queuingCount} 位）` : '排队中，请稍候'
  return { robot: '', queuing, human: '人工客服服务中', ended: SESSION_ENDED }[state]
}

export function announcesHuman(text: string): boolean {
  return text.includes('转接人工成功') || text.includes('转接人工客服')
}

/** The state once a person has taken over; an ended session stays ended. */
export function handedOver(state: DeskState): DeskState {
  return state === 'ended' ? state : 'human'
}

/** The desk's state after a push: first by who wrote it, then by what it signals. */
export function deskStateAfter(before: DeskState, push: ChatPush): DeskState {
  const state = stateBySender(before, push)
  const { type, data: { status } } = push
  if (type === 'sessionEnd')
    return 'ended'
  if (type === 'botStatus' && status === 'inBot' && state === 'ended')
    return 'robot'
  return (type === 'seatStatus' && SEAT_STATES.get(status)) || state
}

/** Whether a person writes, or is announced. */
export function tellsOfPerson({ role, messageType, content }: ChatPush): boolean {
  return role === 'seat' || messageType === 'connectingToAgent' || messageType === 'connectedToAgent' || announcesHuman(content)
}

function stateBySender(state: DeskState, push: ChatPush): DeskState {
  const { type, role, messageType, answersFormer } = push
  if (tellsOfPerson(push))
    return handedOver(state)
  const isBotAnswer = (type === 'content' || type === 'stream') && !role && !messageType && !answersFormer
  return state === 'human' && isBotAnswer ? 'robot' : state
}

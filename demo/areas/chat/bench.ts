import type { World } from '../../world'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { mailboxOf } from './mailbox'
import { agentOf } from './world'

export const LAST_WORDS = '就这些了'

const paragraph = (n: number) => `**第${n}条建议：**黄心土豆耐存放，可以一次多备一些。\n\n- 叶菜当天用完\n- 鲜肉冷藏不过夜`

/** For measuring: a conversation of 200 records, in which the next answer is a long one. */
export function fillChatForBench(world: World, userCode: string, conversationId: string) {
  const mailbox = mailboxOf(world, userCode)
  const customData = JSON.stringify({ conversationId })
  for (let n = 1; n <= 100; n++) {
    mailbox.keep('out', ImType.Text, { text: `第${n}个问题` }, customData)
    mailbox.keep('in', ImType.Text, { text: paragraph(n) }, customData)
  }
  agentOf(world).pace.first = 3000
  agentOf(world).script = [...Array.from({ length: 25 }, (_, n) => paragraph(n + 1)), LAST_WORDS].join('\n\n')
}

import type { ChatMessage } from '@/models/chat/message'
import type { ImMessage } from '@/models/chat/wire/imMessage'
import { expect, it } from 'vitest'
import { imMessages, rowMessage } from '@/models/chat/history'
import { ASSISTANT } from '@/models/chat/message'
import { readableSoFar } from '@/models/chat/reply/cardMarkup'
import { liveAnswer } from '@/models/chat/reply/detectors'
import { markdownParts } from '@/models/chat/reply/markdown'
import { filterMarkdown } from '@/models/chat/reply/plainText'
import { ImType } from '@/models/chat/wire/imMessage'
import { answerTo } from '../../../demo/areas/chat/agent'
import { questionOf } from '../../../demo/areas/chat/world'
import { createWorld } from '../../../demo/world'

/** A record in a few words: its texts, and its cards with their data. */
function shown(message: ChatMessage): string[] {
  if (message.type !== ASSISTANT)
    return [`${message.type}${'isNew' in message && message.isNew ? ' live' : ''}`]
  if (!message.blocks?.length)
    return [message.content || `pictures ${message.imageUrlList}`]
  return message.blocks.map(block => block.type === 'text' ? block.content : `${block.componentType} ${JSON.stringify(block.data)} ${block.keyword}`.trim())
}

it.each([
  ['前<card a="b">{"type":"productList","KeyWord":"葱","data":[1,2]}</card>后', ['前', 'product_list [1,2] 葱', '后']],
  ['<card>{"type":"orderList","productList":[1]}</card><card>{坏</card>', ['product_list [1]', '<card>{坏</card>']],
  ['看<card>{坏</card>', ['看<card>{坏</card>']],
  ['<card>{"type":"new","data":{"records":[1]}}</card>', ['product_list [1]']],
  ['{"type":"new","data":[1],"desc":" 说明 "}', ['说明']],
  ['{"type":"orderDetail","data":[{"a":1},{"a":2}]}', ['orderDetail {"a":1}']],
  ['{"type":"productList","data":[]}', ['抱歉，这条消息内容暂时无法展示']],
  ['前 {"type":"cart","data":{"a":"}\\元"},"msg":"好了"} 后', ['cart_result {"a":"}元"}', '好了', '前\n\n后']],
  ['选 {大份} 吧', ['选 {大份} 吧']],
  ['data: {"content":"一"}\n\ndata: {"content":"二"}', ['一二']],
  ['{"imageUrls":" `a.jpg`,,b.jpg"}', ['pictures a.jpg,b.jpg']],
  ['<card action="openPay">{}</card>', ['payOrder live']],
  ['明白了，以后用 openPay', ['明白了，以后用 openPay']],
  ['下单时间在订单详情里', ['下单时间在订单详情里']],
  ['好的```json\n{"openpage":{"path":"/pages/cart/cart"}}\n```', ['openPage']],
])('reads the answer %j', (text, expected) => {
  expect(shown(liveAnswer(text, true))).toEqual(expected)
})

it('the demo\'s agent sends every kind of card', () => {
  const world = createWorld()
  const buyer = world.users.find(({ info }) => info.mobile === '13800000002')!
  const kinds = {
    有土豆吗: 'product_list',
    更多土豆: 'product_more_list',
    帮我推荐商品: 'recommend_list',
    把鸡蛋加入购物车: 'cart_result',
    查询我的购物车商品: 'cart_list',
    查询我的订单: 'order_list',
    订单详情: 'orderDetail',
    查询物流信息: 'orderDetail {',
    查看待支付订单: 'payOrder live',
    申请售后服务: 'after_sale {',
    查看最新订单售后的进度: 'after_sale_list',
    客服电话: 'contactService live',
    我的优惠券: 'openPage',
    土豆的图片: 'pictures pictures/',
  }
  for (const [content, kind] of Object.entries(kinds))
    expect(shown(liveAnswer(answerTo(world, questionOf(buyer, { content, relationCode: 'R0001' })), true)).join(), content).toContain(kind)
})

it.each([['前<ca', '前'], ['前<card>{"a":', '前'], ['前<card>{}</card>后', '前后'], [' {"type":"ca', '']])('of the growing %j, %j shows', (text, expected) => {
  expect(readableSoFar(text)).toBe(expected)
})

it.each([
  ['**价格：**5元', '<strong>价格：</strong>5元'],
  ['500g*20袋*2，3~5斤或6~8斤', '500g*20袋*2，3~5斤或6~8斤'],
  ['3. 葱', '<ol style="margin:0;padding-left:1.6em;contain:style;" start="3"><li style="margin:2px 0;counter-set:list-item 3">葱</li></ol>'],
  ['<img src=x onerror=alert(1)>', '&lt;img src=x onerror=alert(1)&gt;'],
])('sets %j', (text, expected) => {
  expect(markdownParts(text)).toEqual([expected])
})

it('a copied text keeps only its words', () => {
  expect(filterMarkdown('- 08:00 - 12:00\n* * *\n- 5 * 3 * 2 + 1')).toBe('08:00 - 12:00\n5 * 3 * 2 + 1')
  expect(filterMarkdown('## 菜单\n\n- **土豆**，[看看](https://a.example)![图](a.jpg)\n1. `葱`')).toBe('菜单\n土豆，看看\n葱')
})

function message(type: string, payload: ImMessage['payload'], custom: object = { conversationId: 'c1' }, flow: ImMessage['flow'] = 'in'): ImMessage {
  return { ID: 'm', type, payload, cloudCustomData: JSON.stringify(custom), flow, conversationType: 'C2C', from: '', to: '' }
}

it('the history keeps what IM holds of this conversation, newest first, and none of it acts by itself', () => {
  const custom = (record: object) => message(ImType.Custom, { data: JSON.stringify(record) })
  const pictures = ['a.jpg', 'b.jpg']
  expect(imMessages([
    message(ImType.Text, { text: '别处' }, { customConversationId: 'c2', conversationId: 'c1' }),
    message(ImType.Text, { text: '无主' }, {}),
    // The same question, twice.
    ...[...pictures, ...pictures].map(imageUrl => message(ImType.Image, { imageInfoArray: [{ imageUrl }] }, { ConversationId: 'c1', content: '烂了', pictures }, 'out')),
    message(ImType.Custom, { data: '{"vchat":1,"kind":"chat","fileList":[{"name":"报价单.xlsx"}]}' }, undefined, 'out'),
    message(ImType.Audio, { url: 'a.mp3', second: 5000 }),
    message(ImType.Stream, { markdown: 'openPay' }),
    custom({ vchat: 1, kind: 'chunk', content: 'open' }),
    custom({ vchat: 1, kind: 'end', content: { action: 'openPay' } }),
    custom({ type: 'orderList', success: false, data: [1] }),
    custom({ customerServicePlugin: 0, src: '9', menuContent: { head: '评价', menuSelected: { id: 2 } } }),
  ], 'c1')).toMatchObject([
    { type: 'rating', cardData: { head: '评价', selectedId: 2 } },
    { blocks: [{ componentType: 'order_list' }] },
    { type: 'payOrder', isNew: false },
    { type: ASSISTANT, voiceDuration: 5 },
    { type: 'user', fileName: '报价单.xlsx' },
    { type: 'user', content: '', imageUrlList: ['b.jpg'] },
    { type: 'user', content: '烂了', imageUrlList: ['a.jpg'] },
    { type: 'user', content: '', imageUrlList: ['b.jpg'] },
    { type: 'user', content: '烂了', imageUrlList: ['a.jpg'] },
  ])
})

it('a document that went with pictures shows once after them, wherever a page of the history ends', () => {
  const question = { conversationId: 'c1', pictures: ['a', 'b', 'c'], fileList: [{ name: '报价单.xlsx' }] }
  const ask = () => question.pictures.map(imageUrl => message(ImType.Image, { imageInfoArray: [{ imageUrl }] }, question, 'out'))
  const answer = message(ImType.Text, { text: '收到了' })
  const elsewhere = message(ImType.Text, { text: '别处' }, { conversationId: 'c2' })
  const sent = (page: ImMessage[]) => imMessages(page, 'c1').flatMap(each => each.type === 'user' ? [each.fileName ?? each.imageUrlList![0]] : [])
  const whole = ['报价单.xlsx', 'c', 'b', 'a']
  for (const [history, expected] of [[[...ask(), answer], whole], [[...ask(), elsewhere], whole], [[...ask(), ...ask(), answer], [...whole, ...whole]]] as const) {
    for (let end = 0; end < history.length; end++)
      expect([...sent(history.slice(end)), ...sent(history.slice(0, end))], `a page ends after ${end} of ${history.length}`).toEqual(expected)
  }
  // A person may write while the pictures are being sent.
  expect(sent(ask().flatMap(part => [part, answer]))).toEqual(whole)
})

it.each([
  [{ type: 'USER', content: 'null', imageUrls: '["a.jpg"]' }, { type: 'user', content: 'null', imageUrlList: ['a.jpg'] }],
  [{ type: 'USER', content: 'openPay' }, { type: 'user' }],
  [{ type: 'USER', content: JSON.stringify('{"text":"你好"}') }, { content: '你好' }],
  [{ content: 'keyword: "葱"', data: '{"type":"product","data":[1]}' }, { blocks: [{ componentType: 'product_list', keyword: '葱' }] }],
])('reads the stored row %j', (row, expected) => {
  expect(rowMessage({ id: 1, ...row })).toMatchObject(expected)
})

import type { Answers, Area } from '../../answer'
import { Bytes, need } from '../../answer'
import { barPicture, qrPicture } from './codes'
import { codesAtHand } from './scanning'

const QUESTIONS: Record<string, [question: string, answer: string][]> = {
  下单配送: [
    ['今天下单，什么时候送到？', '<p>当天下单，<b>次日清晨</b>送达，具体时段可在确认订单时选择。</p>'],
    ['商品缺货怎么办？', '<p>我们按您下单时选择的方式处理：</p><ul><li>电话与您沟通</li><li>缺货商品退款，其余照常配送</li></ul>'],
    ['可以取消订单吗？', '<p>下单后两小时内可在“我的订单”中取消，货款原路退回。</p>'],
  ],
  支付余额: [
    ['如何给账户充值？', '<p>主店铺在“我的 - 账户余额”中点击<b>充值</b>，使用微信支付即可。</p>'],
    ['忘记支付密码怎么办？', '<p>请主店铺在“账户余额 - 设置密码”中重新设置。</p>'],
  ],
  售后退款: [
    ['商品有质量问题怎么办？', '<p>请在收货后<b>三天内</b>于订单详情中申请售后，并上传商品照片。</p>'],
    ['什么是多退少补？', '<p>称重商品按实际重量结算：少于下单重量的退回差额，多出的随下一笔订单补缴。</p>'],
  ],
}

const open: Answers = {
  faq_category({ data }) {
    need(data, 'appId', 'status')
    return Object.keys(QUESTIONS).map((name, n) => ({ id: n + 1, name }))
  },
  faq_question({ data }) {
    need(data, 'appId', 'categoryId')
    const questions = Object.values(QUESTIONS)[data.categoryId - 1] ?? []
    return questions.map(([questionContent, answerContent], n) => ({ id: data.categoryId * 100 + n, questionContent, answerContent }))
  },
}

const answers: Answers = {
  getUserBarCode({ world, user }) {
    const code = user.info.mobile.slice(-8) + String(world.nextId()).padStart(8, '0').slice(-8)
    const bars = barPicture(code).toString('base64')
    return { userHideBarCode: bars, userBarCode: bars, userQrCode: qrPicture(code).toString('base64') }
  },
  generateQrCodeByRoleCode({ world, data, headers }) {
    need(data, 'roleCode', 'path')
    const path = `/codes/exclusive-${data.roleCode}.bmp`
    world.files.set(path, new Bytes('image/bmp', qrPicture(`${data.path}?roleCode=${data.roleCode}`)))
    return { qrCodeUrl: `http://${headers.host}${path}` }
  },
}

export const help: Area = { open, answers, services: { codesAtHand } }

/*
 * Builds a supplier's notices and serves the platform's rules. Notices are not stored: each call
 * derives them from after-sale cases, cancelled orders, statements and duties, then sorts them by
 * time. The home page takes the first few of the same list, and the message page filters and pages
 * it.
 */
import type { Answers } from '../../answer'
import type { World } from '../../world'
import { yuanText } from '../../../src/models/common/money'
import { NoticeSource, RuleForm } from '../../../src/models/supplier/admin/notices'
import { need, paged } from '../../answer'
import { isWithin } from '../../clock'
import { supplierOf } from '../supplier/world'
import { casesOfSupplier, dutiesOf } from '../supplierAfterSale/world'
import { statementsOf } from '../supplierFinance/world'
import { byOrder, paidLines } from '../supplierOrders/world'

const TERMS = `
<h3>一、备货与交货</h3><p>供应商应在所选波次的截止时间前，将贴好标签的商品送到仓库并扫码交货。</p>
<h3>二、缺货</h3><p>不能足量供货的，应在<b>当晚 23:00 前</b>上报缺货数量和原因。</p>
<h3>三、售后</h3><p>缺货售后应在 30 分钟内处理；对责任划分有异议的，可在 3 天内申诉。</p>`

/**
 * The position is the rule type less one, so the order matters and new rules belong at the end.
 */
const RULES = [
  { title: '供应商履约条款（现行版）', termsType: RuleForm.Text, ruleContent: TERMS },
  { title: '接驳收费标准（现行版）', termsType: RuleForm.Pictures, ruleUrl: 'pictures/delivery-truck.svg,pictures/receipt.svg' },
]

/** All that has happened to a supplier, the latest first. */
export function noticesOf(world: World, supplierId: number) {
  const notice = (sourceType: NoticeSource, promptTime: number, promptDesc: string) => ({ sourceType, promptTime, promptDesc })
  // Lines are grouped by order first, so a cancelled order with several lines brings one notice.
  const cancelled = byOrder(paidLines(world, supplierId)).map(({ order }) => order).filter(order => order.cancelTime)
  return [
    ...casesOfSupplier(world, supplierId).map(({ createTime, order, line }) => notice(NoticeSource.AfterSale, createTime, `${order.relationName}对${line.goods.productName}发起了售后`)),
    ...cancelled.map(order => notice(NoticeSource.Cancellation, order.cancelTime!, `订单${order.bookCode}已取消，请勿备货`)),
    ...statementsOf(world).filter(each => each.supplierId === supplierId).map(({ id, createTime }) => notice(NoticeSource.Statement, createTime, `账单${id}已生成，请及时确认`)),
    ...dutiesOf(world, supplierId).map(({ createTime, of, deductAmount }) => notice(NoticeSource.Fine, createTime, `订单${of.order.bookCode}产生责任金额${yuanText(deductAmount)}元`)),
  ].sort((a, b) => b.promptTime - a.promptTime)
}

export const noticeAnswers: Answers = {
  supplierPromptMsgList(ask) {
    need(ask.data.search, 'selectSource')
    const { sourceType, startPromptTime, endPromptTime } = ask.data.search
    const notices = noticesOf(ask.world, supplierOf(ask).id)
    // Without a sourceType all kinds pass. The time range applies as well, and paging comes after
    // both filters.
    return paged(notices.filter(each => (!sourceType || each.sourceType === sourceType) && isWithin(each.promptTime, startPromptTime, endPromptTime)), ask.data)
  },
  // Type 1 gives the text rule and type 2 the pictures. Any other type gives null instead of a
  // refusal.
  platformRule_findOnlyByRuleType: ({ data }) => RULES[data.ruleType - 1] ?? null,
}

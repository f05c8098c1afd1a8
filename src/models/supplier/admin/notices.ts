import type { Choice } from '../../common/choices'
import type { Time } from '../../common/dates'

export enum NoticeSource {
  AfterSale = 1,
  Cancellation = 2,
  Statement = 3,
  PrintCancelled = 4,
  Fine = 5,
}

export interface Notice {
  promptDesc: string
  promptTime?: Time
}

export const noticeSources = [
  { label: '售后订单', value: NoticeSource.AfterSale },
  { label: '取消订单', value: NoticeSource.Cancellation },
  { label: '账单生成', value: NoticeSource.Statement },
  { label: '打印被取消', value: NoticeSource.PrintCancelled },
  { label: '责任罚款', value: NoticeSource.Fine },
]

export const ruleTypes: Choice<number>[] = [
  { label: '供应商履约条款', value: 1 },
  { label: '接驳收费标准', value: 2 },
]

export enum RuleForm {
  Text = 1,
  Pictures = 2,
}

export interface PlatformRule {
  title: string
  termsType: number
  /** HTML. */
  ruleContent?: string | null
  /** Pictures, with commas between. */
  ruleUrl?: string | null
}

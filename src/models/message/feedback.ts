import type { Code } from '../common/codes'

export const IssueType = { Complaint: '1', Suggestion: '2', Problem: '3' } as const
export type IssueCode = typeof IssueType[keyof typeof IssueType]

export interface HelpArticle {
  id: number
  problemTitle: string
  /** Markup. */
  problemContent?: string | null
}

export interface FeedbackRecord {
  id: number
  issueType: Code
  problemDescription?: string | null
  /** Addresses with commas between them. */
  problemImage?: string | null
  createTime?: string | null
  /** 1: the platform has replied. */
  replyStatus?: Code | null
  replyTime?: string | null
  platformReply?: string | null
}

interface FeedbackKind {
  title: string
  /** The word for this kind of feedback, used in labels. */
  noun: string
  intro: string
  /** Milliseconds from the success message to the opening of the records. */
  pause: number
}

export const FEEDBACK_KINDS: Record<IssueCode, FeedbackKind> = {
  [IssueType.Complaint]: {
    title: '我要投诉',
    noun: '投诉',
    intro: '欢迎您对我们的平台进行监督，平台有任何使您感到不愉快的可以反馈给我们，以便我们提供更好的服务！',
    pause: 1000,
  },
  [IssueType.Suggestion]: {
    title: '意见建议',
    noun: '建议',
    intro: '欢迎您对我们的产品提出宝贵的建议或问题，以便我们提供更好的服务!',
    pause: 2000,
  },
  [IssueType.Problem]: {
    title: '异常反馈',
    noun: '反馈',
    intro: '如您在使用平台过程中体验不好，遇到问题，可以给我们反馈，我们将竭诚为您服务，以便提升平台的服务能力!',
    pause: 2000,
  },
}

/** A problem report needs its type and no words; the others need words. */
export function feedbackRefusal(issueType: IssueCode, form: { problemType?: string, problemDescription: string }): string | false {
  if (issueType === IssueType.Problem)
    return !form.problemType && '请选择反馈的问题'
  return form.problemDescription.trim().length < 5 && `请输入${FEEDBACK_KINDS[issueType].noun}内容最少5个字`
}

export function feedbackTime({ issueType, createTime }: FeedbackRecord): string {
  const kind: FeedbackKind | undefined = FEEDBACK_KINDS[issueType as IssueCode]
  return `${kind ? `${kind.noun}时间：` : ''}${createTime ?? ''}`
}

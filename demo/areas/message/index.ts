import type { Area } from '../../answer'
import { feedbackAnswers } from './feedback'
import { helpOrderAnswers } from './helpOrder'
import { noticeAnswers } from './notices'

/** Notices, feedback, and the people whom a buyer can write to. */
export const message: Area = {
  answers: { ...noticeAnswers, ...feedbackAnswers, ...helpOrderAnswers },
}

import type { Area } from '../../answer'
import { adviserSocket } from './adviser'
import { feedbackAnswers } from './feedback'
import { helpOrderAnswers } from './helpOrder'
import { nimSocket } from './nim'
import { noticeAnswers } from './notices'

/** Notices, feedback, and the people whom a buyer can write to. */
export const message: Area = {
  answers: { ...noticeAnswers, ...feedbackAnswers, ...helpOrderAnswers },
  sockets: { '/demo/adviser': adviserSocket, '/demo/nim': nimSocket },
}

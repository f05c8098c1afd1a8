import type { Area } from '../../answer'
import { answers } from './answers'
import { blacklistAnswers } from './blacklist'
import { hourAnswers } from './hours'
import { memberAnswers } from './members'

export const supplier: Area = { answers: { ...answers, ...memberAnswers, ...hourAnswers, ...blacklistAnswers } }

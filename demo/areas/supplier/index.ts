import type { Area } from '../../answer'
import { answers } from './answers'
import { applications } from './applications'
import { blacklistAnswers } from './blacklist'
import { hourAnswers } from './hours'
import { memberAnswers } from './members'

export const supplier: Area = { answers: { ...answers, ...applications, ...memberAnswers, ...hourAnswers, ...blacklistAnswers } }

import type { Area } from '../../answer'
import { balanceAnswers } from './balance'
import { entryAnswers } from './entries'
import { exportSpending, findExpenditureMoney } from './spending'

export const wallet: Area = {
  answers: { ...balanceAnswers, ...entryAnswers, findExpenditureMoney },
  services: { exportSpending: { at: 'GET /dorvshop/expenditure/exportExpenditureDeTails', answer: exportSpending } },
}

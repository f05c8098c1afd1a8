import type { Answers, Area } from '../../answer'
import { need } from '../../answer'
import { balanceOf, walletOf } from './accounts'
import { services } from './cashier'

const answers: Answers = {
  getRestAccount({ world, data }) {
    need(data, 'restaurantCode')
    const { balance, status } = balanceOf(world, String(data.restaurantCode))
    return { balance, status }
  },
  myWallet: ({ world, user }) => ({ balanceMoney: walletOf(world, user.info.userCode).balance }),
}

export const payment: Area = { answers, services }

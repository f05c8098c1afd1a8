import type { World } from '../../world'
import { FROZEN } from '../../../src/models/order/payment'
import { Refusal } from '../../answer'
import { DAY } from '../../clock'
import { part } from '../../part'

/** The password of every balance that has one. */
export const PAY_PASSWORD = '888888'
/** Fewer points than these pay nothing. */
export const MIN_POINTS = 50

export interface Movement {
  id: number
  /** "充值", "消费", "退款", "签到" … */
  kind: string
  /** Below 0 when money or points were spent. */
  amount: number
  /** The balance after the movement. */
  balance: number
  createTime: number
  bookCode?: string
}

/** Money in fen, or points. */
export interface Account {
  balance: number
  /** 1 usable, 2 frozen. */
  status: number
  password?: string
  /** The latest first. */
  movements: Movement[]
}

const accountsOf = part(() => new Map<string, Account>())

/** The prepaid balance of a shop or unit. The second unit's is frozen. */
export function balanceOf(world: World, relationCode: string): Account {
  const account = accountOf(world, `balance ${relationCode}`, ['R0001', '101', '102'].includes(relationCode) ? [['充值', 200000], ['消费', -46280], ['消费', -25720]] : [])
  return relationCode === '102' ? Object.assign(account, { status: FROZEN }) : account
}

export function pointsOf(world: World, userCode: string): Account {
  return accountOf(world, `points ${userCode}`, [['下单奖励', 775], ['充值', 790], ['积分换商品', -300], ['签到', 5], ['签到', 10]])
}

/** Refunds go to the wallet, and group purchases can be paid from it. */
export function walletOf(world: World, userCode: string): Account {
  return accountOf(world, `wallet ${userCode}`, [['退款', 3600]])
}

/** Adds to an account or takes from it; refuses to take more than there is. */
export function move(world: World, account: Account, movement: Pick<Movement, 'kind' | 'amount' | 'bookCode'>, createTime = world.now()) {
  if (account.balance + movement.amount < 0)
    throw new Refusal('余额不足')
  account.balance += movement.amount
  account.movements.unshift({ ...movement, id: world.nextId(), balance: account.balance, createTime })
}

/** Refuses a payment without the right password or enough money. */
export function checkBalance({ status, password, balance }: Account, given: unknown, amount: number) {
  if (status === FROZEN)
    throw new Refusal('账户已冻结')
  if (!password)
    throw new Refusal('请先设置支付密码')
  if (given !== password)
    throw new Refusal('支付密码错误')
  if (balance < amount)
    throw new Refusal('账户余额不足')
}

function accountOf(world: World, key: string, past: [string, number][]): Account {
  const accounts = accountsOf(world)
  if (!accounts.has(key)) {
    const account: Account = { balance: 0, status: 1, password: past.length ? PAY_PASSWORD : undefined, movements: [] }
    past.forEach(([kind, amount], n) => move(world, account, { kind, amount }, world.now() - (past.length - n) * DAY))
    accounts.set(key, account)
  }
  return accounts.get(key)!
}

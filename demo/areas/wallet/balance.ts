import type { RechargeConfig } from '../../../src/models/wallet/recharge'
import type { Answers, Ask } from '../../answer'
import { sum } from '../../../src/models/common/lists'
import { ShopLevel } from '../../../src/models/shop/audit'
import { Operation } from '../../../src/models/wallet/balance'
import { RechargeType } from '../../../src/models/wallet/recharge'
import { found, need, paged, Refusal } from '../../answer'
import { isWithin } from '../../clock'
import { approvedShop } from '../account/world'
import { balanceOf, move } from '../payment/accounts'
import { prepayWeixin } from '../payment/cashier'

const KINDS: Record<string, string> = { 1: '充值', 2: '消费', 3: '退款', 4: '赠送' }

const CONFIGS: RechargeConfig[] = [
  ...[[100, 0], [500, 5], [1000, 15], [2000, 40], [5000, 120], [10_000, 300]]
    .map(([yuan, gift], n) => ({ id: n + 1, type: RechargeType.Tier, rechargeAmount: yuan * 100, giftAmount: gift * 100 })),
  { id: 9, type: RechargeType.Typed, rechargeAmount: undefined, giftAmount: undefined },
]

export const balanceAnswers: Answers = {
  restAccountHome(ask) {
    const movements = movementsOf(ask, ask.data)
    const total = (...kinds: string[]) => sum(movements, ({ kind, amount }) => kinds.includes(kind) ? amount : 0)
    return {
      balance: balanceOf(ask.world, ask.buyer.relationCode).balance,
      rechargeAmount: total('充值'),
      consumeAmount: -total('消费', '退款'),
      sourceTypeDescList: Object.entries(KINDS).map(([code, text]) => ({ [code]: text })),
    }
  },
  restFindAppPageList(ask) {
    const { user, buyer, data } = ask
    const restaurantName = approvedShop(user, buyer.relationCode)?.restaurantName ?? user.teams.find(({ id }) => String(id) === buyer.relationCode)?.name
    const entries = movementsOf(ask, data.search)
      .filter(({ kind }) => data.search.sourceType === undefined || kind === KINDS[data.search.sourceType])
      .map(({ id, kind, amount, balance, createTime }) => ({ id, amount, balance, createTime, restaurantName, sourceTypeDesc: kind, operationType: amount > 0 ? Operation.In : Operation.Out }))
    return paged(entries, data)
  },

  getRechargeConfigAll: () => CONFIGS,
  computeGiftAmount({ data }) {
    need(data, 'amount')
    return giftFor(data.id, data.amount)
  },
  createRechargeOrder(ask) {
    const { world, data, buyer } = ask
    need(data, 'amount', 'restaurantCode', 'payType', 'appCode', 'appVersion')
    if (!isMainShop(ask))
      throw new Refusal('只有主店铺可以充值')
    const { amount } = data
    const gift = giftFor(data.rechargeId, amount)
    function onPaid() {
      const account = balanceOf(world, buyer.relationCode)
      move(world, account, { kind: '充值', amount })
      if (gift)
        move(world, account, { kind: '赠送', amount: gift })
    }
    return prepayWeixin(world, { amount, subject: 'recharge', onPaid })
  },

  restAccountGetPasswordList(ask) {
    const { world, user, data } = ask
    need(data, 'restaurantCode')
    const shops = user.shops.filter(({ restaurantCode }) => isMainShop(ask) ? approvedShop(user, restaurantCode) : restaurantCode === data.restaurantCode)
    return shops.map(({ id, restaurantCode, restaurantName, restaurantLevel }) => ({
      ...{ id, restaurantCode, restaurantName, restaurantLevel },
      phone: user.info.mobile,
      password: balanceOf(world, restaurantCode).password && '******',
    }))
  },
  restSetPassword({ world, data, buyer }) {
    need(data, 'restaurantCode', 'password1', 'password2')
    if (data.password1 !== data.password2 || !/^\d{6}$/.test(data.password1))
      throw new Refusal('密码格式不正确')
    balanceOf(world, buyer.relationCode).password = data.password1
    return true
  },
}

function isMainShop({ user, buyer }: Ask): boolean {
  return approvedShop(user, buyer.relationCode)?.restaurantLevel === ShopLevel.Main
}

function movementsOf({ world, buyer }: Ask, filter: Ask['data']) {
  need(filter, 'restaurantCode', 'yearMonth')
  return balanceOf(world, buyer.relationCode).movements.filter(({ createTime }) => isWithin(createTime, filter.yearMonth, filter.yearMonth))
}

/** A typed amount of 500 yuan or more earns a gift of one per cent. */
function giftFor(configId: unknown, amount: number): number {
  if (!Number.isInteger(amount) || amount <= 0)
    throw new Refusal('充值金额不正确')
  if (configId === undefined)
    return 0
  const config = found(CONFIGS.find(({ id }) => id === configId), '充值配置不存在')
  if (config.type === RechargeType.Typed)
    return amount >= 50_000 ? Math.floor(amount / 100) : 0
  if (amount !== config.rechargeAmount)
    throw new Refusal('充值金额与配置不符')
  return config.giftAmount ?? 0
}

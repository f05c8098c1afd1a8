/*
 * Answers the membership requests: the list of benefits, the goods behind them, paying the yearly
 * fee and taking the daily free dish. Membership means having a record under the user code in
 * membersOf, and that record appears only when the onPaid callback handed to prepay runs. The free
 * dish depends on the record and on dishDays, which remembers one day per user.
 */
import type { MemberEquity } from '../../../src/models/member/membership'
import type { Answers, Ask } from '../../answer'
import { EquityType } from '../../../src/models/member/membership'
import { LOYALTY_PAY_STYLE } from '../../../src/models/order/payment'
import { found, need, Refusal } from '../../answer'
import { dayOf } from '../../clock'
import { withPrices } from '../../prices'
import { memberDeliveriesOf } from '../checkout/terms'
import { listedWithNorms } from '../goods/records'
import { benefitPrices, isIn, onSale } from '../goods/world'
import { prepay } from '../payment/cashier'
import { membersOf, YEAR_FEE } from './world'

const VEGETABLES = 11001
const MEAT = 11002
const FREE_DELIVERIES = 4

const EQUITIES: MemberEquity[] = [
  { id: 1, equityType: EquityType.FreeDish, title: '天天领', equityName: '免费菜', label: '每天一份' },
  { id: 2, equityType: EquityType.MemberPrice, title: '天天省', equityName: '会员价', label: '肉禽9折' },
  { id: 3, equityType: EquityType.FreeDelivery, title: '月月享', equityName: '免配送费', label: `每月${FREE_DELIVERIES}次`, avoidCount: FREE_DELIVERIES },
  { id: 4, equityType: EquityType.Hotline, title: '不排队', equityName: '专属客服', label: '优先接待', exclusiveHotline: '0851-88880000' },
]

export const membership: Answers = {
  member_equity_findListToFront: () => EQUITIES,
  ...withPrices({
    member_equity_findMemberEquityProductList(ask) {
      need(ask.data.search, 'memberEquityId')
      const { equityType } = found(EQUITIES.find(({ id }) => id === ask.data.search.memberEquityId))
      const goods = equityType === EquityType.FreeDish ? freeDishes(ask) : onSale(ask.world).filter(each => isIn(each, MEAT)).slice(0, 14)
      // Goods and packs are copied, so the shared ones keep their prices. showPrice and showUnit
      // are blanked in the copies, and memberPrice stays undefined for a pack without a benefit
      // price.
      const records = goods.map(each => ({ ...each, normWeChartVo: each.normWeChartVo.map(pack => ({ ...pack, showPrice: undefined, showUnit: undefined, memberPrice: benefitPrices(pack, equityType)?.truePrice })) }))
      return { records: records.map(listedWithNorms(ask)) }
    },
  }),

  member_equity_isCheckMemberInfo: recordOf,
  member_equity_memberInfoEditVO(ask) {
    need(ask.data, 'id', 'birthDay')
    // recordOf returns the stored record, so this assignment is the whole save.
    found(recordOf(ask), '您还不是会员').birthDay = ask.data.birthDay
    return true
  },

  member_equity_getMemberYearFee: () => YEAR_FEE,
  member_equity_recharge(ask) {
    const { world, user: { info: { userCode } }, data } = ask
    if (recordOf(ask))
      throw new Refusal('您已经是会员')
    // The fee is fixed here; a client that shows another price is refused before prepay is called.
    if (data.waitPayPrice !== YEAR_FEE)
      throw new Refusal('支付金额不正确')
    // Being a member and having the 4 free deliveries start together here, not when the payment is
    // requested. The user code is captured from the request, as the callback gets no arguments.
    function onPaid() {
      membersOf(world).records.set(userCode, { id: world.nextId(), birthDay: undefined })
      memberDeliveriesOf(world).set(userCode, FREE_DELIVERIES)
    }
    return prepay(world, data, { amount: YEAR_FEE, subject: 'membership', onPaid }, LOYALTY_PAY_STYLE.interfaceType)
  },

  member_equity_isCheckCollectionProduct: hadDishToday,
  member_equity_add(ask) {
    found(recordOf(ask), '您还不是会员')
    found(freeDishes(ask).find(({ id }) => id === ask.data.productId), '该商品不能免费领取')
    // Checked after membership and choice of dish, and before the day is written, so a refused
    // request doesn't use up today's dish.
    if (hadDishToday(ask))
      throw new Refusal('今天已经领取过了')
    membersOf(ask.world).dishDays.set(ask.user.info.userCode, dayOf(ask.world.now()))
    return true
  },
}

function recordOf({ world, user }: Ask) {
  return membersOf(world).records.get(user.info.userCode)
}

/**
 * Compares calendar days, not 24 hours: a dish taken late in the evening doesn't block the next
 * morning. A user without an entry gives undefined, which equals no day.
 */
function hadDishToday({ world, user }: Ask): boolean {
  return membersOf(world).dishDays.get(user.info.userCode) === dayOf(world.now())
}

/**
 * The benefit's goods list and the claim both use this selection, so a dish outside these three
 * can't be claimed.
 */
function freeDishes({ world }: Ask) {
  return onSale(world).filter(goods => isIn(goods, VEGETABLES)).slice(0, 3)
}

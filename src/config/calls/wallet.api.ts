import type { BalanceAccount } from '../../models/order/payment'
import { get, post } from '../endpoint'

/** Wallet, shop balance, recharge, payment password. */
export default {
  findPageListWallet: post('/order/order_item/findPageList'),
  chargeWallet: post('/order/wallet_info/charge'),
  getPointsRechargeExchange: get<number>('/dorvshop/points_recharge/getPointsRechargeExchange'),
  restAccountHome: post('/dorvshop/restAccount/restAccountHome'),
  restFindAppPageList: post('/dorvshop/restAccountDetail/findAppPageList'),
  restSetPassword: post('/dorvshop/restAccount/setPassword'),
  createRechargeOrder: post('/dorvshop/rechargeOrder/createRechargeOrder'),
  restAccountGetPasswordList: post('/dorvshop/restAccount/getPasswordList'),
  getRestAccount: post<BalanceAccount>('/dorvshop/restAccount/getRestAccount'),
  getRechargeConfigAll: post('/dorvshop/rechargeConfig/getRechargeConfigAll'),
  computeGiftAmount: post('/dorvshop/rechargeConfig/computeGiftAmount'),
}

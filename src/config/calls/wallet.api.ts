import type { Page } from '../../models/common/paging'
import type { BalanceAccount, PreparedPayment } from '../../models/order/payment'
import type { BalanceEntry, BalanceSummary, ShopPasswordEntry } from '../../models/wallet/balance'
import type { RechargeConfig } from '../../models/wallet/recharge'
import type { WalletEntry } from '../../models/wallet/wallet'
import { get, post, REQUIRED } from '../endpoint'

/** Wallet, shop balance, recharge, payment password. */
export default {
  findPageListWallet: post<Page<WalletEntry>>('/order/order_item/findPageList', {}),
  chargeWallet: post('/order/wallet_info/charge'),
  getPointsRechargeExchange: get<number>('/dorvshop/points_recharge/getPointsRechargeExchange'),
  restAccountHome: post<BalanceSummary>('/dorvshop/restAccount/restAccountHome'),
  restFindAppPageList: post<Page<BalanceEntry>>('/dorvshop/restAccountDetail/findAppPageList', {}),
  restSetPassword: post('/dorvshop/restAccount/setPassword'),
  createRechargeOrder: post<PreparedPayment>('/dorvshop/rechargeOrder/createRechargeOrder', REQUIRED),
  restAccountGetPasswordList: post<ShopPasswordEntry[]>('/dorvshop/restAccount/getPasswordList', []),
  getRestAccount: post<BalanceAccount>('/dorvshop/restAccount/getRestAccount'),
  getRechargeConfigAll: post<RechargeConfig[]>('/dorvshop/rechargeConfig/getRechargeConfigAll', []),
  computeGiftAmount: post<number>('/dorvshop/rechargeConfig/computeGiftAmount'),
}

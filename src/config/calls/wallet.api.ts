/** Wallet, shop balance, recharge, payment password. */
export default {
  findPageListWallet: 'POST /order/order_item/findPageList',
  chargeWallet: 'POST /order/wallet_info/charge',
  getPointsRechargeExchange: 'GET /dorvshop/points_recharge/getPointsRechargeExchange',
  restAccountHome: 'POST /dorvshop/restAccount/restAccountHome',
  restFindAppPageList: 'POST /dorvshop/restAccountDetail/findAppPageList',
  restSetPassword: 'POST /dorvshop/restAccount/setPassword',
  createRechargeOrder: 'POST /dorvshop/rechargeOrder/createRechargeOrder',
  restAccountGetPasswordList: 'POST /dorvshop/restAccount/getPasswordList',
  getRestAccount: 'POST /dorvshop/restAccount/getRestAccount',
  getRechargeConfigAll: 'POST /dorvshop/rechargeConfig/getRechargeConfigAll',
  computeGiftAmount: 'POST /dorvshop/rechargeConfig/computeGiftAmount',
} as const

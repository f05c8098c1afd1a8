const ORDER_STATES: Record<string, string> = {
  1: '待支付',
  2: '支付成功',
  5: '支付失败',
  8: '已取消',
  10: '已完成',
  21: '退款中',
  22: '已退款',
  31: '待发货',
  32: '待收货',
  33: '已收货',
}

const PAY_TYPES: Record<string, string> = { 11: '微信支付', 12: '支付宝支付', 13: '银联支付' }

const POINTS_SOURCES = ['', '订单', '充值返券', '邀请新人', '签到', '会员日', '生日赠送', '主题活动', '积分换卷', '积分换商品', '周年礼包']

/** An order's state; an unknown code shows as it is. */
export function orderState(code: number | string): number | string {
  return ORDER_STATES[code] ?? code
}

/** How a payment record was paid; any other code is a refund from the platform. */
export function payType(code?: number | string | null): string {
  return PAY_TYPES[code ?? ''] ?? '平台退款'
}

/** Where member points came from. */
export function integral(source: unknown): string {
  return typeof source === 'number' ? POINTS_SOURCES[source] ?? '' : ''
}

/** What each ready-made question asks. */
export const SHORTCUT_TEXTS = {
  search: '帮我推荐商品',
  order: '查询我的订单',
  cart: '查询我的购物车商品',
  pay: '查看待支付订单',
  recipe: '推荐今天的菜谱并帮我买菜',
  outfit: '给我一些穿搭建议',
  afterSale: '申请售后服务',
  logistics: '查询物流信息',
  entertainment: '规划生活，推荐吃喝玩乐',
}

export type Shortcut = keyof typeof SHORTCUT_TEXTS

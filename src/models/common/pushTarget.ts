/** What a notification carries for the tap on it. */
export interface PushAttach {
  code?: string
  path?: string
  shopId?: string
}

const ORDER_CODES = ['delivery_remind_', 'new_order', 'cancel_order', 'after_sale']

/** Where a tapped notification leads: its own path when that is a page, else all orders; other kinds open nothing. */
export function pushTarget({ code = '', path }: PushAttach, isPage: (path: unknown) => boolean): string | undefined {
  if (ORDER_CODES.includes(code))
    return path && isPage(path) ? path : '/pages/order/order?state='
}

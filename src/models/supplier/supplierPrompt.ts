import dayjs from 'dayjs'

/** The open duties of a supplier, by list; only whether a list is empty matters. */
export type SupplierNotice = Partial<Record<typeof scenes[number]['list'], unknown>>
export type SupplierPrompt = typeof scenes[number]

const scenes = [
  {
    list: 'noReplySupplierList',
    voice: 'order_fulfillment_confirm',
    code: 'no_reply_prompt',
    content: '请确认今天订单履约情况并回复，如有缺货、延期等问题及时告知，保障供货正常，辛苦啦。',
    oncePerDay: true,
  },
  {
    list: 'stockConfirmSupplierList',
    voice: 'supplier_stockout_confirm',
    code: 'stock_confirm_prompt',
    content: '老板，您有缺货订单已影响正常履约，请快速确认缺货商品及数量，并同步到货时间。',
    oncePerDay: false,
  },
  {
    list: 'repurOrderSupplierList',
    voice: 'repuchar_order_notice',
    code: 'repur_order_prompt',
    content: '老板，您有新的补采订单啦，请尽快确认是否能供货，辛苦啦！',
    oncePerDay: false,
  },
] as const

const POLL_EVERY = 300_000

/** What a supplier is to be reminded of now, given the day of the last prompt that comes once a day. */
export function duePrompts(notice: SupplierNotice, promptedOn: string, now = new Date()): SupplierPrompt[] {
  return scenes.filter(({ list, oncePerDay }) => {
    const duties = notice[list]
    const due = oncePerDay ? isReplyTime(now) && promptedOn !== dateKey(now) : isReminderTime(now)
    return due && Array.isArray(duties) && duties.length > 0
  })
}

export function dateKey(now = new Date()): string {
  return dayjs(now).format('YYYY-MM-DD')
}

/** 21:00 to 03:00, both minutes included. */
export function isReminderTime(now = new Date()): boolean {
  const minute = minuteOfDay(now)
  return minute >= 21 * 60 || minute <= 3 * 60
}

/** Milliseconds until the duties are checked again; outside the reminder hours, that is at 21:00. */
export function untilNextPoll(now = new Date()): number {
  return isReminderTime(now) ? POLL_EVERY : new Date(now).setHours(21, 0, 0, 0) - now.getTime()
}

/** 22:25 to 23:00, both minutes included. */
function isReplyTime(now: Date): boolean {
  const minute = minuteOfDay(now)
  return minute >= 22 * 60 + 25 && minute <= 23 * 60
}

function minuteOfDay(now: Date): number {
  return now.getHours() * 60 + now.getMinutes()
}

import dayjs from 'dayjs'

export const LotteryType = { Points: 1, Goods: 2 } as const

const FIRST_DRAW = 14
const SECOND_DRAW = 21

export interface LotteryTicket {
  /** The time of the ticket's draw, such as "2023-06-18 14:00:00". */
  lotteryTime?: string | null
  multiple?: number | null
  /** Digits with dashes between. */
  lotteryResults?: string | null
}

/** The points that the prizes of this period give. */
export interface PeriodRewards {
  firstRewardResult?: number | null
  secondRewardResult?: number | null
  thirdRewardResult?: number | null
}

export const multiples = [...'一二三四五六七八九十'].map((numeral, n) => ({ value: n + 1, label: `${numeral}倍` }))

/** Draws are at two fixed hours of the local day. */
export function nextDraw(now: number) {
  const time = dayjs(now)
  const hour = [FIRST_DRAW, SECOND_DRAW].find(each => time.hour() < each)
  const day = hour ? time : time.add(1, 'day')
  return { time: day.hour(hour ?? FIRST_DRAW).startOf('hour').valueOf(), state: hour ? '等待开奖中' : '今日已开奖' }
}

/** Each ticket with its period, and its number in that period. */
export function labelledTickets(tickets: LotteryTicket[]) {
  const counts = new Map<string, number>()
  return tickets.map(({ lotteryTime, multiple, lotteryResults }) => {
    const period = periodOf(lotteryTime ?? '')
    counts.set(period, (counts.get(period) ?? 0) + 1)
    return { label: `${period}第${counts.get(period)}注${multiple ? `(${multiple}倍)` : ''}`, digits: digitsOf(lotteryResults) }
  })
}

/** The digits of the latest two draws; empty for one that is still to come. */
export function latestResults(text = ''): string[] {
  const [first, second] = text.split(',')
  return [first, second].map(part => part === 'null' ? '' : digitsOf(part))
}

function periodOf(time: string): string {
  return `${time.slice(2, 10).replace(/-/g, '')}-${Number(time.slice(11, 13)) === FIRST_DRAW ? 1 : 2}期`
}

function digitsOf(result?: string | null): string {
  return result?.replace(/-/g, '') ?? ''
}

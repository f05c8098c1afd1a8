import { sameCode } from '../../common/codes'
import { dealHoursTime, getWeek } from '../../common/dates'

const OPEN = 1
const CLOSED = 2

/** A day as the backend keeps it; times are seconds after midnight. */
export interface SavedDay {
  id: number
  weekDay: number | string
  isEnable: number
  businessStartTime?: number | null
  businessEndTime?: number | null
}

/** A day as it is edited; times are "HH:MM", which compare as texts, or empty. */
export interface BusinessDay {
  /** Absent until the day has been saved for this wave. */
  id?: number
  /** 1 is Monday. */
  weekDay: number
  name: string
  open: boolean
  start: string
  end: string
}

export function weekOf(saved: SavedDay[]): BusinessDay[] {
  return [1, 2, 3, 4, 5, 6, 7].map((weekDay) => {
    const day = saved.find(each => sameCode(each.weekDay, weekDay))
    const open = !day || sameCode(day.isEnable, OPEN)
    return { id: day?.id, weekDay, name: getWeek(weekDay)!, open, ...timesOf(day) }
  })
}

/** A day that was closed before it had any hours is stored with zeros. */
function timesOf({ businessStartTime: start, businessEndTime: end }: Partial<SavedDay> = {}) {
  return { start: start || end ? dealHoursTime(start, 'toD') : '', end: end ? dealHoursTime(end, 'toD') : '' }
}

/** Why a day can't begin or end at a time. */
export function timeRefusal({ name, start, end }: BusinessDay, edge: 'start' | 'end', time: string): string | undefined {
  if (edge === 'start')
    return end && time >= end ? `${name}开始时间必须小于结束时间` : undefined
  return time <= (start || '00:00') ? `${name}结束时间必须大于开始时间` : undefined
}

/** Why a week can't be saved. */
export function weekRefusal(week: BusinessDay[]): string | undefined {
  const open = week.filter(day => day.open)
  if (!open.length)
    return '请至少选择一天营业'
  const unset = open.find(({ start, end }) => !start || !end)
  if (unset)
    return `请设置${unset.name}的营业时段`
  return open.map(day => timeRefusal(day, 'start', day.start)).find(Boolean)
}

/** All seven days go out, the closed ones too. */
export function weekChanges(week: BusinessDay[]) {
  const seconds = (time: string) => time ? Number(dealHoursTime(time)) : 0
  const hours = ({ start, end, open }: BusinessDay) => ({ businessStartTime: seconds(start), businessEndTime: seconds(end), isEnable: open ? OPEN : CLOSED })
  return {
    addList: week.filter(({ id }) => !id).map(day => ({ weekDay: day.weekDay, weekDayName: day.name, ...hours(day) })),
    editList: week.filter(({ id }) => id).map(day => ({ id: day.id, weekDay: day.weekDay, ...hours(day) })),
  }
}

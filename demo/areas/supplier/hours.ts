import type { SavedDay } from '../../../src/models/supplier/admin/hours'
import type { Answers, Ask } from '../../answer'
import { found, need, Refusal } from '../../answer'
import { part } from '../../part'
import { supplierOf } from './world'

/** Opening hours by supplier and wave. The test supplier has set the working days of its first wave. */
const weeksOf = part(() => new Map<string, SavedDay[]>([
  ['501/1', [1, 2, 3, 4, 5].map(weekDay => ({ id: weekDay, weekDay, isEnable: 1, businessStartTime: 4 * 3600, businessEndTime: 22.5 * 3600 }))],
]))

export const hourAnswers: Answers = {
  findBusinessTimeListByParam: week,
  supplierBusinessTimeAdd(ask) {
    const saved = week(ask)
    const added: SavedDay[] = ask.data.addList
    if (added.some(day => saved.some(({ weekDay }) => weekDay === day.weekDay)))
      throw new Refusal('该日的运营时间已存在')
    saved.push(...added.map(day => ({ ...day, id: ask.world.nextId() })))
    return true
  },
  supplierBusinessTimeBatchEdit(ask) {
    for (const day of ask.data.editList)
      Object.assign(found(week(ask).find(({ id }) => id === day.id)), day)
    return true
  },
}

function week(ask: Ask): SavedDay[] {
  need(ask.data, 'supplierId', 'restGroupDeliveryType')
  const weeks = weeksOf(ask.world)
  const key = `${supplierOf(ask).id}/${ask.data.restGroupDeliveryType}`
  if (!weeks.has(key))
    weeks.set(key, [])
  return weeks.get(key)!
}

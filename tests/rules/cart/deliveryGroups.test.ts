import type { CartLine } from '@/models/cart/cartLine'
import { expect, it } from 'vitest'
import { chosenDelivery, deliveryGroups, firstChoice, toggleGroup } from '@/models/cart/deliveryGroups'

const [SAME_DAY, NEXT_DAY, EITHER] = [0, 1, 2]
const lines = ([['生菜', 1], ['面粉', undefined], ['活鱼', '2'], ['豆腐', 1]] as const).map(([productName, deliveryType]) => ({ productName, deliveryType }) as CartLine)
const groups = deliveryGroups(lines, { todayDelivery: '15:00-19:00' })

it.each([
  ['what is chosen at first', firstChoice(groups), '生菜,豆腐,面粉', { sendDate: '预计今日15:00-19:00可送达', isSelectDate: false }],
  ['next-day goods take the place of same-day ones', toggleGroup([SAME_DAY, EITHER], NEXT_DAY), '活鱼,面粉', { sendDate: '预计次日05:00-09:00可送达', isSelectDate: false }],
  ['same-day goods take the place of next-day ones', toggleGroup([NEXT_DAY], SAME_DAY), '生菜,豆腐', { sendDate: '预计今日15:00-19:00可送达', isSelectDate: false }],
  ['goods of either day leave the day open', toggleGroup([SAME_DAY, EITHER], SAME_DAY), '面粉', { sendDate: '预计次日05:00-09:00可送达', isSelectDate: true }],
  ['nothing', [], '', { sendDate: '' }],
])('delivered together: %s', (_, chosen, names, delivery) => {
  const [together, how] = chosenDelivery(groups, chosen)
  expect([together.map(({ productName }) => productName).join(), how]).toEqual([names, delivery])
})

it('without same-day goods the next-day ones are chosen at first', () => {
  expect(firstChoice(deliveryGroups(lines.filter(({ deliveryType }) => deliveryType !== 1)))).toEqual([NEXT_DAY, EITHER])
})

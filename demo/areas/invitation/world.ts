/*
 * Holds the prizes and campaigns of a world and creates campaigns. Callers get the live objects,
 * so a supporter pushed onto a campaign stays there.
 */
import type { World } from '../../world'
import type { User } from '../account/world'
import type { Goods } from '../goods/world'
import { AssistanceType } from '../../../src/models/invitation/helpShare'
import { DAY } from '../../clock'
import { part } from '../../part'
import { onSale } from '../goods/world'

export interface Prize {
  id: number
  goods: Goods
  assistanceType: number
  turnout: number
}

export interface Campaign {
  id: number
  owner: User
  prize: Prize
  endTime: number
  supporters: User[]
}

const TERMS = [[AssistanceType.Anybody, 1], [AssistanceType.Anybody, 3], [AssistanceType.NewUsers, 1], [AssistanceType.Anybody, 5]]

/** The personal test user's campaign needs one more friend. */
export const helpShareOf = part((world) => {
  const inStock = onSale(world).filter(({ stockSale }) => !stockSale)
  // The ids run from 1 to 4 and the goods come from indexes 12, 24, 36 and 48, so inStock must
  // hold at least 49 items.
  const prizes: Prize[] = TERMS.map(([assistanceType, turnout], n) => ({ id: n + 1, goods: inStock[12 * (n + 1)], assistanceType, turnout }))
  const [,, government, personal, supplier] = world.users
  // The spread comes first so that these two supporters replace the empty list; prizes[1] asks for
  // 3.
  return { prizes, campaigns: [{ ...newCampaign(world, 1, personal, prizes[1]), supporters: [government, supplier] }] }
})

export function newCampaign(world: World, id: number, owner: User, prize: Prize): Campaign {
  return { id, owner, prize, endTime: world.now() + 2 * DAY, supporters: [] }
}

/*
 * Merges four sets of answers, later ones winning on equal names, with `rules` apart.
 */
import type { Area } from '../../answer'
import { account, rules } from './account'
import { games } from './games'
import { ledger } from './ledger'
import { lottery } from './lottery'

export const points: Area = { answers: { ...account, ...ledger, ...games, ...lottery }, open: rules }

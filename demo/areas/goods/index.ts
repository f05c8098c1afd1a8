/*
 * Merges four answer tables into one area; for equal names, later spreads win.
 */
import type { Area } from '../../answer'
import { activity } from './activity'
import { answers } from './answers'
import { home } from './home'
import { search } from './search'

export const goods: Area = { open: { ...home, ...answers, ...search, ...activity } }

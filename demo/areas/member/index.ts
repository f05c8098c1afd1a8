/*
 * Merges two answer tables into one area; points wins name clashes.
 */
import type { Area } from '../../answer'
import { membership } from './membership'
import { points } from './points'

export const member: Area = { answers: { ...membership, ...points } }

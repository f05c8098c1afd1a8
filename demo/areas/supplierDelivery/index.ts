/*
 * Merges the answers of four modules into one area, where a later spread wins a repeated name.
 */
import type { Area } from '../../answer'
import { drivers } from './drivers'
import { notes } from './notes'
import { returns } from './returns'
import { schedule } from './schedule'

export const supplierDelivery: Area = { answers: { ...drivers, ...notes, ...returns, ...schedule } }

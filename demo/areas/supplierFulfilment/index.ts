/*
 * Gathers the answers of five modules into one area; a later spread wins a repeated name.
 */
import type { Area } from '../../answer'
import { quality } from './quality'
import { quotations } from './quotations'
import { replenishment } from './replenishment'
import { stockOuts } from './stockOuts'
import { supplyTasks } from './supplyTasks'

export const supplierFulfilment: Area = { answers: { ...quality, ...quotations, ...replenishment, ...stockOuts, ...supplyTasks } }

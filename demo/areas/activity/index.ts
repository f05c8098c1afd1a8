/*
 * Joins the activity calls, open without a login, and passes them through `withPrices`.
 */
import type { Area } from '../../answer'
import { withPrices } from '../../prices'
import { groups } from './groups'
import { lists } from './lists'
import { timedSale } from './timedSale'

export const activity: Area = { open: withPrices({ ...groups, ...lists, ...timedSale }) }

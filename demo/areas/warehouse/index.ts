import type { Area } from '../../answer'
import { breakage } from './breakage'
import { orders } from './orders'
import { returns } from './returns'
import { stock } from './stock'
import { stocktaking } from './stocktaking'
import { zone } from './zone'

export const warehouse: Area = { answers: { ...zone, ...orders, ...stock, ...stocktaking, ...returns, ...breakage } }

import type { Area } from '../../answer'
import { answers } from './answers'

export const coupon: Area = { answers }

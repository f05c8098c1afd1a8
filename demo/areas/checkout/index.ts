import type { Area } from '../../answer'
import { answers } from './answers'

export const checkout: Area = { answers }

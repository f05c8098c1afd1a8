import type { Area } from '../../answer'
import { answers } from './answers'

export const square: Area = { answers }

import type { Area } from '../../answer'
import { answers, open } from './answers'
import { services } from './services'

export const common: Area = { open, answers, services }

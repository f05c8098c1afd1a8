import type { Area } from '../../answer'
import { answers, open } from './answers'
import { welcome } from './welcome'

export const home: Area = { open, answers: { ...answers, ...welcome } }

import type { Area } from '../../answer'
import { alternatives } from './alternatives'
import { answers, open } from './answers'

export const storefront: Area = { answers, open: { ...open, ...alternatives } }

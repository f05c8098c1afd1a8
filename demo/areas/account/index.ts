/*
 * Offers `entrance` without a login and everything else only with one.
 */
import type { Area } from '../../answer'
import { answers } from './answers'
import { entrance, session } from './login'

export const account: Area = { open: entrance, answers: { ...session, ...answers } }

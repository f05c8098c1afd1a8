/*
 * Joins the answers and the delivery note into one area.
 */
import type { Area } from '../../answer'
import { answers } from './answers'
import { deliveryNote } from './deliveryNote'

export const bigB: Area = { answers, services: { deliveryNote } }

/*
 * Joins the order answers into one area; if two groups share a name, the one spread later wins.
 */
import type { Area } from '../../answer'
import { adjustmentAnswers } from './adjustments'
import { answers } from './answers'
import { deliveryAnswers } from './delivery'
import { reviewAnswers } from './reviews'
import { salesSheet } from './salesSheet'

export const order: Area = {
  answers: { ...answers, ...adjustmentAnswers, ...deliveryAnswers, ...reviewAnswers },
  services: { salesSheet },
}

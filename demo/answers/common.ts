/*
 * An empty set of answers, so merging it adds no calls.
 */
import type { Answers } from '../answer'

export const common: Answers = {}

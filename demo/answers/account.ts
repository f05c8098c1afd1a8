/*
 * Returns the stored `info` object of the asking user.
 */
import type { Answers } from '../answer'

export const account: Answers = {
  personInfo: ({ user }) => user.info,
}

/*
 * Merges two answer tables into one area; helpShare wins name clashes.
 */
import type { Area } from '../../answer'
import { helpShare } from './helpShare'
import { invitations } from './invitations'

export const invitation: Area = { answers: { ...invitations, ...helpShare } }

import type { Answers } from '../answer'
import { account } from './account'
import { common } from './common'

export const answers: Answers = { ...account, ...common }

/** Answered without a login; every other call needs one. */
export const open: ReadonlySet<string> = new Set(['login', 'loadCaptcha', 'captchaPicture', 'loadByParentCode'])

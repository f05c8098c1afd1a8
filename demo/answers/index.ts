import type { Answers } from '../answer'
import { account } from './account'
import { common } from './common'
import { login } from './login'

export const answers: Answers = { ...login, ...account, ...common }

/** Answered without a login; every other call needs one. */
export const open: ReadonlySet<string> = new Set(['login', 'loadCaptcha', 'captchaPicture', 'loadByParentCode', 'loadDictItemsByDictCode'])

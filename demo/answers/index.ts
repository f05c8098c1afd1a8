/*
 * Merges the answer sets of the sibling modules into one object and names the calls that need no
 * login. Where two sets define the same call, the one spread later wins.
 */
import type { Answers } from '../answer'
import { account } from './account'
import { activity } from './activity'
import { cart } from './cart'
import { common } from './common'
import { coupons } from './coupons'
import { goods } from './goods'
import { home } from './home'
import { login } from './login'
import { search } from './search'

/**
 * Spread into both `answers` and `open`, so a call added to one of these four modules is open
 * without further work.
 */
const shopWindow = { ...home, ...goods, ...search, ...activity }

export const answers: Answers = { ...login, ...account, ...common, ...shopWindow, ...cart, ...coupons }

/** Answered without a login; every other call needs one. */
export const open: ReadonlySet<string> = new Set(['login', 'loadCaptcha', 'captchaPicture', 'loadByParentCode', 'loadDictItemsByDictCode', ...Object.keys(shopWindow)])

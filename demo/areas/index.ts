import type { Answers } from '../answer'
import { account } from './account/answers'
import { login } from './account/login'
import { cart } from './cart/answers'
import { common } from './common/answers'
import { coupons } from './coupon/answers'
import { activity } from './goods/activity'
import { goods } from './goods/answers'
import { home } from './goods/home'
import { search } from './goods/search'

const shopWindow = { ...home, ...goods, ...search, ...activity }

export const answers: Answers = { ...login, ...account, ...common, ...shopWindow, ...cart, ...coupons }

/** Answered without a login; every other call needs one. */
export const open: ReadonlySet<string> = new Set(['login', 'loadCaptcha', 'captchaPicture', 'loadByParentCode', 'loadDictItemsByDictCode', ...Object.keys(shopWindow)])

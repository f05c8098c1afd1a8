import activity from './calls/activity.api'
import ai from './calls/ai.api'
import cart from './calls/cart.api'
import coupons from './calls/coupons.api'
import goods from './calls/goods.api'
import guser from './calls/guser.api'
import integral from './calls/integral.api'
import invoice from './calls/invoice.api'
import member from './calls/member.api'
import message from './calls/message.api'
import netStore from './calls/netStore.api'
import newMember from './calls/newMember.api'
import order from './calls/order.api'
import publicCalls from './calls/public.api'
import question from './calls/question.api'
import refund from './calls/refund.api'
import replenishment from './calls/replenishment.api'
import search from './calls/search.api'
import shippingOrder from './calls/shippingOrder.api'
import square from './calls/square.api'
import supplier from './calls/supplier.api'
import user from './calls/user.api'
import wallet from './calls/wallet.api'
import weighPrint from './calls/weighPrint.api'

/** In the order in which they are registered: where two tables share a name, the later one wins. */
export const callTables = [activity, ai, cart, coupons, goods, guser, integral, invoice, member, message, netStore, newMember, order, publicCalls, question, refund, replenishment, search, shippingOrder, square, supplier, user, wallet, weighPrint] as const

type Together<Tables> = Tables extends readonly [infer First, ...infer Rest] ? First & Together<Rest> : unknown
type Calls = Together<typeof callTables>

export type CallName = keyof Calls
/** The type of a call's answer, with undefined where a success may lack its payload. */
export type Answer<Name extends CallName> = ReturnType<NonNullable<Calls[Name]['answers']>>
/** What the backend sends with a success. */
export type Payload<Name extends CallName> = Exclude<Answer<Name>, undefined>

import activity from './activity.api'
import ai from './ai.api'
import cart from './cart.api'
import coupons from './coupons.api'
import goods from './goods.api'
import guser from './guser.api'
import integral from './integral.api'
import invoice from './invoice.api'
import member from './member.api'
import message from './message.api'
import netStore from './netStore.api'
import newMember from './newMember.api'
import order from './order.api'
import publicCalls from './public.api'
import question from './question.api'
import refund from './refund.api'
import replenishment from './replenishment.api'
import search from './search.api'
import shippingOrder from './shippingOrder.api'
import square from './square.api'
import supplier from './supplier.api'
import user from './user.api'
import wallet from './wallet.api'
import weighPrint from './weighPrint.api'

/** In the order in which they are registered: where two tables share a name, the later one wins. */
export const callTables = [activity, ai, cart, coupons, goods, guser, integral, invoice, member, message, netStore, newMember, order, publicCalls, question, refund, replenishment, search, shippingOrder, square, supplier, user, wallet, weighPrint]

type Names<T> = T extends unknown ? keyof T : never
export type CallName = Names<typeof callTables[number]>

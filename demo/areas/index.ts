import type { Area } from '../answer'
import { account } from './account'
import { activity } from './activity'
import { afterSale } from './afterSale'
import { bigB } from './bigB'
import { bill } from './bill'
import { cart } from './cart'
import { chat } from './chat'
import { checkout } from './checkout'
import { common } from './common'
import { coupon } from './coupon'
import { goods } from './goods'
import { help } from './help'
import { home } from './home'
import { invitation } from './invitation'
import { invoice } from './invoice'
import { member } from './member'
import { message } from './message'
import { order } from './order'
import { payment } from './payment'
import { pickUp } from './pickUp'
import { points } from './points'
import { shop } from './shop'
import { speech } from './speech'
import { square } from './square'
import { storefront } from './storefront'
import { supplier } from './supplier'
import { supplierAfterSale } from './supplierAfterSale'
import { supplierDelivery } from './supplierDelivery'
import { supplierFinance } from './supplierFinance'
import { supplierFulfilment } from './supplierFulfilment'
import { supplierGoods } from './supplierGoods'
import { supplierHome } from './supplierHome'
import { supplierLabels } from './supplierLabels'
import { supplierMarketing } from './supplierMarketing'
import { supplierOrders } from './supplierOrders'
import { wallet } from './wallet'
import { warehouse } from './warehouse'

export const areas: Area[] = [
  account,
  activity,
  afterSale,
  bigB,
  bill,
  cart,
  chat,
  checkout,
  common,
  coupon,
  goods,
  help,
  home,
  invitation,
  invoice,
  member,
  message,
  order,
  payment,
  pickUp,
  shop,
  speech,
  points,
  square,
  storefront,
  supplier,
  supplierFulfilment,
  supplierGoods,
  supplierAfterSale,
  supplierDelivery,
  supplierFinance,
  supplierHome,
  supplierLabels,
  supplierMarketing,
  supplierOrders,
  wallet,
  warehouse,
]

// @unocss-include
import type { PageAddress } from '@/config/pageTable'
import type { ChosenRole } from '@/models/account/role'
import type { RouteParams } from '@/models/common/route'
import type { Supplier } from '@/models/supplier/supplier'
import type { clickCodes } from '@/models/tracking/trackingCodes'
import { isAccountPeriod, isGovernment, isPersonal } from '@/models/account/role'
import { isSet, sameCode } from '@/models/common/codes'

/** What the entries depend on. */
export interface Standing {
  role: ChosenRole
  /** The user's consignment warehouse. */
  warehouse?: string
  administersStorage?: boolean
  supplierType?: Supplier['supplierType']
  showsSupplier?: boolean
}

export interface MenuEntry {
  text: string
  icon: string
  route?: PageAddress
  params?: RouteParams
  click?: keyof typeof clickCodes
  /** The actions that the screen takes where an entry does more than open a page. */
  action?: 'bills' | 'writeOff' | 'replenishment' | 'service' | 'adviser' | 'supplier'
  when?: (standing: Standing) => boolean
}

const notGovernment = ({ role }: Standing) => !isGovernment(role)
const personal = ({ role }: Standing) => isPersonal(role)
/** Whoever buys for a shop but has none yet has no books either. */
const keepsBooks = ({ role }: Standing) => !isPersonal(role) && isSet(role.id)
const supplier = (standing: Standing) => Boolean(standing.showsSupplier) && notGovernment(standing)

const ORDERS = '/pages/order/order'

const COUPONS: MenuEntry = { text: '我的优惠券', icon: 'i-mingcute-coupon-line', click: 'clickMyCoupon' }
const BALANCE: MenuEntry = { text: '账户余额', icon: 'i-mingcute-safe-box-line', route: '/pages/minePack/balance' }
const ANALYSIS: MenuEntry = { text: '消费分析', icon: 'i-mingcute-chart-bar-line', route: '/pages/minePack/consumerAnalysis', click: 'clickAnalysis' }
const INVOICE: MenuEntry = { text: '开发票', icon: 'i-mingcute-bill-2-line', route: '/pages/invoice/index', click: 'clickInvoice', when: notGovernment }
const AFTER_SALE_RULES: MenuEntry = { text: '售后规则', icon: 'i-mingcute-safe-shield-2-line', route: '/pages/afterSales/afterSalesRules', click: 'clickAfterSale' }
const SERVICE: MenuEntry = { text: '在线客服', icon: 'i-mingcute-service-line', action: 'service', click: 'clickOnlineService' }

const rows: MenuEntry[][] = [
  [
    { text: '待付款', icon: 'i-mingcute-card-pay-line', route: ORDERS, params: { state: 1 }, click: 'clickMyOrder' },
    { text: '待发货', icon: 'i-mingcute-package-line', route: ORDERS, params: { state: 31 }, click: 'clickMyOrder' },
    { text: '待收货', icon: 'i-mingcute-truck-line', route: ORDERS, params: { state: 32 }, click: 'clickMyOrder' },
    { text: '已完成', icon: 'i-mingcute-check-circle-line', route: ORDERS, params: { state: 10 }, click: 'clickMyOrder' },
  ],
  [
    { text: '我的钱包', icon: 'i-mingcute-wallet-line', route: '/pages/minePack/wallet' },
    { ...COUPONS, route: '/pages/coupons/allCoupons' },
    { text: '助力抢好货', icon: 'i-mingcute-gift-line', route: '/pages/helpShare/helpShare', when: personal },
    { text: '我的订单', icon: 'i-mingcute-document-line', route: ORDERS, params: { state: '' }, click: 'clickMyOrder' },
    { text: '我的账单', icon: 'i-mingcute-bill-line', action: 'bills', click: 'clickMyBill', when: ({ role }) => isAccountPeriod(role) },
    { text: '退补明细', icon: 'i-mingcute-card-refund-line', route: '/pages/cartPack/refund', click: 'clickRefund', when: keepsBooks },
    { text: '核销', icon: 'i-mingcute-scan-line', action: 'writeOff', when: standing => personal(standing) && Boolean(standing.administersStorage) },
    { ...BALANCE, when: keepsBooks },
    { ...ANALYSIS, when: notGovernment },
    { text: '补采管理', icon: 'i-mingcute-box-3-line', action: 'replenishment', when: ({ supplierType }) => sameCode(supplierType, 2) },
    INVOICE,
    AFTER_SALE_RULES,
  ],
  [
    { text: '开通商城', icon: 'i-mingcute-shopping-bag-1-line', route: '/pages/shopCenter/applyShop', when: notGovernment },
    { text: '店铺信息', icon: 'i-mingcute-store-2-line', route: '/pages/shopCenter/myShop', click: 'clickMyShop' },
    SERVICE,
    { text: '企微客服', icon: 'i-mingcute-wechat-line', action: 'adviser' },
  ],
  [
    { text: '供应商入驻', icon: 'i-mingcute-user-add-2-line', route: '/pages/supplier/supplilerList/supplilerList', click: 'clickSupplier', when: supplier },
    { text: '供应商管理', icon: 'i-mingcute-building-2-line', action: 'supplier', click: 'clickSupplierManage', when: supplier },
  ],
]

/** Consignment staff work in a warehouse; as personal users they need nothing else. */
const warehouseRows: MenuEntry[][] = [[
  { text: '仓库管理', icon: 'i-mingcute-box-3-line', route: '/pages/shippingOrder/warehouseManage' },
  { text: '盘点管理', icon: 'i-mingcute-clipboard-line', route: '/pages/shippingOrder/takeStock' },
  { text: '铺货订单', icon: 'i-mingcute-document-line', route: '/pages/minePack/shippingOrder' },
  { text: '售后管理', icon: 'i-mingcute-card-refund-line', route: '/pages/shippingOrder/afterSaleManage' },
  { text: '报损管理', icon: 'i-mingcute-warning-line', route: '/pages/shippingOrder/breakageManage' },
  { text: '订单查询', icon: 'i-mingcute-search-line', route: '/pages/shippingOrder/newOrderList' },
]]

/** The rows of the menu, without those that have no entry for this user. */
export function menuRows(standing: Standing): MenuEntry[][] {
  if (standing.warehouse && isPersonal(standing.role))
    return warehouseRows
  return offered(rows, standing)
}

export function specialStoreRows(role: ChosenRole): MenuEntry[][] {
  const coupons: MenuEntry = { ...COUPONS, route: '/pages/coupons/allCouponsSpecialStore' }
  return offered([[coupons, BALANCE, ANALYSIS, INVOICE, AFTER_SALE_RULES], [SERVICE]], { role })
}

function offered(all: MenuEntry[][], standing: Standing): MenuEntry[][] {
  return all
    .map(row => row.filter(({ when }) => !when || when(standing)))
    .filter(row => row.length)
}

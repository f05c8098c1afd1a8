// @unocss-include
import type { Route } from '@/config/pageTable'
import type { Supplier } from '@/models/supplier/supplier'
import { sameCode } from '@/models/common/codes'

interface Application {
  name: string
  route: Route
  icon: string
  /** Only for a supplier with this flag. */
  needs?: 'isKivanel' | 'isBeforeStoreRestock'
}

const APPLICATIONS: Application[] = [
  { name: '财务对账', route: '/pages/supplier/finance', icon: 'i-mingcute-wallet-3-line' },
  { name: '售后管理', route: '/pages/supplier/aftersale', icon: 'i-mingcute-service-line' },
  { name: '订单明细', route: '/pages/supplier/orderform', icon: 'i-mingcute-list-check-line' },
  { name: '新打印标签', route: '/pages/supplier/newPrintTag', icon: 'i-mingcute-print-line' },
  { name: 'Tarsel商城', route: '/pages/index/index', icon: 'i-mingcute-shopping-bag-2-line' },
  { name: '称重打印', route: '/pages/supplier/weighPrint/weighPrint', icon: 'i-mingcute-scale-line' },
  { name: '子账号', route: '/pages/supplier/sonAccount', icon: 'i-mingcute-user-add-line' },
  { name: '备货参考', route: '/pages/supplier/stockReference', icon: 'i-mingcute-box-3-line' },
  { name: '账单管理', route: '/pages/supplier/statement', icon: 'i-mingcute-bill-line' },
  { name: '票证管理', route: '/pages/supplier/qualifications/qualifications', icon: 'i-mingcute-certificate-line' },
  { name: '设置优惠券', route: '/pages/supplier/settingCoupons', icon: 'i-mingcute-coupon-line' },
  { name: '黑名单管理', route: '/pages/supplier/blacklist', icon: 'i-mingcute-user-forbid-line' },
  { name: '活动管理', route: '/pages/supplier/activityManage/activityManage', icon: 'i-mingcute-announcement-line' },
  { name: '秒杀活动', route: '/pages/supplier/activityManage/seckillActivity', icon: 'i-mingcute-flash-line' },
  { name: '满赠活动', route: '/pages/supplier/activityManage/fullGiftActivity', icon: 'i-mingcute-gift-line' },
  { name: '交货进度', route: '/pages/supplier/deliverySchedule', icon: 'i-mingcute-truck-line' },
  { name: '活动商品', route: '/pages/supplier/activityProduct', icon: 'i-mingcute-tag-line' },
  { name: '配送员', route: '/pages/supplier/driverManage/driverManage', icon: 'i-mingcute-steering-wheel-line' },
  { name: '退货取回单', route: '/pages/supplier/depotBackInfo', icon: 'i-mingcute-back-2-line' },
  { name: '平台规则', route: '/pages/supplier/platformRules', icon: 'i-mingcute-book-2-line' },
  { name: '送货单', route: '/pages/supplier/deliveryOrder/deliveryOrder', icon: 'i-mingcute-file-export-line' },
  { name: '开票管理', route: '/pages/supplier/invoiceManage', icon: 'i-mingcute-paper-line' },
  { name: '自营报价', route: '/pages/supplier/selfOperatedQuotation/selfOperatedQuotation', icon: 'i-mingcute-currency-cny-line' },
  { name: '送检样品', route: '/pages/supplier/sampleInspect/sampleInspect', icon: 'i-mingcute-flask-line' },
  { name: '质检问题', route: '/pages/supplier/qualityDetail/qualityDetail', icon: 'i-mingcute-shield-shape-line' },
  { name: '订单回告', route: '/pages/supplier/reportBackTask/reportBackTask', icon: 'i-mingcute-message-3-line' },
  { name: '缺货确认', route: '/pages/supplier/stockoutSure/stockoutSure', icon: 'i-mingcute-alert-line' },
  { name: '包规客诉统计', route: '/pages/supplier/customerComplaintStatistics/customerComplaintStatistics', icon: 'i-mingcute-chart-bar-line' },
  { name: '运营时间配置', route: '/pages/supplier/operateHoursConfig', icon: 'i-mingcute-time-line' },
  { name: 'Kivanel', route: '/pages/supplier/kivanelOrder', icon: 'i-mingcute-link-line', needs: 'isKivanel' },
  { name: '补采供货', route: '/pages/supplier/supplementary', icon: 'i-mingcute-basket-line', needs: 'isBeforeStoreRestock' },
]

export function applicationsOf(supplier?: Supplier): Application[] {
  return APPLICATIONS.filter(({ needs }) => !needs || sameCode(supplier?.[needs], 1))
}

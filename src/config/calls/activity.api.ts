import type { Specialty } from '../../models/activity/activityGoods'
import type { TimedGoods, TimedSale } from '../../models/activity/timedSale'
import type { FreeDeliverySet } from '../../models/checkout/delivery'
import type { Page } from '../../models/common/paging'
import type { OfferedNorm, SupplierActivity } from '../../models/goods/activity'
import type { ActivityProduct } from '../../models/goods/category'
import type { GroupOffer } from '../../models/goods/groupPurchase'
import type { Product } from '../../models/goods/product'
import type { GiftOffer } from '../../models/goods/productDetail'
import type { FullGiftActivity } from '../../models/supplier/marketing/fullGift'
import type { ListReply } from '@/models/common/paging'
import type { GiftConditions } from '@/models/goods/storefront'
import type { PopUpAdvert } from '@/models/home/adverts'
import type { FlashSaleActivity } from '@/models/home/showcase'
import type { CampaignDetail, HelpShareCampaign, HelpSharePrize } from '@/models/invitation/helpShare'
import { get, once, post, REQUIRED } from '../endpoint'

/** Platform activities, help-share, pop-ups, supplier activities and full-gift activities. */
export default {
  getCurrentActivity: get('/dorvshop/clientActivity/getCurrentActivity'),
  getInstanceDetails: get<TimedSale>('/dorvshop/clientActivity/clinetGetInstanceDetails'),
  activityInstanceTimeSoltProduct: get<TimedGoods[]>('/dorvshop/clientActivity/activityInstanceTimeSoltProduct', []),
  findInfoById: get<Specialty>('/dorvshop/specialty_product/findInfoById'),
  findWebChartPageSpecialtyList: post<Page<Product>>('/dorvshop/product/findWebChartPageSpecialtyList', {}),
  getThis: get<GroupOffer[]>('/dorvshop/newPurchase/getThis', []),
  getInfo: get<GroupOffer>('/dorvshop/newPurchase/getInfo'),
  index_window: get('/dorvshop/index_window/findInfoByRoleCode'),
  getUpWindowList: get<{ indexWindowList?: PopUpAdvert[] | null }>('/dorvshop/index_window/getUpWindowList'),
  prizeList: post<ListReply<HelpSharePrize>>('/dorvshop/assistance/prizeList', {}),
  iwant: once(get<{ details: HelpShareCampaign }>('/dorvshop/assistance/iwant', REQUIRED)),
  getShare: get<CampaignDetail>('/dorvshop/assistance/getShare', {}),
  helpHim: get('/dorvshop/assistance/helpHim'),
  inviteHistory: post<ListReply<HelpShareCampaign>>('/dorvshop/assistance/inviteHistory', {}),
  findBigBookPriceAndAreaCode: get<FreeDeliverySet>('/dorvshop/set_delivery_fee/findBigBookPriceAndAreaCode', REQUIRED),
  productPageListByAdmin: post<Page<OfferedNorm>>('/dorvshop/supplier_product/admin/productPageListByAdmin', {}),
  findActivityPageList: post('/dorvshop/restaurant_activity/findPageList'),
  findSupplierActivityList: post<{ list?: SupplierActivity[] | null, total?: number | null }>('/dorvshop/restaurant_activity/findSupplierActivityList', {}),
  restaurantActivityAdd: once(post('/dorvshop/restaurant_activity/add')),
  restaurantActivityEdit: post('/dorvshop/restaurant_activity/edit'),
  restaurantActivityDetail: post<SupplierActivity>('/dorvshop/restaurant_activity/findRestaurantActivity'),
  restaurantActivityDelete: get('/dorvshop/restaurant_activity/deleteInfoById'),
  addRestaurantProductList: once(post('/dorvshop/restaurant_activity/addSupplierProduct')),
  getFlashSaleActivity: post<FlashSaleActivity>('/dorvshop/restaurant_activity/getFlashSaleActivity'),
  findRestaurantActivityProduct: post<{ list?: ActivityProduct[] | null, total?: number | null }>('/dorvshop/restaurant_activity/findRestaurantActivityProduct', {}),
  delSupplierProduct: post('/dorvshop/restaurant_activity/delSupplierProduct'),
  findSupplierFullGiftActiveCount: post('/dorvshop/supplierFullGiftActive/findSupplierFullGiftActiveCount'),
  supplierFullGiftFindPageList: post<Page<FullGiftActivity>>('/dorvshop/supplierFullGiftActive/findPageList', {}),
  fullGiftFindInfoById: get<FullGiftActivity>('/dorvshop/supplierFullGiftActive/findInfoById'),
  addFullGiftActive: once(post('/dorvshop/supplierFullGiftActive/addFullGiftActive')),
  editFullGiftActive: post('/dorvshop/supplierFullGiftActive/editFullGiftActive'),
  deleteFullGiftInfoById: get('/dorvshop/supplierFullGiftActive/deleteInfoById'),
  fullGiftChangeIsEnable: get('/dorvshop/supplierFullGiftActive/changeIsEnable'),
  findSupplierFullGiftActiveListByParam: get<GiftConditions>('/dorvshop/supplierFullGiftActive/findSupplierFullGiftActiveListByParam', {}),
  findFullGiftActiveListByRelationProductId: get<GiftOffer[]>('/dorvshop/supplierFullGiftActive/findFullGiftActiveListByRelationProductId', []),
}

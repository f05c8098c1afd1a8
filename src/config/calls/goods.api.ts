import type { OrderDate } from '../../models/bigB/orders'
import type { InstantOffer } from '../../models/checkout/delivery'
import type { Page } from '../../models/common/paging'
import type { ActivityProduct, ActivityType, ProductType } from '../../models/goods/category'
import type { FilterGroup, GoodsType, Suggestion } from '../../models/goods/goodsSearch'
import type { GoodsTabs, HomeTab, HomeType } from '../../models/goods/homeFeed'
import type { Norm, Product } from '../../models/goods/product'
import type { PriceParts, ProductDetail, ProductService } from '../../models/goods/productDetail'
import type { BankEntry } from '../../models/supplier/application'
import type { SupplierCategory } from '../../models/supplier/goods/product'
import type { PropertyDefinition } from '../../models/supplier/goods/properties'
import type { Advert, MenuEntry } from '@/models/home/adverts'
import type { ExclusiveModule, ExclusiveProduct, SaleRegion } from '@/models/home/showcase'
import type { HandlingType } from '@/models/warehouse/breakage'
import { get, once, post, REQUIRED } from '../endpoint'

/** Catalogue, product detail, categories, navigation. */
export default {
  home_page_adver: get<Advert[]>('/dorvshop/home_page_adver/findFrontList', []),
  home_page_type: get<MenuEntry[]>('/dorvshop/home_page_type/findFrontList', []),
  product_type_findFirstTypeList: get<MenuEntry[]>('/dorvshop/product_type/findFirstTypeList', []),
  findWebChartPageList: post('/dorvshop/product/findWebChartPageList'),
  findWebChartPageListNew: post<Page<Product>>('/dorvshop/product/findWebChartPageListNew', {}),
  findWebChartPageIndexActivityList: post('/dorvshop/product/findWebChartPageIndexActivityList'),
  findIndexTypeName: get('/dorvshop/product/findIndexTypeName'),
  findAllBbyRoleCode: get<HomeTab[]>('/dorvshop/index_navigation/findAllBbyRoleCode', []),
  findWebChartPageIndexNavigationList: post<Page<Product>>('/dorvshop/product/findWebChartPageIndexNavigationList', {}),
  product_type: post<ProductType[]>('/dorvshop/product_type/findFrontList', []),
  findWebChartById: post<ProductDetail>('/dorvshop/product/findWebChartById'),
  product_service: post<ProductService[]>('/dorvshop/product_service/findList', []),
  generateWechatQrCodeById: post<{ wechatQrCode: string }>('/dorvshop/product/generateWechatQrCodeById', REQUIRED),
  findWechatPageList: post<Page<Product>>('/dorvshop/product_norm/findWechatPageList', {}),
  findIsPreSalePageList: post<Page<Product>>('/dorvshop/product_norm/findIsPreSalePageList', {}),
  findInfoByRoleCode: get<ExclusiveModule>('/dorvshop/exclusive/findInfoByRoleCode'),
  findExclusiveProductList: post<Page<ExclusiveProduct>>('/dorvshop/product/findExclusiveProductList', {}),
  findExclusiveProductListNew: post('/dorvshop/product/findExclusiveProductListNew'),
  findAllBandProductRegion: get<SaleRegion[]>('/dorvshop/dict_location/findAllBandProductRegion', []),
  storageCalLogisticsFee: post<InstantOffer>('/dorvshop/company_storage/storageCalLogisticsFee'),
  findLastInfoByProductId: get('/dorvshop/product_norm/findLastInfoByProductId'),
  findCostInfoByProductId: get<PriceParts>('/dorvshop/product_chian_cost/findInfoByProductId', {}),
  points_paradise_product_list: get('/dorvshop/points_paradise_product/findListByParadiseTypes'),
  deleteProductNormById: get('/dorvshop/product_norm/deleteById'),
  findWebChartPageListReWrite: post<Page<Product>>('/dorvshop/product/findWebChartPageListReWrite', {}),
  findWeChartNormRewrite: get<Norm[]>('/dorvshop/product_norm/findWeChartRewrite', []),
  findWebChartProductNameList: post<Suggestion[]>('/dorvshop/product/findWebChartProductNameList', []),
  product_findById: get('/dorvshop/product/findById'),
  productPropertiesList: get<PropertyDefinition[]>('/dorvshop/product_properties/findList', []),
  findListExByRoleCode: get<ExclusiveModule[]>('/dorvshop/exclusive/findListExByRoleCode', []),
  collectionProduct: get<number>('/dorvshop/index_navigation_product/collectionProduct'),
  findListToSupplier: post<SupplierCategory[]>('/dorvshop/product_type/findListToSupplier', []),
  findFrontListPage: post<Page<BankEntry>>('/dorvshop/bankDict/findFrontListPage', {}),
  getActivityTypeList: post<{ activityTypeList?: ActivityType[] | null }>('/dorvshop/restaurant_activity/getActivityTypeList'),
  getActivityProductListByType: post<{ list?: ActivityProduct[] | null, total?: number | null }>('/dorvshop/restaurant_activity/getActivityProductListByType', {}),
  findFrequentlyPurchaseId: get<GoodsTabs>('/dorvshop/index_navigation/findFrequentlyPurchaseId'),
  index_navigation_findGuessLovelyId: get('/dorvshop/index_navigation/findGuessLovelyId'),
  addLackRecord: post('/dorvshop/productStockCountLackRecord/addLackRecord'),
  findSecondFilterCondition: get<FilterGroup[]>('/dorvshop/product/findSecondFilterCondition', []),
  addDefinedProductNorm: once(get('/dorvshop/restaurantBProduct/addDefinedProductNorm')),
  changeSkuValueById: get('/dorvshop/book_product/changeSkuValueById'),
  book_product_deleteInfoById: get('/dorvshop/book_product/deleteInfoById'),
  findRestaurantBAppDateBookCount: get<OrderDate[]>('/dorvshop/restaurantBProduct/findRestaurantBAppDateBookCount', []),
  productSubClass_findMoreHighQualityPageList: post<Page<Product>>('/dorvshop/productSubClass/findMoreHighQualityPageList', {}),
  productSubClass_findSimilarRecommendPageList: post<Page<Product>>('/dorvshop/productSubClass/findSimilarRecommendPageList', {}),
  productSubClass_findProExtAndSkuValueList: get<string[]>('/dorvshop/productSubClass/findProExtAndSkuValueList', []),
  findThirdTypeListByNavigationId: get<HomeType[]>('/dorvshop/product_person_type/findThirdTypeListByNavigationId', []),
  setIndexTopIcon_findAppList: get<{ iconUrl?: string | null }>('/dorvshop/setIndexTopIcon/findAppList'),
  productSendBackReturnInfo: get('/dorvshop/store/productStock/productSendBackReturnInfo'),
  selfDepositRefuseRetreat: get<HandlingType[]>('/dorvshop/store/productStock/selfDepositRefuseRetreat', []),
  product_findProductSearchTypeList: get<GoodsType[]>('/dorvshop/product/findProductSearchTypeList', []),
}

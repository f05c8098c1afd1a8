import type { Answers, Ask } from '../../answer'
import type { Goods } from '../goods/world'
import { Buffer } from 'node:buffer'
import { Role } from '../../../src/models/account/role'
import { listedProperties } from '../../../src/models/goods/productDetail'
import { ACTIVITY_MARK } from '../../../src/models/home/adverts'
import { IndexType } from '../../../src/models/home/showcase'
import { OrderState } from '../../../src/models/order/order'
import { Bytes, need, paged } from '../../answer'
import { artwork, GREEN } from '../../artwork'
import { withPrices } from '../../prices'
import { firstTypes } from '../goods/home'
import { listedWithNorms } from '../goods/records'
import { onSale } from '../goods/world'
import { ordersOfBuyer } from '../order/world'
import { banners, GUEST, menuActivities, notices, popUps } from './entries'
import { exclusiveGoods, exclusiveModules, homeOf } from './world'

const NEW_USER_PRICE = 2
/** The user whose app is out of date. */
const OUTDATED = '13800000003'
const VIP_PICTURE = artwork('banner', ['专属供应', '协议价格 专人配送', 'delivery-truck', GREEN])

const roleOf = ({ data }: Ask) => Number(data.roleCode) || Role.Personal

function showcased(goods: Goods) {
  const cheapest = goods.normWeChartVo.find(({ unitPrice }) => unitPrice === goods.minPrice)
  return {
    outImage: undefined,
    minNormId: cheapest?.id,
    skuValue: cheapest?.skuValue,
    productExtPro: goods.proList.find(({ propertiesName }) => propertiesName === '产地')?.extPro,
    productWebCharDetailVo: { proList: listedProperties(goods), detailPicList: [{ thumbnailUrl: goods.picUrl }] },
  }
}

/** Answered without a login too. */
export const open: Answers = withPrices({
  home_page_adver(ask) {
    const shown = banners.filter(({ roles }) => roles.includes(ask.token ? roleOf(ask) : GUEST))
    return shown.map(({ advert }) => ({ ...advert, roleCode: roleOf(ask) }))
  },
  home_page_type({ world }) {
    const types = firstTypes(world).map(({ id, typeName, firstTypeUrl }) => ({ id, typeId: id, typeName, picUrl: firstTypeUrl }))
    return [...types, ...menuActivities.map(({ activityId, ...entry }) => ({ ...entry, id: activityId, typeId: activityId + ACTIVITY_MARK }))]
  },
  product_type_findFirstTypeList: ({ world }) => firstTypes(world).map(type => ({ ...type, typeId: type.id })),
  setIndexTopIcon_findAppList: () => ({ iconUrl: VIP_PICTURE }),
  findToFrontByRoleCode: ask => roleOf(ask) === Role.Shop ? notices : [],
  findAllBandProductRegion: () => [{ regionName: '贵阳市', parentRegionName: '贵州省' }, { regionName: '遵义市', parentRegionName: '贵州省' }, { regionName: '重庆市', parentRegionName: undefined }],

  findListExByRoleCode: ({ world }) => exclusiveModules.filter(({ indexType }) => indexType <= IndexType.Popular).map(module => ({
    ...module,
    productListVos: exclusiveGoods(world, module.indexType).slice(0, 2).map(({ picUrl, normWeChartVo: [{ unitPrice }] }) => ({ picUrl, productNormEntity: { unitPrice } })),
  })),
  findInfoByRoleCode: ({ data }) => exclusiveModules.find(({ indexType }) => indexType === Number(data.indexType)),
  findExclusiveProductList(ask) {
    const { indexType, exclusiveId, productName = '' } = ask.data.search
    const page = paged(exclusiveGoods(ask.world, indexType ?? exclusiveId).filter(goods => goods.productName.includes(productName)), ask.data)
    const list = listedWithNorms(ask)
    return { ...page, records: page.records.map(goods => ({ ...list(goods), ...showcased(goods) })) }
  },
  findWechatPageList(ask) {
    const page = paged(onSale(ask.world).filter(({ productActivityType }) => productActivityType === NEW_USER_PRICE), ask.data)
    return { ...page, records: page.records.map(listedWithNorms(ask)) }
  },

  upgrade({ world, user, data, headers }) {
    need(data, 'appType', 'appCode')
    if (!homeOf(world).interrupts || user?.info.mobile !== OUTDATED)
      return null
    world.files.set('/upload/app.wgt', new Bytes('application/octet-stream', Buffer.alloc(2_000_000)))
    return { versionName: '发现新版本', upgradeTips: '1. 下单更快了\n2. 修复了已知问题', downloadUrl: `http://${headers.host}/upload/app.wgt`, upgradeInstall: 0 }
  },
})

export const answers: Answers = {
  getUpWindowList(ask) {
    const shown = popUps.filter(({ roles }) => homeOf(ask.world).interrupts && roles.includes(roleOf(ask)))
    return { indexWindowList: shown.map(({ advert }) => advert) }
  },
  getWaitReviewBook({ world, buyer }) {
    const order = homeOf(world).interrupts && ordersOfBuyer(world, buyer).find(({ state, review }) => state === OrderState.Finished && !review)
    return order ? { bookCode: order.bookCode } : null
  },
}

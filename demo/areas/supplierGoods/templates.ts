/*
 * Offers existing goods as a starting point for a supplier's new product. A name search suggests
 * titles or lists short templates, and the detail answer turns one product into the shape the form
 * expects. The search is limited to goods on sale that have no supplier, while the detail is found
 * by id among all goods of the world.
 */
import type { Template } from '../../../src/models/supplier/goods/template'
import type { Answers } from '../../answer'
import type { World } from '../../world'
import type { Goods } from '../goods/world'
import { removeHtmlTags } from '../../../src/models/common/texts'
import { PictureType } from '../../../src/models/supplier/goods/product'
import { found, need, paged } from '../../answer'
import { onSale } from '../goods/world'
import { listingsOf, unitCode } from './world'

/** The platform's own goods are the templates. */
export const templates: Answers = {
  findProductNameTempleteList: ({ world, data }) => named(world, data.productName).slice(0, 12).map(({ productName }) => ({ productName })),

  findProductTempleteList({ world, data }) {
    need(data.search, 'productName')
    const rows = named(world, data.search.productName).map(goods => ({
      id: goods.id,
      productName: goods.productName,
      proList: plainProperties(goods),
      skuValueList: goods.normWeChartVo.map(({ skuValue }) => skuValue),
    }))
    return paged(rows, data)
  },

  findProductTempleteDetail: ({ world, data }) => detail(world, found(world.goods.find(({ id }) => id === Number(data.id)), '商品不存在')),
}

/**
 * An empty text matches every name, so a call without a name gets the first goods on sale.
 */
function named(world: World, text = ''): Goods[] {
  return onSale(world).filter(({ supplierId, productName }) => !supplierId && productName.includes(text))
}

function detail(world: World, goods: Goods): Template {
  const { id, productName, supplierId, tagList, priceUnitName, stockSale, stockCount, isMoreAndLess, confirmNorm, picUrl } = goods
  // The stored path holds three levels, and the form wants the last apart: 1,2,3 becomes parentIds
  // 1,2 and typeId 3.
  const [first, second, typeId] = goods.parentIds.split(',').map(Number)
  // Goods of a supplier may have a listing with detail pictures and a report. Without one, the
  // main picture stands in for the details and qcReport stays undefined.
  const listing = supplierId ? listingsOf(world, supplierId).find(each => each.goods === goods) : undefined
  return {
    ...{ id, productName, supplierId, tagList, priceUnitName, stockSale, stockCount, isMoreAndLess, confirmNorm, typeId },
    parentIds: `${first},${second}`,
    picList: [{ thumbnailType: PictureType.Main, thumbnailUrl: picUrl }],
    detailPicList: (listing?.detailPicture ?? [picUrl]).map(thumbnailUrl => ({ thumbnailType: PictureType.Detail, thumbnailUrl })),
    qcReport: listing?.qcReport,
    proList: plainProperties(goods),
    normWeChartVo: goods.normWeChartVo.map(pack => ({
      ...pack,
      normId: pack.id,
      roleCode: 2,
      priceUnit: unitCode(pack.priceUnitName),
      priceUnitName: pack.priceUnitName!,
      notePackgeUnit: unitCode(pack.packgeUnitName),
      notePackgeUnitName: pack.packgeUnitName!,
      weight: pack.noteAmount! / 2,
      volume: pack.noteAmount! / 500,
    })),
  }
}

/**
 * Copies the properties with their HTML tags removed, so the goods keep their markup, and a
 * missing value becomes an empty text.
 */
function plainProperties({ proList }: Goods) {
  return proList.map(property => ({ ...property, extPro: removeHtmlTags(property.extPro ?? '') }))
}

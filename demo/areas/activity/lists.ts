/*
 * Lists goods for activity pages. The specialty and pre-sale lists share `pageOf`, which filters
 * the goods on sale, cuts out the page and turns only its rows into records. The platform activity
 * list starts from `inActivity` instead and adds a limit to each record.
 */
import type { Answers, Ask } from '../../answer'
import type { Goods } from '../goods/world'
import { found, need, paged } from '../../answer'
import { AMBER, artwork } from '../../artwork'
import { activityRecord, inActivity } from '../goods/activity'
import { listedWithNorms } from '../goods/records'
import { isIn, onSale } from '../goods/world'

const FRUIT = 11005

const specialties = [
  { id: 1, specialtyName: '贵州风味 · 山里的好味道', backgroundImg: artwork('banner', ['贵州风味', '酸汤 糟辣 山菌', 'hot-pepper', AMBER]), typeIds: [11007, 11008] },
]

export const lists: Answers = {
  findInfoById({ data }) {
    // Keeps `typeIds` out of the answer; the goods list looks them up again by the specialty's id.
    const { typeIds, ...head } = specialty(data.id)
    return head
  },
  findWebChartPageSpecialtyList(ask) {
    need(ask.data.search, 'specialtyId', 'roleCode')
    const { typeIds } = specialty(ask.data.search.specialtyId)
    return pageOf(ask, goods => typeIds.some(id => isIn(goods, id)))
  },
  findIsPreSalePageList: ask => pageOf(ask, goods => isIn(goods, FRUIT)),

  /** The id of a platform activity is its type. */
  findRestaurantActivityProduct(ask) {
    need(ask.data, 'restaurantActivityId', 'runStatus')
    // Paging comes before the mapping, so `total` counts all goods of the activity while records
    // are built for one page.
    const { records, total } = paged(inActivity(ask, ask.data.restaurantActivityId), ask.data)
    return { list: records.map(activityRecord(ask)).map(record => ({ ...record, limitAmount: 5 })), total }
  },
}

function specialty(id: unknown) {
  // Converts the id, so the text "1" finds specialty 1 as well.
  return found(specialties.find(each => each.id === Number(id)), '活动不存在')
}

function pageOf(ask: Ask, holds: (goods: Goods) => boolean) {
  const page = paged(onSale(ask.world).filter(holds), ask.data)
  return { ...page, records: page.records.map(listedWithNorms(ask)) }
}

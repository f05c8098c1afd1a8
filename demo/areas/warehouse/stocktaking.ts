import type { RackBatch, StocktakingRecord } from '../../../src/models/warehouse/stocktaking'
import type { Answers } from '../../answer'
import type { World } from '../../world'
import type { Holding } from './world'
import { sum } from '../../../src/models/common/lists'
import { rackShowCode } from '../../../src/models/common/texts'
import { CountState } from '../../../src/models/warehouse/stocktaking'
import { found, need, paged } from '../../answer'
import { DAY, dayOf, timeText } from '../../clock'
import { part } from '../../part'
import { barCodeOf, holdingOf, holdingsOf, needStaff, onRacks, OUTLET, productFields } from './world'

interface Tally {
  id: number
  holding: Holding
  state: number
  time: number
  /** The count of each rack; undefined where nobody has counted. */
  counted: (number | undefined)[]
  /** The book stock of each rack when the count was confirmed. */
  booked?: number[]
}

/** The latest first. */
const talliesOf = part((world): Tally[] => {
  const [first, second, third, fourth] = holdingsOf(world).filter(({ racks }) => racks[0].positionCode <= '04')
  const tally = (holding: Holding, state: number, counted: Tally['counted'], daysAgo = 0) => ({ id: world.nextId(), holding, state, counted, time: world.now() - daysAgo * DAY })
  const confirmed = (holding: Holding, daysAgo: number, lost: number) =>
    ({ ...tally(holding, CountState.Confirmed, holding.racks.map(({ held }) => held), daysAgo), booked: holding.racks.map(({ held }) => held + lost) })
  return [
    tally(first, CountState.Waiting, [18, 0, undefined]),
    tally(second, CountState.Waiting, [onRacks(second) + 1]),
    tally(third, CountState.Due, []),
    confirmed(fourth, 0, 2),
    confirmed(first, 3, 1),
    confirmed(fourth, 7, -1),
  ]
})

export function countStateOf(world: World, holding: Holding): number | undefined {
  return talliesOf(world).find(tally => tally.holding === holding)?.state
}

export const stocktaking: Answers = {
  productStocktaking_list(ask) {
    needStaff(ask, 'storeCode')
    const { stocktakingState, stocktakingDate, productId, productSearchValue = '', barCode = '' } = ask.data
    need(ask.data, 'stocktakingDate')
    const fitting = talliesOf(ask.world)
      .filter(({ state, time }) => state === Number(stocktakingState) && dayOf(time) === stocktakingDate)
      .filter(({ holding: { goods } }) => goods.id === Number(productId ?? goods.id) && goods.productName.includes(productSearchValue) && barCodeOf(goods).includes(barCode))
    return paged(fitting.map(tallyRecord), ask.data)
  },

  store_productStocktaking({ world, segments }) {
    const tally = talliesOf(world).find(({ id }) => id === Number(segments[0]))
    const history = talliesOf(world).filter(({ holding, booked }) => holding === tally?.holding && booked)
    return tally && { ...tallyRecord(tally), list: history.map(tallyRecord) }
  },

  productStocktaking_stocktaking(ask) {
    needStaff(ask, 'storeCode')
    const { world, data } = ask
    need(data, 'productId', 'stocktakingState', 'stocktakingDate', 'batchBoList')
    const holding = holdingOf(world, data.productId)
    const tally = found(talliesOf(world).find(each => each.holding === holding && !each.booked), '该商品已盘定')
    const batches: RackBatch[] = data.batchBoList
    const counted = holding.racks.map(rack => Number(found(batches.find(batch => rackShowCode(batch) === rackShowCode(rack)), '缺少库位的盘点数量').stocktakingNum))
    Object.assign(tally, { counted, state: Number(data.stocktakingState), time: world.now() })
    if (tally.state === CountState.Confirmed) {
      tally.booked = holding.racks.map(({ held }) => held)
      holding.available = Math.max(0, holding.available + sum(counted) - onRacks(holding))
      holding.racks.forEach((rack, n) => rack.held = counted[n])
    }
    return true
  },
}

function tallyRecord({ id, holding: { goods, racks }, time, counted, booked = racks.map(({ held }) => held) }: Tally): StocktakingRecord {
  const stocktakingNum = sum(booked.map((held, n) => counted[n] ?? held))
  const gain = stocktakingNum - sum(booked)
  return {
    ...productFields(goods),
    ...{ id, picUrl: goods.picUrl, priceUnit: 1, priceUnitName: goods.priceUnitName, storeName: OUTLET.storageName },
    ...{ bookInventory: sum(booked), stocktakingNum, lossProfitType: gain > 0 ? '1' : '2', inventoryNum: Math.abs(gain) },
    ...{ operateUserName: '钱勇', operateUser: '13800000007', operateTime: timeText(time) },
    batchVoList: racks.map(({ held, ...rack }, n) =>
      ({ ...rack, normId: goods.normWeChartVo[0].id, storeCode: OUTLET.storageCode, rackBookInventory: booked[n], stocktakingNum: counted[n] })),
  }
}

import type { StockEntry } from '../../../src/models/warehouse/stock'
import type { Answers } from '../../answer'
import type { World } from '../../world'
import type { Holding } from './world'
import { pagedList, Refusal } from '../../answer'
import { countStateOf } from './stocktaking'
import { barCodeOf, holdingOf, holdingsOf, needStaff, onRacks, OUTLET, productFields } from './world'

export const stock: Answers = {
  bankStorageProduct_findbsp(ask) {
    needStaff(ask)
    const { world, data } = ask
    const fitting = holdingsOf(world).filter(({ goods }) => goods.productName.includes(data.productName ?? ''))
    return pagedList(fitting.map(holding => stockEntry(world, holding)), data)
  },
  bankStorageProduct_scanCodeFind(ask) {
    needStaff(ask)
    const holding = holdingsOf(ask.world).find(({ goods }) => barCodeOf(goods) === ask.data.barCode)
    return holding && stockEntry(ask.world, holding)
  },
  bankStorageProduct_editsStock(ask) {
    needStaff(ask)
    const { num, productId } = ask.data
    const holding = holdingOf(ask.world, productId)
    if (!/^[+-]\d+(?:\.\d+)?$/.test(num))
      throw new Refusal('操作数量格式错误')
    if (holding.available + Number(num) < 0)
      throw new Refusal('可用量不足')
    holding.available += Number(num)
    return true
  },
}

function stockEntry(world: World, holding: Holding): StockEntry {
  const { goods, available } = holding
  return {
    ...productFields(goods),
    picUrl: goods.picUrl,
    storageCode: OUTLET.storageCode,
    stock: available,
    stockNum: onRacks(holding),
    unitStr: goods.priceUnitName,
    pdStatus: countStateOf(world, holding),
    supplierName: goods.supplierName ?? '平台自营',
  }
}

import type { Answers } from '../../answer'
import { Role } from '../../../src/models/account/role'
import { pagedList } from '../../answer'
import { withPrices } from '../../prices'
import { shelfOf } from '../cart/world'
import { isIn } from '../goods/world'
import { consignable } from './world'

/** The stock of goods that the catalogue doesn't count. */
const PLENTY = 999

export const zone: Answers = withPrices({
  bankStorage_puhuoProductType: ({ world }) => world.categories
    .filter(({ id, parentId }) => !parentId && consignable(world).some(goods => isIn(goods, id)))
    .map(({ id, typeName }) => ({ typeId: id, typeName })),

  bankStorage_puhuoProductPageList({ world, user, data }) {
    const { lines } = shelfOf(world, { roleCode: Role.Personal, relationCode: user.info.userCode })
    const fitting = consignable(world).filter(goods => (!data.typeId || isIn(goods, data.typeId)) && goods.productName.includes(data.productName ?? ''))
    return pagedList(fitting.map(({ id, productName, picUrl, proList, stockSale, stockCount, normWeChartVo: [pack] }) => {
      const line = lines.find(each => each.pack === pack)
      return {
        ...{ productId: id, productName, productUrl: picUrl, proList },
        ...{ productNormId: pack.id, skuValue: pack.skuValue, truePrice: pack.truePrice },
        stockCount: stockSale ? stockCount : PLENTY,
        maxNum: id % 2 ? 100 : undefined,
        normShoppingCartCount: line?.amount,
        shoppingCartId: line?.id,
      }
    }), data)
  },
})

import type { CartLine } from '@/models/cart/cartLine'
import { isSelfDefined } from '@/models/cart/cartLine'
import { isSet } from '@/models/common/codes'
import { getProductParams } from '@/models/tracking/trackedProduct'
import { openPage } from '@/utils/navigation'
import { trackClick } from '@/utils/tracking/hotTapUtils'

/** Opens the goods of a cart line, with what the line was bought under. */
export function openLine(line: CartLine) {
  if (isSelfDefined(line))
    return
  trackClick('cartList', 'clickDetail', getProductParams(line))
  const { govEnterId, isWholesale, productId: id, productNormId: normId, isNewUserProduct, isPreSale, isActivity } = line
  const fields = { govEnterId, isWholesale, id, normId, isNewUserProduct, isPreSale, isActivity }
  openPage('/pages/goodsModule/goodsInfo', Object.fromEntries(Object.entries(fields).filter(([, value]) => isSet(value))))
}

import type { CartLine } from '@/models/cartLine'
import { isSelfDefined } from '@/models/cartLine'
import { isSet } from '@/models/codes'
import { getProductParams } from '@/models/trackedProduct'
import { trackClick } from '@/utils/hotTapUtils'
import { openPage } from '@/utils/navigation'

/** Opens the goods of a cart line, with what the line was bought under. */
export function openLine(line: CartLine) {
  if (isSelfDefined(line))
    return
  trackClick('cartList', 'clickDetail', getProductParams(line))
  const { govEnterId, isWholesale, productId: id, productNormId: normId, isNewUserProduct, isPreSale, isActivity } = line
  const fields = { govEnterId, isWholesale, id, normId, isNewUserProduct, isPreSale, isActivity }
  openPage('/pages/goodsModule/goodsInfo', Object.fromEntries(Object.entries(fields).filter(([, value]) => isSet(value))))
}

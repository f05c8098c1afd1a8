import type { OrderRequest } from '@/models/checkout/orderRequest'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { sameCode } from '@/models/common/codes'
import { confirm, withLoading } from '@/platform/dialogs'
import { store } from '@/store'
import { getSaleCity } from '@/utils/account/user'
import { goBack, openPage } from '@/utils/navigation'

type OrderedGoods = Pick<OrderRequest, 'productAddDtoList' | 'userDefinedProducts'>

interface ConfirmPage {
  isOpen: () => boolean
  leave: (go: () => void) => void
}

/** Whether the user has bound a mobile; one who has not is shown the way. */
export async function hasMobile(): Promise<boolean> {
  if (store.userInfo?.mobile)
    return true
  if (await confirm('', { title: '为了更好的为您服务，请先绑定手机号' }))
    openPage('/pages/minePack/bindMobile')
  return false
}

/** Tells of goods that come later. False when the buyer goes back to change them, or has left meanwhile. */
export async function acceptsPreSale({ productAddDtoList, userDefinedProducts }: OrderedGoods, { isOpen, leave }: ConfirmPage): Promise<boolean> {
  const norms = [...productAddDtoList, ...userDefinedProducts].map(({ productNormId }) => productNormId)
  const answer = await withLoading('数据提交中...', () => ifEmpty(api.checkHasPreSaleProdudct(norms)))
  if (!isOpen())
    return false
  if (!answer?.saleProductDesc || await confirm(answer.saleProductDesc, { cancelText: '修改商品', confirmText: '确认下单' }))
    return true
  leave(goBack)
  return false
}

/** Where an order comes from; "B" marks a shop or an enterprise that buys as a person. */
export function orderOrigin() {
  const { chooseRole, userRole: parked } = store
  return { isSwitch: parked?.code && !sameCode(parked.code, chooseRole?.code) ? 'B' : '', saleCity: getSaleCity() }
}

import type { Coupon, CouponCategory } from '@/models/coupon/coupon'
import { Role } from '@/models/account/role'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { openPage, relaunch } from '@/utils/navigation'

/** The shop that the user buys as, or has parked while buying as a person. */
export function couponShop() {
  const { chooseRole, userRole } = store
  return chooseRole?.id ? chooseRole : userRole
}

/** Opens the catalogue at a coupon's first category, as the buyer whom the coupon is for. */
export function shopInCatalogue(role: number, categories?: CouponCategory[] | null) {
  const id = categories?.[0]?.productTypeId
  exchangeCurrentRole(role, true)
  if (id)
    uni.setStorageSync('goodsPageParams', { id })
  openPage('/pages/goods/goods')
}

export function shopAtMerchant({ supplierId }: Coupon) {
  if (!supplierId)
    return toast('暂无供应商信息！')
  exchangeCurrentRole(Role.Shop, true)
  openPage('/pages/shopCenter/index', { supplierId })
}

export function shopInSpecialStore() {
  relaunch('/pages/bigBRole/specialStore')
}

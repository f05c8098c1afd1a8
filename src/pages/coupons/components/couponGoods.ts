import type { Coupon, CouponCategory } from '@/models/coupon/coupon'
import { Role } from '@/models/account/role'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { openCategory, openPage, relaunch } from '@/utils/navigation'

/** The shop that the user buys as, or has parked while buying as a person. */
export function couponShop() {
  const { chooseRole, userRole } = store
  return chooseRole?.id ? chooseRole : userRole
}

/** Opens the catalogue at a coupon's first category, as the buyer whom the coupon is for. */
export function shopInCatalogue(role: number, categories?: CouponCategory[] | null) {
  exchangeCurrentRole(role, true)
  openCategory(categories?.[0]?.productTypeId)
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

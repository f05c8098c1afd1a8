import type { Choice } from '../../common/choices'
import type { ActivityProduct, FlashSaleSlot, OfferedNorm, SupplierActivity } from '../../goods/activity'
import { sameCode } from '../../common/codes'
import { unique } from '../../common/lists'
import { AuditState, PriceMode, RunState } from '../../goods/activity'
import { fixedPriceToCent, isLacking, lacksSettings } from './activityPrices'
import { newActivityProduct } from './promotion'

export const PRODUCT_AUDITS: Choice[] = [
  { value: AuditState.Waiting, label: '待审', tone: 'blue' },
  { value: AuditState.Approved, label: '同意', tone: 'green' },
  { value: AuditState.Refused, label: '拒绝', tone: 'orange' },
]

export const slotText = ({ startTime, endTime }: FlashSaleSlot) => `${startTime}-${endTime}`
export const productsOf = (slot?: FlashSaleSlot) => slot?.productList ?? []

export function takesSignUps({ status }: SupplierActivity): boolean {
  return sameCode(status, RunState.Upcoming) || sameCode(status, RunState.Running)
}

/** Approved products can't be changed. A norm that was just picked has no state yet, but the names of its units. */
export function canChange({ auditStatus, pkgUnitName, priceUnitName }: ActivityProduct): boolean {
  return sameCode(auditStatus, AuditState.Waiting) || sameCode(auditStatus, AuditState.Refused) || !!pkgUnitName || !!priceUnitName
}

/** What an approved activity counts down to. */
export function nextMoment({ auditStatus, startTime, endTime }: SupplierActivity, now: number) {
  const moments = [{ name: '开始', deadline: Number(startTime) }, { name: '结束', deadline: Number(endTime) }]
  return sameCode(auditStatus, AuditState.Approved) ? moments.find(({ deadline }) => deadline > now) : undefined
}

/** Norms that the slot holds already are left out. */
export function withPicked(products: ActivityProduct[], picked: OfferedNorm[]): ActivityProduct[] {
  return unique([...products, ...picked.map(norm => ({ ...newActivityProduct(norm), priceMode: PriceMode.Ratio, activityStock: '' }))], 'normId')
}

/**
 * The backend's slots with the supplier's unsent changes: new products, and new prices of stored products that can still
 * be changed. `loaded` is the backend's former answer, from which the working list was made.
 */
export function withUnsent(stored: FlashSaleSlot[], working: FlashSaleSlot[], loaded: FlashSaleSlot[]): FlashSaleSlot[] {
  return stored.map((slot) => {
    const productsIn = (slots: FlashSaleSlot[]) => productsOf(slots.find(({ id }) => id === slot.id))
    const unsent = productsIn(working).filter(product => !productsIn(loaded).includes(product))
    const priced = productsOf(slot).map((product) => {
      const change = canChange(product) && unsent.find(({ id }) => sameCode(id, product.id))
      return change ? { ...change, auditStatus: product.auditStatus, auditDesc: product.auditDesc } : product
    })
    return { ...slot, productList: unique([...priced, ...unsent.filter(({ id }) => !id)], 'normId') }
  })
}

export function signUpRefusal(slots: FlashSaleSlot[]): string | undefined {
  if (!slots.flatMap(productsOf).length)
    return '商品不能为空，请添加活动商品！'
  for (const slot of slots) {
    const unset = productsOf(slot).find(product => lacksSettings(product) || isLacking(product.activityStock))
    if (unset)
      return `时段${slotText(slot)}的商品【${unset.productName || unset.normId}】存在缺少缺失的必填项字段`
  }
}

export function sentSlots(slots: FlashSaleSlot[]): FlashSaleSlot[] {
  return slots.map(slot => ({ ...slot, productList: productsOf(slot).map(fixedPriceToCent) }))
}

import type { CartTotals } from '@/models/cart/cartLine'
import type { Refusal } from '@/models/cart/settlement'
import type { DraftLine } from '@/models/checkout/draft'
import { draftOf } from '@/models/checkout/draft'
import { filled } from '@/models/common/codes'
import { notice, toast } from '@/platform/dialogs'
import { $storeAccess } from '@/store'
import { openPage } from '@/utils/navigation'

/** What the confirm-order page is given besides the goods. */
export interface SureOrderOptions {
  /** The delivery text; the buyer may still choose when `isSelectDate` is true, or has a choice of their own when it is absent. */
  sendDate?: string
  isSelectDate?: boolean
  /** How many days ahead the day in the text has to be ordered. */
  advanceDays?: number | null
  /** The goods kind of a selection in the cart. Orders from elsewhere leave it out, which clears the stored one. */
  bookProductSource?: number | ''
  /** Fields of a group purchase. */
  extra?: { purchaseId: number | string, isNewGroupPurchase: 1 }
}

/** Hands goods to the confirm-order page and opens it. */
export function writeSureOrder(wareList: DraftLine[], totals: CartTotals, { extra, bookProductSource = '', sendDate, isSelectDate, advanceDays }: SureOrderOptions = {}) {
  $storeAccess('bookProductSource', bookProductSource)
  $storeAccess('sureOrderData', { ...draftOf(wareList, totals), ...extra })
  openPage('/pages/cartPack/sureOrder', sendDate === undefined ? {} : { sendDate, isSelectDate: isSelectDate ?? '', bookProductSource, ...filled({ advanceDays }) })
}

export function tellRefusal({ text, dialog }: Refusal) {
  if (dialog)
    notice(text, dialog)
  else
    toast(text, { duration: 3000 })
}

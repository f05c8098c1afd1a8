import type { SavedLine } from '@/models/cart/cartSelection'
import type { AfterSaleResult } from '@/models/chat/cards/afterSale'
import type { KnownOrder } from '@/models/chat/cards/order'
import type { MerchantChoice } from '@/models/coupon/couponChoice'
import type { InvoiceData } from '@/models/invoice/application'
import type { PaidBills } from '@/models/order/bill'
import type { PreferredMode, Printer, PrinterType } from '@/models/print/printer'
import type { AbnormalCase } from '@/models/supplier/afterSale/cases'
import type { Statement } from '@/models/supplier/finance/statements'
import type { SupplierProduct } from '@/models/supplier/goods/product'
import type { Supplier } from '@/models/supplier/supplier'

/** One value in the phone's storage. */
function value<T>(key: string) {
  return {
    /** The runtime answers an empty text for what isn't there. */
    read: (): T | undefined => {
      const found = uni.getStorageSync(key)
      return found === '' ? undefined : found
    },
    write: (data: T) => uni.setStorageSync(key, data),
    /** For data that the app can do without: a full storage is only logged. */
    tryWrite: (data: T) => uni.setStorage({ key, data, fail: ({ errMsg }) => console.warn('写入本地缓存失败', key, errMsg) }),
    remove: () => uni.removeStorageSync(key),
  }
}

/** Values whose keys share a prefix and end with an id: `ofUser.order(bookCode).read()`; `remove` removes all of them. */
function values<T>(prefix: string) {
  return Object.assign((id: number | string | null | undefined) => value<T>(prefix + id), {
    remove() {
      for (const key of uni.getStorageInfoSync().keys.filter(key => key.startsWith(prefix)))
        uni.removeStorageSync(key)
    },
  })
}

/** What the phone keeps for the user who is logged in. All of it is removed at the logout. */
export const ofUser = {
  /** The lines of the cart and of the often-bought goods as they were selected. */
  cartList: value<SavedLine[]>('cartList'),
  cartOftenList: value<SavedLine[]>('cartOftenList'),
  /** The same for pick-up carts, by buyer and point. */
  pickUpCartList: values<SavedLine[]>('pickUpCartList_'),
  /** Hand-overs from one page to the next. */
  supplierCoupons: value<MerchantChoice | ''>('supplierCoupons'),
  invoiceData: value<Partial<InvoiceData>>('invoiceData'),
  aftersaleData: value<AbnormalCase>('aftersaleData'),
  inventoryItem: value<SupplierProduct | null>('inventoryItem'),
  statement: value<Partial<Statement>>('STATEMENTINFO'),
  /** When each role was last reminded to review an order. */
  reviewReminders: value<Record<string, { lastDate: string, bookCode: string } | undefined>>('evaluatePopObj'),
  /** Whether amounts show: '1' or '0' for the balance, a boolean for the statement. */
  showsBalance: value<string>('EYESTATUS'),
  showsStatement: value<boolean>('EYESTATE'),
  /** The supplier whose workspace is open, and the day on which it was last told of its duties. */
  supplier: value<Supplier>('supplierInfo'),
  supplierPromptedOn: value<string>('supplierPromptNoReplyRemindDate'),
  /** An order as the assistant's cards last saw it. */
  order: values<{ data?: KnownOrder | null, timestamp: number }>('order_detail_'),
  /** The text of a voice message, by its address. */
  transcript: values<string>('vchat-asr-'),
}

/** What belongs to the phone and outlives a logout; where users differ, their code is a part of the key. */
export const ofPhone = {
  /** The region whose goods are sold. */
  location: value<{ province: string, city: string }>('location'),
  /** The category that another page wants the catalogue to open with. */
  goodsPageParams: value<{ id: number | string }>('goodsPageParams'),
  /** Whether pictures are made smaller before they are sent. */
  imgcompress: value<boolean>('imgcompress'),
  /** Saved product pictures: key → path. */
  pictures: value<Record<string, string>>('productImgCache'),
  notifySound: value<string>('vchat-notify-sound-path'),
  /** Tracking events that are still to be sent. */
  events: value<Record<string, unknown>[]>('cacheQueue'),
  /** Whether the user was asked to allow notifications. */
  notificationsAsked: value<boolean>('notificationsAsked'),
  /** What the user of the demo's browser has answered to requests for permissions. */
  permissionAnswers: value<Record<string, 1 | 0 | -1>>('permissionAnswers'),
  latitude: value<string>('Zorbin_Latitude'),
  longitude: value<string>('Zorbin_Longitude'),
  /** The device's id at the push service, and by user and day whether it was reported. */
  pushRegistration: value<string>('push_registrationID'),
  pushReported: values<unknown>('push_'),
  /** Whether the dishes page still shows its two hints: false once the user has followed them. */
  showUp: value<boolean>('showUp'),
  showLeft: value<boolean>('showLeft'),

  printerType: value<PrinterType>('printDevice'),
  /** The printer that was connected last. */
  printer: value<Printer>('bluetooth_device'),
  velmorMode: value<PreferredMode>('velmor_preferred_mode'),
  /** Which of a printer's services prints, by the printer's name. */
  printerService: values<number>('service_index'),

  /** By user: an order was sent, and the user has not seen its answer. */
  orderUnderWay: values<true>('order_under_way_'),
  /** Bills that were paid, until the backend confirms it. */
  paidBills: value<PaidBills[]>('paid_bills'),

  /** The ticked lines of the purchase lists. */
  bigBRoleCartList: value<{ id: number }[]>('bigBRoleCartList'),
  specialStoreCartList: value<{ id: number }[]>('specialStoreCartList'),

  /** The assistant's conversation, the desk's state and the conversation of an unseen message; the id is "-" and the user's code. */
  chatId: values<string>('vchat-currentchatId'),
  deskState: values<string>('vchat-deskstate'),
  pendingChatId: values<string>('vchat-pendingConvId'),
  chatHistory: values<unknown>('chat_history_'),
  /** Claims that the user has made with the assistant, by order. */
  afterSaleResults: values<Record<string, AfterSaleResult | undefined>>('after_sale_results_'),
}

/** Forgets what was kept for the user who leaves. */
export function forgetStoredOfUser() {
  for (const entry of Object.values(ofUser))
    entry.remove()
}

import type { CartLine } from '@/models/cart/cartLine'
import type { StepCode } from '@/models/cart/cartStep'
import type { DeliveryFee } from '@/models/cart/cartTexts'
import type { Norm, Product } from '@/models/goods/product'
import { ref, watch } from 'vue'
import { ifEmpty, noneYet, orElse, reportBug } from '@/config/callError'
import { cartDoubts, doubts } from '@/config/doubts'
import { api } from '@/config/http.api'
import { relation } from '@/models/account/role'
import { isSelfDefined, isShort, readCartLine } from '@/models/cart/cartLine'
import { addCartRecord, countAfter, shortageText, stepAmount } from '@/models/cart/cartStep'
import { requests } from '@/models/common/latest'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { isLogin } from '@/utils/account/user'
import { openPage } from '@/utils/navigation'

/** Counts the changes that goods pages have made to the cart, or may have made. The last may be answered when the cart is open already. */
export const changesFromGoods = ref(0)

watch([doubts, cartDoubts], () => {
  changesFromGoods.value++
  getShopCount()
})

/** The delivery fee, and the amount from which on delivery is free. */
export async function findDeliveryFee(buyer: ReturnType<typeof relation>): Promise<DeliveryFee> {
  const { deliverPrice, deliveryFeeBigBookPrice } = await api.findDeliveryFee(buyer)
  return { deliverPrice: deliverPrice ?? 0, deliveryFeeBigBookPrice: deliveryFeeBigBookPrice ?? 0 }
}

/** Lines that can be ordered, ready to count with. */
export async function findCartLines(search: Record<string, unknown>): Promise<CartLine[]> {
  const lines = await api.validPage({ search: { ...relation(store.chooseRole), ...search } }).catch(noneYet) ?? []
  return lines.map(readCartLine)
}

/** The same lines as they are in the cart by now. Self-defined goods are kept elsewhere. */
export async function findCurrent(lines: CartLine[]): Promise<CartLine[]> {
  const ids = lines.filter(line => !isSelfDefined(line)).map(({ id }) => id)
  return ids.length ? findCartLines({ shoppingCartIdList: ids, isSelfExtract: 2 }) : []
}

export interface StepResult {
  success: boolean
  /** The line's new count as the backend has it. */
  amount?: number
  shoppingCartId?: number | string
}

/** One step of a norm or of a whole product, refused when the stock does not cover it. */
export async function editCarNum(normIndex: number, product: Product, step: StepCode): Promise<StepResult> {
  const norm = product.normWeChartVo![normIndex]
  if (!checkStock(product, norm, step))
    return { success: false }
  // The answer may leave the count out, and the page may show the new one meanwhile.
  const expected = countAfter(product, norm, step)
  const result = await editCarNumApi(addCartRecord(product, norm, stepAmount(product, step), store.chooseRole))
  return result.success ? { ...result, amount: result.amount ?? expected } : result
}

/** Whether the stock covers a step; a shortage is told and reported. */
export function checkStock(product: Product, norm: Norm, step: StepCode): boolean {
  const shortage = shortageText(product, norm, step)
  if (shortage) {
    toast(shortage, { duration: 2500 })
    // Reported later, because the button waits for the answer.
    setTimeout(reportShortage, 0, product)
  }
  return !shortage
}

/** A buyer's tap on plus or minus: login check, step, cart count and message. */
export async function addToCart(normIndex: number, product: Product, step: StepCode, message = '加入购物车成功！'): Promise<StepResult> {
  if (!isLogin())
    return { success: false }
  const result = await editCarNum(normIndex, product, step)
  if (result.success) {
    getShopCount()
    if (message)
      toast(message)
  }
  return result
}

export async function editCarNumApi(record: Record<string, unknown>): Promise<StepResult> {
  try {
    const answer = await ifEmpty(api.addCart({ ...record, newVersion: 1 }))
    changesFromGoods.value++
    const { amount, shoppingCartId } = typeof answer === 'object' ? answer : { amount: answer, shoppingCartId: '' }
    return { success: true, amount, shoppingCartId: shoppingCartId ?? '' }
  }
  catch (error) {
    reportBug(error)
    return { success: false }
  }
}

/** Reports to the platform which goods were wanted beyond the stock. */
export function reportShortage({ productId, id, productName, stockCount }: Partial<Product>) {
  api.addLackRecord({ productId: productId ?? id, productName, stockCount }).catch(orElse())
}

/** Sets the count that the user typed for a cart line, and returns the one that the line has now. */
export async function inputCarNum({ id, instanceId }: { id: Norm['shoppingCartId'], instanceId?: Norm['instanceId'] }, amount: number) {
  const reached = await ifEmpty(api.addAmount({ id, amount, instanceId }), amount)
  changesFromGoods.value++
  return reached
}

/**
 * Sends the amount that `wanted` holds for a line, one request at a time: what changes meanwhile goes out with the next.
 * Completes with the amount that the backend has in the end.
 */
export async function sendAmount(line: CartLine, wanted: Map<number, number>): Promise<number> {
  const { id, instanceId } = line
  let { amount } = line
  try {
    while (wanted.get(id) !== amount) {
      const next = wanted.get(id)!
      // The buyer has already been told of a shortage.
      await api.addAmount({ id, amount: next, instanceId, noTip: next > amount && isShort(line, next) })
      amount = next
    }
  }
  catch (error) {
    reportBug(error)
  }
  wanted.delete(id)
  return amount
}

const newCount = { shopCount: requests(), PickUpShopCount: requests() }
const unread = new Set<keyof typeof newCount>()

/** Whether the cart's count could not be read the last time. */
export const lacksCount = () => unread.has('shopCount')

/** Refreshes the cart count, or that of a pick-up storage's cart. */
export async function getShopCount(options: { isSelfExtract?: number, storageCode?: string } = { isSelfExtract: 2, storageCode: '' }) {
  const counter = options.isSelfExtract === 2 ? 'shopCount' : 'PickUpShopCount'
  const isLatest = newCount[counter]()
  if (!isLogin(true)) {
    $storeAccess(counter, 0)
    return
  }
  const { id, code } = store.chooseRole ?? {}
  try {
    const count = Number(await api.getAmount({ relationCode: id, roleCode: code, noTip: true, ...options }))
    if (isLatest())
      $storeAccess(counter, count)
    unread.delete(counter)
  }
  catch (error) {
    unread.add(counter)
    reportBug(error)
  }
}

export function openCart() {
  openPage('/pages/cart/cart')
}

import type { SupplierProduct } from '@/models/supplier/goods/product'

const KEY = 'inventoryItem'

/** The product that the inventory hands to the editor; null for a new one. */
export const inventoryItem = {
  write: (product: SupplierProduct | null) => uni.setStorageSync(KEY, product),
  read: (): SupplierProduct | undefined => uni.getStorageSync(KEY) || undefined,
  remove: () => uni.removeStorageSync(KEY),
}

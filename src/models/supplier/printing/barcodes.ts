/** A product that lies in the platform's warehouse, where it needs a barcode. */
export interface BarcodeProduct {
  picture?: string[] | null
  productName?: string | null
  productCode?: string | null
  barCode?: string | null
  supplierName?: string | null
  todayAmount?: number | null
  stockCount?: number | null
}

/*
 * Merges the answers about supplier marketing into one area, with all but the coupons wrapped in
 * `withPrices`, and hands over `reprice` as its `catchUp`.
 */
import type { Area } from '../../answer'
import { withPrices } from '../../prices'
import { activities, shownActivities } from './activities'
import { coupons } from './coupons'
import { fullGifts } from './fullGifts'
import { platformProducts } from './platformProducts'
import { reprice } from './repricing'

export const supplierMarketing: Area = {
  answers: { ...coupons, ...withPrices({ ...activities, ...fullGifts, ...platformProducts }) },
  open: withPrices(shownActivities),
  catchUp: reprice,
}

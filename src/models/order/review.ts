export interface ReviewLabel {
  labelValue: number | string
  labelDesc: string
  /** 1: chosen in the review that was given. */
  selectStatus?: number | null
}

export interface ReviewProduct {
  /** The id of the order line. */
  id: number
  productName: string
  productPic?: string | null
  skuValue?: string | null
  reviewProductLabelList?: ReviewLabel[] | null
  productReviewValue?: ReviewLabel['labelValue'] | null
}

/** What can be said about an order, and what has been said. */
export interface OrderReview {
  bookStarLevel?: number | null
  deliveryStarLevel?: number | null
  reviewBookRewardPoints?: number | null
  reviewDeliveryRewardPoints?: number | null
  deliveryReviewLabelList?: ReviewLabel[] | null
  reviewProductList?: ReviewProduct[] | null
}

export interface ReviewChoices {
  bookStarLevel: number
  deliveryStarLevel: number
  /** In the order chosen. */
  reviewLabelList: ReviewLabel['labelValue'][]
  /** The chosen label by the id of the order line. */
  productLabels: Partial<Record<number, ReviewLabel['labelValue']>>
}

export function isReviewed({ bookStarLevel, deliveryStarLevel }: OrderReview): boolean {
  return Number(bookStarLevel) > 0 || Number(deliveryStarLevel) > 0
}

/** The form's first values: the stars that were given, and no labels. */
export function firstChoices({ bookStarLevel, deliveryStarLevel }: OrderReview = {}): ReviewChoices {
  return { bookStarLevel: Number(bookStarLevel) || 0, deliveryStarLevel: Number(deliveryStarLevel) || 0, reviewLabelList: [], productLabels: {} }
}

export function reviewRefusal({ deliveryStarLevel, bookStarLevel, productLabels }: ReviewChoices): string | undefined {
  if (!deliveryStarLevel)
    return '请对配送服务进行评价'
  if (!bookStarLevel)
    return '请对商品质量进行评价'
  return Object.keys(productLabels).length ? undefined : '请至少选择一个商品进行评价'
}

export function reviewRequest(bookCode: string, { productLabels, ...choices }: ReviewChoices, products: ReviewProduct[]) {
  const productReviewList = products
    .filter(({ id }) => id in productLabels)
    .map(({ id }) => ({ bookProductId: id, productReviewValue: productLabels[id] }))
  return { bookCode, ...choices, productReviewList }
}

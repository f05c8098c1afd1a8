import type { Answers } from '../../answer'
import { OrderState } from '../../../src/models/order/order'
import { need, Refusal } from '../../answer'
import { move, pointsOf } from '../payment/accounts'
import { ownOrder } from './access'
import { earnsPoints } from './replies'

const POINTS = { goods: 20, delivery: 10 }

const labels = (...texts: string[]) => texts.map((labelDesc, n) => ({ labelValue: String(n + 1), labelDesc }))
const DELIVERY_LABELS = labels('准时送达', '态度很好', '摆放整齐', '送得太晚', '包装破损')
const PRODUCT_LABELS = labels('很新鲜', '一般', '不满意')

export const reviewAnswers: Answers = {
  getReviewDetail(ask) {
    const order = ownOrder(ask, ask.data.bookCode)
    const { review, lines } = order
    const rewarded = review || earnsPoints(ask.world, order)
    return {
      bookStarLevel: review?.bookStarLevel ?? 0,
      deliveryStarLevel: review?.deliveryStarLevel ?? 0,
      reviewBookRewardPoints: rewarded ? POINTS.goods : 0,
      reviewDeliveryRewardPoints: rewarded ? POINTS.delivery : 0,
      deliveryReviewLabelList: DELIVERY_LABELS.map(label => ({ ...label, selectStatus: review?.reviewLabelList.includes(label.labelValue) ? 1 : 0 })),
      reviewProductList: lines.map(({ id, goods, pack }) => ({
        id,
        productName: goods.productName,
        productPic: goods.picUrl,
        skuValue: pack.skuValue,
        reviewProductLabelList: PRODUCT_LABELS,
        productReviewValue: review?.productReviewList.find(({ bookProductId }) => bookProductId === id)?.productReviewValue,
      })),
    }
  },
  submitReview(ask) {
    need(ask.data, 'bookStarLevel', 'deliveryStarLevel', 'reviewLabelList', 'productReviewList')
    const { bookCode, bookStarLevel, deliveryStarLevel, reviewLabelList, productReviewList } = ask.data
    const order = ownOrder(ask, bookCode)
    if (order.state !== OrderState.Finished || order.review)
      throw new Refusal('该订单不能评价')
    order.review = { bookStarLevel, deliveryStarLevel, reviewLabelList, productReviewList }
    if (earnsPoints(ask.world, order))
      move(ask.world, pointsOf(ask.world, ask.user.info.userCode), { kind: '评价奖励', amount: POINTS.goods + POINTS.delivery, bookCode })
    return true
  },
}

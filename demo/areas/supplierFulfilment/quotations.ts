/*
 * Keeps a supplier's bidding lines in memory and answers the requests that list them, price them,
 * decline them or take them back. biddingsOf pairs listings with STORIES, so the lines start at
 * different points between open and ended. The handlers find a line by its present state, which
 * makes that state the guard on each move, and then change the object in place. They count on
 * biddingsOf giving the same objects at the next call. Only the list request passes lines through
 * quotation, which builds the shape that is sent out.
 */
import type { Quotation } from '../../../src/models/supplier/fulfilment/quotation'
import type { Answers, Ask } from '../../answer'
import { sum } from '../../../src/models/common/lists'
import { BiddingState, ConfirmState, Retreat, TerminateState } from '../../../src/models/supplier/fulfilment/quotation'
import { blanks, found, need, paged, Refusal } from '../../answer'
import { DAY, HOUR } from '../../clock'
import { listingsOf } from '../supplierGoods/world'
import { ownRecords } from './world'

type Story = { state: BiddingState } & Pick<Quotation, 'confirmState' | 'applyTerminateState' | 'applyReason' | 'refuseReason'>

const CHOSEN = { state: BiddingState.Quoted, confirmState: ConfirmState.Chosen }
/**
 * The position matters: story n goes to listing n of the last eight that are not withdrawn. With
 * fewer than eight listings, the stories at the end go unused.
 */
const STORIES: Story[] = [
  { state: BiddingState.Open },
  { state: BiddingState.Open },
  { state: BiddingState.Open },
  { state: BiddingState.Quoted, confirmState: ConfirmState.Waiting },
  CHOSEN,
  { ...CHOSEN, applyTerminateState: TerminateState.Waiting, applyReason: '基地换茬，下月起无货' },
  { ...CHOSEN, applyTerminateState: TerminateState.Refused, applyReason: '进价上涨', refuseReason: '供货期未满，请继续供货至月底' },
  { state: BiddingState.Ended },
]

/** A norm's bidding line has the norm's id. */
const biddingsOf = ownRecords((world, supplierId) => listingsOf(world, supplierId).filter(({ goods }) => !goods.withdrawn).slice(-STORIES.length).map((listing, n) => {
  // An open line starts without prices, and quotation reads the size of that map to decide whether
  // a bidder is named.
  const quoted = STORIES[n].state === BiddingState.Open ? [] : listing.norms
  // A quoted price is 90% of the listing's, rounded to a whole number: 199 gives 179.1 and so 179.
  const prices = new Map(quoted.map(({ normId, unitPrice, truePrice }) => [normId, { biddingUnitPrice: Math.round(unitPrice * 0.9), biddingTruePrice: Math.round(truePrice * 0.9) }]))
  // The times are staggered by n: the first line was sent just now and ends tomorrow at 18:00
  // local time; the third was sent 10 hours ago and ends in three days.
  return { ...STORIES[n], listing, prices, biddingTime: world.now() - n * 5 * HOUR, biddingEndTime: new Date(world.now() + (n + 1) * DAY).setHours(18, 0, 0, 0) }
}))

type Bidding = ReturnType<typeof biddingsOf>[number]

export const quotations: Answers = {
  findTSBSupplierBiddingPageList(ask) {
    need(ask.data.search, 'supplierId', 'biddingState')
    const { biddingState, productName = '' } = ask.data.search
    return paged(biddingsOf(ask).filter(({ state, listing }) => state === biddingState && listing.productName.includes(productName)).map(quotation), ask.data)
  },
  supplierBidding(ask) {
    need(ask.data, 'normList')
    const lines: { id: number, biddingUnitPrice: string, biddingTruePrice: string }[] = ask.data.normList
    // The request names no product here, so the open line is recognised by its norms: the request
    // must hold a price line for each of them.
    const bidding = found(biddingsOf(ask).find(({ state, listing }) => state === BiddingState.Open && listing.norms.every(({ normId }) => lines.some(({ id }) => id === normId))), '该商品不在报价中')
    // The whole request is checked before the first price is stored, so a refused bid leaves the
    // line as it was. Text that is no number becomes NaN, which fails the test too.
    if (!lines.every(line => Number(line.biddingUnitPrice) > 0 && Number(line.biddingTruePrice) > 0))
      throw new Refusal('报价必须大于0')
    for (const { id, biddingUnitPrice, biddingTruePrice } of lines)
      bidding.prices.set(id, { biddingUnitPrice: Number(biddingUnitPrice), biddingTruePrice: Number(biddingTruePrice) })
    Object.assign(bidding, { state: BiddingState.Quoted, confirmState: ConfirmState.Waiting, biddingTime: ask.world.now() })
    return true
  },
  supplierNoBidding(ask) {
    named(ask, ({ state }) => state === BiddingState.Open).state = BiddingState.Ended
    return true
  },
  supplierRevokeOrApplyTerminate(ask) {
    need(ask.data, 'type')
    // A quote can be withdrawn only while it waits for a choice; clearing the prices makes it look
    // like a line that was never quoted. A chosen quote stays chosen while its application to end
    // waits for an answer.
    if (Number(ask.data.type) === Retreat.Withdraw)
      Object.assign(named(ask, ({ confirmState }) => confirmState === ConfirmState.Waiting), { state: BiddingState.Open, confirmState: undefined, prices: new Map() })
    else
      Object.assign(named(ask, ({ confirmState }) => confirmState === ConfirmState.Chosen), { applyTerminateState: TerminateState.Waiting, applyReason: ask.data.applyReason })
    return true
  },
}

function named(ask: Ask, allows: (bidding: Bidding) => boolean): Bidding {
  need(ask.data, 'productId', 'supplierId')
  return found(biddingsOf(ask).find(bidding => bidding.listing.goods.id === Number(ask.data.productId) && allows(bidding)), '报价状态已变化，请刷新')
}

/**
 * Takes state out of the spread, so it does not reach the result. The remaining fields follow the
 * blanks, because a later spread wins.
 */
function quotation({ listing, prices, state: _, ...standing }: Bidding): Quotation {
  const { goods, productName, norms, isSelfAndDeposit, stockNum, estimateStockNum } = listing
  return {
    ...blanks<Quotation>('confirmState', 'applyTerminateState', 'applyReason', 'refuseReason'),
    ...standing,
    productId: goods.id,
    productName,
    picUrl: goods.picUrl,
    productGrade: goods.id % 2 ? '一级' : '特级',
    isMoreAndLess: goods.isMoreAndLess,
    biddingUserName: prices.size ? '赵黔生' : undefined,
    isSelfAndDeposit,
    stockNum,
    estimateStockNum,
    stockCount: sum(norms.map(({ stockCount }) => stockCount)),
    normBiddingList: norms.map(({ normId, unitCount, notePackageUnit, notePackageUnitName, ...norm }) => (
      { ...norm, ...prices.get(normId), id: normId, productNormId: normId, noteAmount: unitCount, packgeUnit: notePackageUnit, packgeUnitName: notePackageUnitName }
    )),
  }
}

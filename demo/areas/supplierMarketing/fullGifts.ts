/*
 * Answers a supplier's requests about gifts for orders above a threshold, from a list that is
 * seeded per supplier and then changed in place. A request reaches its activity through `own` and
 * `named`, and `stopped` also bars edits and deletions while the activity is enabled. `sent` turns
 * request data into what is stored, rebuilding the norms from the catalogue; `record` goes the
 * other way and works out the audit state from the clock at each read.
 */
import type { FullGiftActivity, GiftNorm } from '../../../src/models/supplier/marketing/fullGift'
import type { Answers, Ask } from '../../answer'
import type { Audited } from './world'
import dayjs from 'dayjs'
import { YesNo } from '../../../src/models/supplier/goods/product'
import { Enable, Relation } from '../../../src/models/supplier/marketing/fullGift'
import { found, need, paged, Refusal } from '../../answer'
import { DAY, isWithin } from '../../clock'
import { perSupplier } from '../../part'
import { supplierOf } from '../supplier/world'
import { APPROVAL_TAKES, normRecord, normsOnSale, ownNorm } from './norms'
import { auditOf, daysFromToday } from './world'

type Stored = Omit<FullGiftActivity, 'examineState' | 'examineView'> & Audited & { createTime: number }

const fullGiftsOf = perSupplier((world, supplierId) => {
  const activity = (activeName: string, fullPrice: number, days: [number, number], more?: Partial<Stored>): Stored => ({
    id: world.nextId(),
    activeName,
    fullPrice,
    limitGiftAmount: 1,
    ...daysFromToday(world, days),
    relationType: Relation.ListedGoods,
    relationProductNormList: normsOnSale(world, supplierId).slice(0, 3).map(giftNorm),
    fullGiftProductNormList: normsOnSale(world, supplierId, YesNo.Yes).slice(0, 1).map(giftNorm),
    isEnable: Enable.On,
    approveTime: 0,
    ...more,
  })
  // The seeds are, in turn, approved, waiting for a day, refused, and ended. The last is the only
  // one that is stopped, so it alone can be edited or deleted at first.
  return [
    activity('满额送好礼', 20000, [-3, 12]),
    activity('全店满赠', 50000, [2, 9], { relationType: Relation.AllGoods, relationProductNormList: [], limitGiftAmount: 2, approveTime: world.now() + DAY }),
    activity('老客回馈', 3000, [1, 8], { refusal: '满赠门槛低于赠品价值，请调整' }),
    activity('开业满赠', 12850, [-40, -25], { isEnable: Enable.Stopped }),
  ]
})

export const fullGifts: Answers = {
  supplierFullGiftFindPageList(ask) {
    const { search } = ask.data
    need(search, 'appId', 'selectSource', 'isEnable')
    const matching = own(ask).filter(({ isEnable, createTime }) => isEnable === Number(search.isEnable) && isWithin(createTime, search.startCreateTime, search.endCreateTime))
    return paged(matching.map(activity => record(ask, activity)), ask.data)
  },

  fullGiftFindInfoById: ask => record(ask, named(ask)),

  addFullGiftActive(ask) {
    // `sent` runs before `unshift`, so a refusal leaves the list as it was. New activities go to
    // the front.
    own(ask).unshift({ id: ask.world.nextId(), createTime: ask.world.now(), ...sent(ask) })
    return true
  },

  editFullGiftActive(ask) {
    // The stored object keeps its id and `createTime`. Since `sent` enables it, it has to be
    // stopped again before the next edit.
    Object.assign(stopped(ask), sent(ask))
    return true
  },

  fullGiftChangeIsEnable(ask) {
    need(ask.data, 'isEnable', 'selectSource')
    named(ask).isEnable = Number(ask.data.isEnable)
    return true
  },

  deleteFullGiftInfoById(ask) {
    // `indexOf` compares by identity, so `stopped` must return the listed object and not a copy.
    // It throws when nothing fits, so `splice` never gets -1.
    own(ask).splice(own(ask).indexOf(stopped(ask)), 1)
    return true
  },
}

function own(ask: Ask): Stored[] {
  return fullGiftsOf(ask.world, supplierOf(ask).id)
}

function named(ask: Ask): Stored {
  return found(own(ask).find(({ id }) => id === Number(ask.data.id)), '活动不存在')
}

function stopped(ask: Ask): Stored {
  if (named(ask).isEnable !== Enable.Stopped)
    throw new Refusal('请先停用活动')
  return named(ask)
}

/** What is saved is enabled, and audited anew. */
function sent(ask: Ask): Omit<Stored, 'id' | 'createTime'> {
  const { world, data } = ask
  need(data, 'supplierId', 'activeName', 'startTime', 'endTime', 'relationType', 'fullPrice', 'limitGiftAmount', 'relationProductNormList', 'fullGiftProductNormList')
  if (!Number.isInteger(data.fullPrice))
    throw new Refusal('满赠金额有误')
  // Just the id is taken from each row sent; names and prices come from the catalogue, and
  // `ownNorm` throws if the norm is off sale or of the wrong gift kind.
  const norms = (list: GiftNorm[], isFullGift: number) => list.map(({ productNormId }) => giftNorm(ownNorm(ask, productNormId, isFullGift)))
  // `refusal` is written out as undefined so that `Object.assign` wipes an earlier one on edit;
  // without the key, `auditOf` would go on reporting a refusal.
  return {
    activeName: data.activeName,
    startTime: dayjs(data.startTime).valueOf(),
    endTime: dayjs(data.endTime).valueOf(),
    relationType: Number(data.relationType),
    fullPrice: data.fullPrice,
    limitGiftAmount: Number(data.limitGiftAmount),
    relationProductNormList: norms(data.relationProductNormList, YesNo.No),
    fullGiftProductNormList: norms(data.fullGiftProductNormList, YesNo.Yes),
    isEnable: Enable.On,
    approveTime: world.now() + APPROVAL_TAKES,
    refusal: undefined,
  }
}

function record({ world }: Ask, { approveTime, refusal, ...activity }: Stored): FullGiftActivity {
  return { ...activity, examineState: Number(auditOf({ approveTime, refusal }, world.now())), examineView: refusal }
}

function giftNorm(norm: Parameters<typeof normRecord>[0]): GiftNorm {
  return { ...normRecord(norm), productNormId: norm.pack.id }
}

import type { InjectionKey, ShallowUnwrapRef } from 'vue'
import { onLoad } from '@dcloudio/uni-app'
import { computed, inject, provide, proxyRefs } from 'vue'
import { isVipShop } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { store } from '@/store'
import { useCollection } from './useCollection'
import { useGroup } from './useGroup'
import { usePurchase } from './usePurchase'
import { useRecord } from './useRecord'
import { useSale } from './useSale'
import { useShare } from './useShare'

type GoodsInfo = ShallowUnwrapRef<ReturnType<typeof createGoodsInfo>>

const KEY: InjectionKey<GoodsInfo> = Symbol('goodsInfo')

/** The product that the page has provided to its parts, and what can be done with it. */
export const useGoodsInfo = () => inject(KEY)!

export function provideGoodsInfo(): GoodsInfo {
  const goodsInfo = proxyRefs(createGoodsInfo())
  provide(KEY, goodsInfo)
  return goodsInfo
}

function createGoodsInfo() {
  const record = useRecord()
  const group = useGroup(record)
  const collection = useCollection(record)

  function load() {
    record.loadRecord()
    group.loadGroup()
    collection.loadCollected()
  }

  onLoad((params = {}) => {
    record.follow(params)
    load()
  })

  /** Some shops buy without seeing prices. */
  const showsMoney = computed(() => !sameCode(store.chooseRole?.isShowMoney, 2))
  const offersMore = computed(() => showsMoney.value && !isVipShop(store.chooseRole))

  return { showsMoney, offersMore, load, ...record, ...group, ...collection, ...usePurchase(record), ...useSale(), ...useShare(record) }
}

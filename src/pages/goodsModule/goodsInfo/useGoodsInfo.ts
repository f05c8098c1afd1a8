import type { InjectionKey } from 'vue'
import { onLoad } from '@dcloudio/uni-app'
import { inject, provide, proxyRefs } from 'vue'
import { useCollection } from './useCollection'
import { useGroup } from './useGroup'
import { usePurchase } from './usePurchase'
import { useRecord } from './useRecord'
import { useSale } from './useSale'
import { useShare } from './useShare'

type GoodsInfo = ReturnType<typeof createGoodsInfo>

const KEY: InjectionKey<GoodsInfo> = Symbol('goodsInfo')

/** The product that the page has provided to its parts, and what can be done with it. */
export const useGoodsInfo = () => inject(KEY)!

export function provideGoodsInfo(): GoodsInfo {
  const goodsInfo = createGoodsInfo()
  provide(KEY, goodsInfo)
  return goodsInfo
}

function createGoodsInfo() {
  const record = useRecord()
  const group = useGroup(record)
  const collection = useCollection(record)

  function load() {
    record.load()
    group.load()
    collection.load()
  }

  onLoad((params = {}) => {
    record.follow(params)
    load()
  })

  return {
    load,
    record: proxyRefs(record),
    group: proxyRefs(group),
    collection: proxyRefs(collection),
    purchase: proxyRefs(usePurchase(record)),
    share: proxyRefs(useShare(record)),
    sale: useSale(),
  }
}

import type { SharedGoods } from '@/models/goods/shareLink'
import { onLoad } from '@dcloudio/uni-app'
import { computed, nextTick, ref, watch } from 'vue'
import { orElse } from '@/config/callError'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePullDown } from '@/mixins/usePullDown'
import { isShop } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { readHomeLink } from '@/models/goods/shareLink'
import { toast } from '@/platform/dialogs'
import { onPhone } from '@/platform/runtime'
import { $storeAccess, store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { refreshShopData } from '@/utils/account/session'
import { currentRoute, isPage, openPage } from '@/utils/navigation'
import { hostBlocks } from './useBlock'
import { leaveToBigB, takeFirstAddress, useBuyer } from './useBuyer'
import { useFeed } from './useFeed'
import { usePosition } from './usePosition'

/** The home page lives as long as the app: it loads once, and brings itself up to date whenever it shows again. */
export function useHome() {
  const buyer = useBuyer()
  const { roleSuccess, roleFailed } = buyer
  /** Without a role the blocks would wait, and push the way to ask for it again out of sight. */
  const showsBlocks = computed(() => roleSuccess.value || !roleFailed.value)
  const feed = useFeed(buyer.resolve)
  /** The goods of the link that opened the page, until the buyer has closed them. */
  const shareGoodsParams = ref<SharedGoods>()
  const position = usePosition(() => roleSuccess.value, resolveAgain)

  hostBlocks(() => roleSuccess.value, () => feed.state.value === 'loading')

  onLoad((query = {}) => {
    // "backb" leads back from a page that the link had opened: the link is done with.
    if (!query.backb)
      readLink(query)
    feed.start()
    uni.$off('roleChange')
    uni.$on('roleChange', (flag: unknown) => flag || loadAnew())
    uni.$off('newSession')
    uni.$on('newSession', () => loadAnew(roleSuccess.value))
    // A browser comes back to this address from the page that it has opened.
    if (isPage(query.jump) && (onPhone || !history.state.forward))
      openPage(query.jump)
  })

  onEachShow(() => {
    if (!roleSuccess.value && !roleFailed.value)
      return
    if (!buyer.isResolved()) {
      refreshShop()
      // One tick later: the runtime throws when a scroll-view is removed while its page is being shown again.
      return nextTick(loadAnew)
    }
    leaveToBigB()
    takeFirstAddress()
    return feed.state.value === 'failed' ? retry() : feed.refresh()
  })

  usePullDown(() => {
    refreshShop()
    return resolveAgain()
  })

  function resolveAgain() {
    buyer.reset()
    return feed.start()
  }

  /** When the first goods fail, so have the blocks above them, as a rule. */
  function retry() {
    return feed.goods.value.length ? feed.loadMore() : resolveAgain()
  }

  function readLink(query: Record<string, string>) {
    const { goods, role, inviter } = readHomeLink(query)
    shareGoodsParams.value = goods
    buyer.takeLinkRole(role)
    if (inviter)
      $storeAccess('recommentUserCode', inviter)
  }

  function loadAnew(keepsRole = false) {
    buyer.reset(keepsRole)
    feed.start(true)
  }

  async function refreshShop() {
    if (isShop(store.chooseRole))
      await refreshShopData({ orFirst: false }).catch(orElse())
  }

  function switchRole(code: number) {
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
    if (sameCode(code, store.chooseRole?.code))
      return
    if (feed.isStarting())
      toast('亲亲~ 正在为您拼命加载，请稍等....')
    else
      exchangeCurrentRole(code)
  }

  watch([feed.tabId, feed.typeId], toFirstGoods)

  return { ...feed, retry, showsBlocks, position, shareGoodsParams, switchRole }
}

/** Scrolls back to where the goods begin, below the header that stays. */
function toFirstGoods() {
  // A big-B shop is on its way to its own page.
  if (currentRoute() !== 'pages/index/index')
    return
  uni.createSelectorQuery()
    .select('#mallMain')
    .boundingClientRect()
    .select('.header')
    .boundingClientRect()
    .selectViewport()
    .scrollOffset(() => {})
    .exec(([mall, header, { scrollTop }]) => {
      if (mall && mall.top < header.height)
        uni.pageScrollTo({ scrollTop: scrollTop + mall.top - header.height, duration: 0 })
    })
}

import type { GoodsRecord } from './useRecord'
import { computed, ref } from 'vue'
import { price } from '@/models/common/money'
import { removeHtmlTags } from '@/models/common/texts'
import { sharePath } from '@/models/goods/shareLink'
import { shareToWechat } from '@/platform/sharing'
import { $storeAccess, store } from '@/store'
import { isLogin } from '@/utils/account/user'
import { contactTap } from '@/utils/util'

/** Ways from the product to other people. */
export function useShare({ link, product, norm, track }: GoodsRecord) {
  const showPoster = ref(false)
  const priceText = computed(() => `${price(norm.value?.truePrice)}元/${norm.value?.packgeUnitName ?? ''}`)

  function shareTap() {
    track('clickShare')
    const { productName, picList } = product.value!
    shareToWechat({
      title: `${priceText.value} ${removeHtmlTags(productName)}`,
      imageUrl: picList![0]?.thumbnailUrl,
      path: sharePath(link.value, store.userInfo?.userCode, store.chooseRole?.code),
    })
  }

  /** A sale is over before a printed picture is read. */
  function shareMarkTap() {
    if (link.value.sale)
      return shareTap()
    if (!isLogin())
      return
    track('clickShare')
    showPoster.value = true
  }

  function contactCusTap() {
    track('clickService')
    const { skuValue, id: skuId } = norm.value ?? {}
    $storeAccess('contactsByProduct', { detail: { ...product.value, skuValue, skuId }, options: link.value, platform: 'tqyx' })
    contactTap()
  }

  return { showPoster, priceText, shareTap, shareMarkTap, contactCusTap }
}

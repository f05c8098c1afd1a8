import type { ShareCard } from '@/platform/sharing'
import { onShareAppMessage } from '@dcloudio/uni-app'
import { shareToWechat } from '@/platform/sharing'

/** The card by which a page is shared: the platform may ask for it, and what is returned sends it to WeChat. */
export function useShareCard(card: () => ShareCard) {
  onShareAppMessage(card)
  return () => shareToWechat(card())
}

import type { ShareCard } from '@/platform/sharing'
import { onShareAppMessage } from '@dcloudio/uni-app'
import { config } from '@/config'
import { shareToWechat } from '@/platform/sharing'

/** The card by which a page is shared: the platform may ask for it, and what is returned sends it to WeChat. */
export function useShareCard(card: () => ShareCard) {
  // WeChat takes no card without a picture.
  const withPicture = () => ({ ...card(), imageUrl: card().imageUrl || config.logoPicture })
  onShareAppMessage(withPicture)
  return () => shareToWechat(withPicture())
}

import { config } from '@/config'
import { confirm, tellNeedsApp } from './dialogs'
import { inDemo, onPhone } from './runtime'

/** A card that opens a page of the mini program. */
export interface ShareCard {
  title: string
  imageUrl?: string
  /** The page with its parameters. */
  path: string
}

/** Hands a card to a chat of the user's choice. */
export function shareToWechat({ title, imageUrl, path }: ShareCard) {
  if (!onPhone)
    return inDemo ? confirm(title, { title: '分享给微信好友', confirmText: '发送' }) : tellNeedsApp()
  uni.share({
    provider: 'weixin',
    scene: 'WXSceneSession',
    type: 5,
    title,
    imageUrl,
    miniProgram: { id: config.miniProgramId, path, type: 0, webUrl: config.serviceTextUrl },
    fail: error => console.warn('微信分享失败', error),
  })
}

export interface SharedPage {
  title: string
  summary: string
  href: string
  imageUrl?: string
}

/** Hands a link to a chat of the user's choice; completes whether it was sent or not. */
export async function shareWebPage(page: SharedPage) {
  if (onPhone)
    await new Promise(complete => uni.share({ provider: 'weixin', scene: 'WXSceneSession', type: 0, ...page, complete }))
  else if (inDemo)
    await confirm(`${page.title}\n${page.href}`, { title: '分享给微信好友', confirmText: '发送' })
  else
    tellNeedsApp()
}

/** Hands a text to the system's share sheet. */
export function shareText(text: string) {
  const fail = (error: unknown) => console.warn('分享失败', error)
  if (onPhone)
    uni.shareWithSystem({ type: 'text', summary: text, fail })
  else if (navigator.share)
    navigator.share({ text }).catch(fail)
  else
    tellNeedsApp()
}

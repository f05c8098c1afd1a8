import { config } from '@/config'
import { confirm, tellNeedsApp, toast } from './dialogs'
import { isCancelled } from './failure'
import { inDemo, onPhone } from './runtime'

/** A card that opens a page of the mini program. */
export interface ShareCard {
  title: string
  imageUrl?: string
  /** The page with its parameters. */
  path: string
}

/** WeChat takes nothing without a picture. */
const pictured = (address?: string) => address || config.logoPicture

/** Hands a card to a chat of the user's choice. */
export function shareToWechat({ title, imageUrl, path }: ShareCard) {
  if (!onPhone)
    return inDemo ? confirm(title, { title: '分享给微信好友', confirmText: '发送' }) : tellNeedsApp()
  uni.share({
    provider: 'weixin',
    scene: 'WXSceneSession',
    type: 5,
    title,
    imageUrl: pictured(imageUrl),
    miniProgram: { id: config.miniProgramId, path, type: 0, webUrl: config.serviceTextUrl },
    fail: tellUnshared,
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
    await Promise.race([shareOnPhone(page), appReturned()])
  else if (inDemo)
    await confirm(`${page.title}\n${page.href}`, { title: '分享给微信好友', confirmText: '发送' })
  else
    tellNeedsApp()
}

function shareOnPhone(page: SharedPage) {
  return new Promise(complete => uni.share({ provider: 'weixin', scene: 'WXSceneSession', type: 0, ...page, imageUrl: pictured(page.imageUrl), fail: tellUnshared, complete }))
}

/** WeChat gives no answer when the user has stayed there after sending, and comes back by themselves. */
function appReturned() {
  return new Promise<void>((resolve) => {
    uni.onAppShow(function shown() {
      uni.offAppShow(shown)
      resolve()
    })
  })
}

/** Hands a text to the system's share sheet. */
export function shareText(text: string) {
  if (onPhone)
    uni.shareWithSystem({ type: 'text', summary: text, fail: tellUnshared })
  else if (navigator.share)
    navigator.share({ text }).catch(tellUnshared)
  else
    tellNeedsApp()
}

function tellUnshared(error: unknown) {
  console.warn('分享失败', error)
  if (!isCancelled(error))
    toast('分享失败')
}

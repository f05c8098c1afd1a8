import type { Supplier } from '@/models/supplier/supplier'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { sameCode } from '@/models/common/codes'
import { toast, withLoading } from '@/platform/dialogs'
import { scanCode } from '@/platform/scanner'
import { store } from '@/store'
import { saveToAlbum } from '@/utils/files/album'
import { thumbnail } from '@/utils/files/pictures'
import { openPage } from '@/utils/navigation'

const LONG = { duration: 6000 }

/** A main shop has the bills of all its shops, a sub-shop its own; others have none. */
export function openBills() {
  const level = store.chooseRole?.restaurantLevel
  if (sameCode(level, 1))
    openPage('/pages/myBill/index')
  else if (sameCode(level, 2))
    openPage('/pages/myBill/gateBill')
}

export function openSupplier({ id, linkPhone, isEnable }: Partial<Supplier>) {
  if (!id)
    toast('【您还没有成为供应商！】', LONG)
  else if (sameCode(isEnable, 2) && !sameCode(linkPhone, store.userInfo?.mobile))
    toast('【您的账号已被禁用，请联系管理员！】', LONG)
  else
    openPage('/pages/supplier/index')
}

/** Hands out a pick-up order: its code holds the order and the storage. */
export async function writeOff() {
  const code = await scanCode()
  if (code === undefined)
    return
  const [bookCode, storageCode] = code.split(',')
  // The cover takes the former order's message away.
  if (await withLoading('加载中...', () => api.checkDestroy({ bookCode, storageCode })))
    toast('核销成功', { icon: 'success', ...LONG })
  else
    toast('核销失败，请联系管理员！', LONG)
}

/** Shows the picture with which the user reaches their adviser. */
export async function showAdviserCode() {
  const answer = await ifEmpty(api.findInfoByRelationCode({ relationCode: store.chooseRole?.id }))
  const url = thumbnail(answer?.enterpriseQrcode)
  if (url)
    uni.previewImage({ urls: [url], longPressActions: { itemList: ['保存图片'], success: () => saveToAlbum(url) } })
  else
    toast('抱歉，没有获取到数据！')
}

import type { Page } from '@/models/common/paging'
import { ifEmpty } from '@/config/callError'
import { editionName } from '@/models/print/labelTexts'
import { toast, withLoading } from '@/platform/dialogs'
import { scanCode } from '@/platform/scanner'
import { store } from '@/store'
import { warehouseCode } from '@/utils/account/consignment'

const NO_WAREHOUSE = '当前账号未分配铺货仓库'

/** The code of the user's warehouse; a user who has none is told so. */
export async function needWarehouse(): Promise<string> {
  const code = await warehouseCode()
  if (!code)
    toast(NO_WAREHOUSE)
  return code
}

/** The pages of a list of the user's warehouse. Without one nothing is asked, and `emptyText` says why. */
export function inWarehouse<Row>(fetchPage: (paging: { current: number, size: number }, code: string) => Promise<Page<Row>>) {
  return async (current: number, size: number): Promise<Page<Row>> => {
    const code = await warehouseCode()
    return code ? fetchPage({ current, size }, code) : {}
  }
}

export function emptyText(usual: string): string {
  return store.isDistributor === '' || !store.userInfo?.id ? NO_WAREHOUSE : usual
}

/** Scans a bar code and looks it up in the user's warehouse; when that gives nothing, the user has been told why. */
export async function scanAndFind<T>(find: (query: { barCode: string, storageCode: string }) => Promise<T>): Promise<T | undefined> {
  const storageCode = await needWarehouse()
  if (!storageCode)
    return undefined
  const barCode = await scanCode({ autoDecodeCharset: true })
  const found = barCode ? await withLoading('加载中...', () => ifEmpty(find({ barCode, storageCode }))) : undefined
  if (!found)
    toast(barCode ? '暂无商品信息' : '扫码失败', { duration: 6000 })
  return found
}

/** To the warehouse, the platform is the supplier of all goods. */
export function platformName(): string {
  return editionName({ appCode: store.$appCode })
}

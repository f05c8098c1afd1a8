import type { RouteParams } from '@/models/common/route'
import type { FileRequest } from '@/platform/files'
import { config } from '@/config'
import { buildRoute } from '@/models/common/route'
import { confirm, toast } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { download, openFile } from '@/platform/files'
import { renewAfter, tokenHeader } from '@/utils/account/session'

/** Saves a spreadsheet that the backend makes for these parameters, and offers to open it. */
export async function exportExcelByGet(path: string, params?: RouteParams) {
  if (path)
    await saveSheet({ url: buildRoute(config.host + path, params) }, file => confirm(`保存位置：${file}`, { title: '文件已保存', confirmText: '打开文件' }))
}

/** Saves the account of a supplier and offers to open it. */
export async function exportExcel(params: object) {
  await saveSheet(
    { url: `${config.host}/dorvshop/supplier_account/pcExportAccount`, body: { appId: 'fendraApp', ...params } },
    () => confirm('账单已保存', { confirmText: '打开账单' }),
  )
}

async function saveSheet(request: Pick<FileRequest, 'url' | 'body'>, offer: (name: string) => Promise<boolean>) {
  const header = tokenHeader()
  const save = () => download({ ...request, type: 'xls', header: tokenHeader() })
  const filePath = await save()
    // A refusal doesn't tell its reason: the session may have expired.
    .catch(async error => await renewAfter(header) ? save() : Promise.reject(error))
    .catch(ifDeclined(undefined))
  if (!filePath)
    return toast('下载失败')
  const { size } = await uni.getFileInfo({ filePath })
  if (!size)
    toast('暂无数据', { icon: 'error' })
  else if (await offer(filePath.split('/').pop()!) && await openFile(filePath).catch(ifDeclined(false)) === false)
    toast('打开预览失败')
}

import { toast } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { savePicture } from '@/platform/media'
import { requestPermissions } from '@/store/permissions'
import { pic } from '@/utils/files/pictures'

/** Saves one picture to the album; true when it is there. */
export async function downImg(path: string): Promise<boolean> {
  if (await requestPermissions('READ_EXTERNAL_STORAGE') !== 1)
    return false
  const file = await uni.downloadFile({ url: pic(path) }).catch(ifDeclined(undefined))
  if (file?.statusCode !== 200)
    return false
  const saved = await savePicture(file.tempFilePath).then(() => true, ifDeclined(false))
  toast(saved ? '保存成功' : '保存失败', { icon: saved ? 'success' : 'none' })
  return saved
}

/** One after another; one that fails doesn't stop the rest. */
export async function saveInvoice(pictures: string[]) {
  if (!pictures.length)
    return toast('暂无发票图片')
  let saved = 0
  for (const path of pictures)
    saved += Number(await downImg(path))
  toast(saved ? `已保存${saved}张发票` : '保存失败')
}

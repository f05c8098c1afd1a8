import { toast } from '@/platform/dialogs'
import { ifDeclined } from '@/platform/failure'
import { download } from '@/platform/files'
import { savePicture } from '@/platform/media'

/** Downloads a picture into the photo album, and tells what came of it. */
export async function saveToAlbum(url: string) {
  const file = await download({ url, type: 'jpg' }).catch(() => toast('下载失败'))
  if (file)
    toast(await savePicture(file).then(() => '保存成功', ifDeclined('保存失败')))
}

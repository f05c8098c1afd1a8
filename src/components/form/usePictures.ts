import type { UploadOptions } from '@/models/common/uploads'
import { ref, watch } from 'vue'
import { isTooLarge } from '@/models/common/uploads'
import { toast, withLoading } from '@/platform/dialogs'
import { fileSize } from '@/platform/media'
import { ofPhone } from '@/store/stored'
import { batchCompress } from '@/utils/files/compress'
import { takePictures, uploadPicFun } from '@/utils/files/uploads'

export interface Picture {
  /** What is shown: a file on the device, or the address of a given picture. */
  url: string
  /** The address at which the picture is stored, once it has been uploaded. */
  path?: string
  status: 'pending' | 'loading' | 'success' | 'fail'
  percent?: number
}

export interface PictureSettings {
  /** The pictures that are there already. */
  propImg?: (string | { thumbnailUrl?: string, url?: string })[]
  name: string
  max: number | string
  min: number | string
  /** In MB; 0 allows every size. */
  maxSize: number | string
  /** How far the service scales the pictures; "0" for not at all. */
  rate: string
  isSupplier?: boolean
  /** Fields of the upload that differ from the usual ones. */
  uploadOptions?: UploadOptions
  tooLargeText?: string
}

/** The pictures of a form: uploaded as soon as they are picked, at the latest when the form goes out. */
export function usePictures(settings: PictureSettings) {
  const pictures = ref<Picture[]>([])
  const errorInfo = ref('')

  watch(() => settings.propImg, (given) => {
    pictures.value = (given ?? []).map((picture) => {
      const url = typeof picture === 'string' ? picture : picture.thumbnailUrl || picture.url || ''
      return { url, path: url, status: 'success' }
    })
  }, { deep: true, immediate: true })

  async function addPictures() {
    await add(await takePictures(Number(settings.max) - pictures.value.length))
  }

  /** Takes picture files that the user has picked. */
  async function add(picked: string[]) {
    // The browser's file chooser doesn't know the limit.
    let paths = picked.slice(0, Number(settings.max) - pictures.value.length)
    if (!paths.length)
      return
    if (ofPhone.imgcompress.read() !== false)
      paths = await batchCompress(paths, { maxSize: 1920, minSize: -1, fileType: 'jpg', quality: 1 })
    for (const url of paths) {
      if (!pictures.value.some(held => held.url === url) && await fits(url))
        pictures.value.push({ url, status: 'pending' })
    }
    if (isEnough())
      await upload()
    else
      toast(`至少上传${settings.min}张${settings.name}`)
  }

  async function fits(filePath: string): Promise<boolean> {
    const size = await fileSize(filePath)
    const tooLarge = isTooLarge(size, Number(settings.maxSize))
    if (tooLarge)
      toast(settings.tooLargeText ?? `文件不能超过${settings.maxSize}M`, { duration: 3000 })
    return !tooLarge
  }

  function isEnough(): boolean {
    const enough = pictures.value.length >= Number(settings.min)
    errorInfo.value = enough ? '' : `至少上传${settings.min}张照片`
    return enough
  }

  /** Uploads the pictures that are not stored yet, those that failed before among them. */
  async function upload() {
    const waiting = pictures.value.filter(({ status }) => status !== 'success')
    if (waiting.length)
      await withLoading('正在上传...', () => Promise.all(waiting.map(uploadOne)))
  }

  async function uploadOne(picture: Picture) {
    const { rate, isSupplier, uploadOptions } = settings
    picture.status = 'loading'
    const result = await uploadPicFun(
      picture.url,
      { isOss: 'true', isResize: String(rate !== '0'), rate, isSupplier, ...uploadOptions },
      percent => picture.percent = percent,
    )
    picture.status = result.success ? 'success' : 'fail'
    picture.path = result.success ? result.url : undefined
  }

  /**
   * The stored pictures for a form that goes out, or false when there are too few,
   * or when one of them can't be uploaded: no form leaves without a picture that its user sees.
   */
  async function getList(): Promise<{ url: string }[] | false> {
    if (!isEnough())
      return false
    await upload()
    if (pictures.value.some(({ status }) => status !== 'success')) {
      toast('图片上传失败')
      return false
    }
    return pictures.value.map(({ path }) => ({ url: path! }))
  }

  return { pictures, errorInfo, addPictures, add, getList }
}

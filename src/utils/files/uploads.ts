import type { UploadOptions, UploadReply, UploadResult } from '@/models/common/uploads'
import type { PictureSource } from '@/platform/media'
import { config } from '@/config'
import { isExpired } from '@/config/callError'
import { pictureFields, readPictureReply, replyBody, transferFailureText } from '@/models/common/uploads'
import { choose, toast } from '@/platform/dialogs'
import { ifDeclined, isCancelled, reasonOf } from '@/platform/failure'
import { choosePictures, viewPictures } from '@/platform/media'
import { noteTransfer } from '@/platform/transfers'
import { requestPermissions } from '@/store/permissions'
import { renewAfter, tokenHeader } from '@/utils/account/session'
import { logData } from '@/utils/tracking/diagnostics'

type OnProgress = (percent: number) => void

/** Uploads one picture; never fails, but answers what came of it, once the user has been told of a failure. */
export async function uploadPicFun(filePath: string, options: UploadOptions = {}, onProgress?: OnProgress): Promise<UploadResult> {
  const url = config.uploadUrl.replace('imgupload', options.endpoint || 'imgupload')
  try {
    const sending = upload({ url, filePath, formData: pictureFields(config.appId, options) }, onProgress)
    const reply = await (options.apart ? sending : noteTransfer(sending))
    const { result, message } = readPictureReply(reply)
    if (message)
      toast(message)
    if (!result.success && reply.statusCode !== 413)
      logError('上传图片-uploadFile-success-err', reply)
    return result
  }
  catch (error: any) {
    toast(transferFailureText(error.errCode))
    logError('上传图片-uploadFile-fail-err', error)
    logData('文件上传失败了', { error, param: options, path: filePath })
    return { success: false, error }
  }
}

/** Sends a file, and once more when the session had expired. */
async function upload(file: { url: string, filePath: string, formData: object }, onProgress?: OnProgress): Promise<UploadReply> {
  const header = tokenHeader()
  const send = () => new Promise<UploadReply>((resolve, reject) => {
    const task = uni.uploadFile({ ...file, name: 'file', header: tokenHeader(), success: resolve, fail: reject })
    task.onProgressUpdate(({ progress }) => onProgress?.(progress))
  })
  const reply = await send()
  return isExpired({ ...reply, data: replyBody(reply) }) && await renewAfter(header) ? send() : reply
}

/** Lets the user pick up to `num` pictures and uploads them side by side; answers in the order of the choice. */
export async function uploadPic({ num = 1, ...options }: UploadOptions & { num?: number } = {}, onProgress?: OnProgress): Promise<UploadResult[]> {
  const paths = await choosePictures(num).catch(ifDeclined([]))
  if (paths.length)
    onProgress?.(0)
  return Promise.all(paths.map(path => uploadPicFun(path, options, onProgress)))
}

/** Lets the user pick one picture and uploads it; nothing when they pick none. */
export async function uploadPicEqual(options?: UploadOptions, onProgress?: OnProgress): Promise<UploadResult | undefined> {
  try {
    const [path] = await choosePictures(1)
    onProgress?.(0)
    return await uploadPicFun(path, options, onProgress)
  }
  catch (error) {
    // A phone names no reason when its menu is closed.
    if (isCancelled(error) || reasonOf(error).endsWith(':fail'))
      return
    toast('图片选择失败', { duration: 1000 })
    logError('图片选择失败-chooseImage-err', error)
  }
}

/** Lets the user take or pick one picture and uploads it; nothing when there is none. */
export async function sendChatPic(source: PictureSource): Promise<UploadResult | undefined> {
  try {
    const [path] = await choosePictures(1, [source])
    return await uploadPicFun(path, { isOss: 'false', isResize: 'false' })
  }
  catch (error) {
    console.warn('图片选择失败', error)
  }
}

/** Asks for camera or album, then for its permission, and lets the user pick pictures; none is an empty list. */
export async function takePictures(count: number, options?: { compressed?: boolean }): Promise<string[]> {
  const source = await choose(['拍摄', '从相册选择'])
  if (source === undefined)
    return []
  const [permission, place] = ([['CAMERA', 'camera'], ['READ_EXTERNAL_STORAGE', 'album']] as const)[source]
  return await requestPermissions(permission) === 1 ? choosePictures(count, [place], options).catch(ifDeclined([])) : []
}

/** Uploads a file and returns the reply's body; fails with the whole reply when the service has refused the file. */
export async function uploadFileToOss(filePath: string, { batchNo, ...options }: UploadOptions & { batchNo?: string } = {}): Promise<unknown> {
  const { isSupplier, ...fields } = pictureFields(config.appId, options)
  const formData = { ...fields, sourceTypeCode: 'file', sourceTypeName: '文件', ...(batchNo && { batchNo }) }
  const reply = await upload({ url: config.ossUpload, filePath, formData })
  const body = replyBody(reply)
  if (reply.statusCode !== 200 || body?.code !== 200)
    throw reply
  return body
}

/** Opens pictures full-screen: a list, or a text with commas between them. */
export function previewImage(pictures: string | string[], current = 0, { keepMenu = false } = {}) {
  const urls = (typeof pictures === 'string' ? pictures.split(',') : pictures)
    .filter(Boolean)
    .map(address => address.includes('http') ? address : `${config.host}/${address}`)
  viewPictures(urls, current, keepMenu)
}

function logError(title: string, error: unknown) {
  console.warn(title, { error })
}

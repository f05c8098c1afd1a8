import type { SendTrail } from './flowLog'
import { config } from '@/config'
import { isWebAddress } from '@/models/common/route'
import { sleep } from '@/models/common/throttle'
import { uploadPicFun } from '../files/uploads'

const UPLOAD_LIMIT = 20_000

/** The web address of a picture, which is uploaded if it is still local; undefined when that fails. */
export async function pictureAddress(localUrl: string, trail: SendTrail): Promise<string | undefined> {
  if (isWebAddress(localUrl))
    return localUrl
  const start = Date.now()
  const about = { source: '_uploadLocalImage', localUrl }
  trail.note('image_upload_start', { ...about, stage: 'sendMessage内重传本地图片' })
  const result = await Promise.race([uploadPicFun(localUrl, { isResize: 'false', isOss: 'true', rate: '0', apart: true }), sleep(UPLOAD_LIMIT)])
  const path = result && result.success ? result.url : undefined
  const finalUrl = !path || isWebAddress(path) ? path : `${config.picUrl}/${path}`.replace(/([^:])\/{2,}/g, '$1/')
  trail.note('image_upload_end', { ...about, finalUrl, duration: Date.now() - start, isTimeoutFallback: !finalUrl })
  return finalUrl
}

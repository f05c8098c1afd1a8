import { isJSON } from './texts'

export interface UploadOptions {
  sourceTypeName?: string
  /** "true" or "false", as the service wants them. */
  isOss?: string
  isResize?: string
  /** How far the service scales the picture, "1.00" for not at all. */
  rate?: string
  isSupplier?: boolean
  /** Takes the place of "imgupload" in the address. */
  endpoint?: string
  /** The page's buttons don't wait for this picture: what needs it sees to it itself. */
  apart?: boolean
}

export type UploadResult = { success: true, url: string } | { success: false, error: unknown }

export interface UploadReply {
  statusCode: number
  data: string
}

/** The form fields that go with a picture. */
export function pictureFields(appid: string, { sourceTypeName, isOss, isResize, rate, isSupplier }: UploadOptions) {
  return {
    appid,
    sourceTypeCode: 'image',
    sourceTypeName: sourceTypeName || '签收',
    isOss: isOss ?? 'true',
    isResize: isResize ?? 'true',
    rate: rate || '1.00',
    isSupplier: isSupplier ? 2 : 0,
  }
}

/** The result of a picture upload, with the text that tells the user of a failure. */
export function readPictureReply(reply: UploadReply): { result: UploadResult, message?: string } {
  const failed = { success: false, error: reply } as const
  if (reply.statusCode === 413)
    return { result: failed, message: '图片内存过大，请压缩图片后再上传！' }
  const body = replyBody(reply)
  const url = body?.code === 0 && reply.statusCode < 400 && body.data?.viewOssPath
  return url ? { result: { success: true, url } } : { result: failed, message: body?.desc || '图片比例或尺寸错误' }
}

export function replyBody({ data }: UploadReply): any {
  return isJSON(data) ? JSON.parse(data) : undefined
}

const FAILURES: Record<number, string> = {
  3: '系统权限未授予微信',
  5: '接口超时',
  600000: '未知的网络错误',
  600003: '网络中断',
}

/** The text for an upload that got no reply, by the runtime's number for the failure. */
export function transferFailureText(code?: number): string {
  return code ? FAILURES[code] ?? `上传失败，错误码${code}` : '系统繁忙！'
}

const MB = 1048576

/** Compares hundredths of a megabyte; a limit of 0 allows everything. */
export function isTooLarge(bytes: number, maxMb: number): boolean {
  return maxMb > 0 && Number((bytes / MB).toFixed(2)) > maxMb
}

/** The size that a picture is compressed to; undefined when it is small enough as it is. */
export function compressedSize({ width, height, bytes }: { width: number, height: number, bytes: number }, maxSide: number, minSide: number) {
  const longSide = Math.max(width, height)
  if (longSide <= minSide || !(bytes >= 512_000))
    return undefined
  const scale = Math.min(1, maxSide / longSide)
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) }
}

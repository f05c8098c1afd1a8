import { ifDeclined } from './failure'
import { handOver } from './files'
import { onPhone } from './runtime'

export type PictureSource = 'camera' | 'album'

/** Lets the user pick up to `count` pictures; fails when they pick none. */
export async function choosePictures(count: number, sourceType: PictureSource[] = ['camera', 'album'], { compressed = false } = {}): Promise<string[]> {
  const { tempFilePaths } = await uni.chooseImage({ count, sourceType, extension: ['.jpg', '.png'], ...compressed && { sizeType: ['compressed'] } })
  return tempFilePaths as string[]
}

/** Opens pictures full-screen; the menu, on a long press, saves them. */
export function viewPictures(urls: string[], current: number, withMenu: boolean) {
  const options = { current, loop: true, indicator: 'number' } as const
  // On phones the runtime always adds a menu, if only to cancel it.
  if (onPhone && !withMenu)
    plus.nativeUI.previewImage(urls, options)
  else
    uni.previewImage({ urls, ...options })
}

/** Saves a picture file to the photo album, in the browser to its downloads. */
export async function savePicture(filePath: string) {
  if (onPhone)
    await uni.saveImageToPhotosAlbum({ filePath })
  else
    handOver(filePath)
}

/** A file's size in bytes; 0 where it can't be read, so that no size limit refuses the file. */
export async function fileSize(filePath: string): Promise<number> {
  const { size } = await uni.getFileInfo({ filePath }).catch(ifDeclined({ size: 0 }))
  return size
}

export interface PictureSize { width: number, height: number }

/** A copy of a picture file in another size; the quality goes from 0 to 1. */
export function resizePicture(src: string, size: PictureSize, format: 'jpg' | 'png', quality: number): Promise<string> {
  return onPhone ? resizeOnPhone(src, size, format, quality) : resizeInBrowser(src, size, format, quality)
}

/** A lighter copy of a picture file in the same size; the quality goes from 0 to 100. */
export async function compressPicture(src: string, quality: number): Promise<string> {
  if (onPhone)
    return compressOnPhone(src, src.split('/').pop()!, { quality })
  return resizeInBrowser(src, await uni.getImageInfo({ src }), 'jpg', quality / 100)
}

function resizeOnPhone(src: string, { width, height }: PictureSize, format: 'jpg' | 'png', quality: number): Promise<string> {
  return compressOnPhone(src, `picture.${format}`, { format, quality: quality * 100, width: `${width}px`, height: `${height}px` })
}

/** Not by `uni.compressImage`, which never answers when the phone can't. */
function compressOnPhone(src: string, name: string, options: object): Promise<string> {
  const dst = `_doc/uniapp_temp/${Date.now()}_${name}`
  return new Promise((resolve, reject) => plus.zip.compressImage(
    { src, dst, overwrite: true, ...options },
    () => resolve(dst),
    ({ message }) => reject(new Error(`compressImage:fail ${message}`)),
  ))
}

async function resizeInBrowser(src: string, { width, height }: PictureSize, format: 'jpg' | 'png', quality: number): Promise<string> {
  const canvas = new OffscreenCanvas(width, height)
  const picture = await createImageBitmap(await (await fetch(src)).blob())
  canvas.getContext('2d')!.drawImage(picture, 0, 0, width, height)
  return URL.createObjectURL(await canvas.convertToBlob({ type: format === 'jpg' ? 'image/jpeg' : 'image/png', quality }))
}

import { download } from '@/platform/files'
import { thumbnail } from './pictures'

/** The storage key of the index of saved product pictures: picture key → path. */
const INDEX = 'productImgCache'

/** Saves a product picture on the phone; when there is no small copy of that size, the full one. */
export async function cachingImages(url: string, key: string, size?: string): Promise<void> {
  try {
    const path = await download({ url, type: 'jpg' })
    uni.setStorageSync(INDEX, { ...uni.getStorageSync(INDEX), [key]: path })
  }
  catch {
    const full = thumbnail(url, size)
    if (full !== url)
      await cachingImages(full, key)
  }
}

/** Forgets the saved pictures, once their files are gone. */
export function clearPictureIndex() {
  uni.removeStorageSync(INDEX)
}

import { download } from '@/platform/files'
import { ofPhone } from '@/store/stored'
import { thumbnail } from './pictures'

/** Saves a product picture on the phone; when there is no small copy of that size, the full one. */
export async function cachingImages(url: string, key: string, size?: string): Promise<void> {
  try {
    const path = await download({ url, type: 'jpg' })
    ofPhone.pictures.write({ ...ofPhone.pictures.read(), [key]: path })
  }
  catch {
    const full = thumbnail(url, size)
    if (full !== url)
      await cachingImages(full, key)
  }
}

/** Forgets the saved pictures, once their files are gone. */
export function clearPictureIndex() {
  ofPhone.pictures.remove()
}

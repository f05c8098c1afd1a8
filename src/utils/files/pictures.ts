import { config } from '@/config'
import { commaList } from '@/models/common/lists'

/** The address of a stored picture; a small one is 200 pixels wide where the storage can make it. */
export function pic(path?: string | null, small = false): string {
  const address = thumbnail(path)
  return small && config.ossPicHost && path?.includes(config.ossPicHost) ? `${address}?x-oss-process=image/resize,w_200,m_lfit` : address
}

/** The full picture behind the path of a picture, which may be that of a small copy such as "a_160X160.jpg". */
export function thumbnail(path?: string | null, size?: string): string {
  if (!path)
    return ''
  const address = path.includes('http') ? path : `${config.picUrl}/${path}`
  return size ? address.split(`_${size}`).join('') : address
}

/** The address of a picture that is stored at the backend or still on the device. */
export function showImg(path?: string | null): string {
  return !path || /http|base64|blob|file|_doc/.test(path) ? path || '' : `${config.host}/${path}`
}

/** Part of the address of the picture that users without one of their own have. */
const NO_PICTURE = 'Pq4BWmiaIGuG1icwxaQX6grC9VemZoJ8rg'

export function avatar(address?: string | null): string {
  return !address || address.includes(NO_PICTURE) ? config.defaultAvatar : address
}

export function getStaticUrl(path: string): string {
  return `${config.staticImgUrl}/${path}`
}

/** The addresses of pictures that the backend keeps itself, from their paths with commas between. */
export function hostPictures(paths?: string | null): string[] {
  return commaList(paths).map(path => path.includes('http') ? path : `${config.host}/${path}`)
}
